/*
 * Shows the store and sells from it. AnswerStore brings the account's store up to the lobby's day
 * before either answer. Buy lets WhyNot name any reason against the purchase, then takes the
 * price, counts the purchase if the good is limited, and gives the items. This order matters:
 * nothing is counted or given before it is paid.
 */
namespace Skarn.Server;

sealed partial class Requests
{
    const int MostBought = 99_999;

    VarList? AnswerStore(Player player, VarList args)
    {
        player.Account.RefreshStore(lobby.Day);
        // Also about what came before: by now the player is at home, or in the store.
        if (args.GetString(0) == "queryInfo") AskForLearner(player);
        return args.GetString(0) switch
        {
            "queryInfo" => VarList.Of(true, Store.Description),
            "buyItem" => Buy(player, Store.Find(args.GetInt32(1)), shownPrice: args.GetInt32(5), amount: args.GetInt32(6)),
            _ => null,
        };
    }

    VarList Buy(Player player, Good? good, int shownPrice, int amount)
    {
        var account = player.Account;
        // WhyNot also refuses a missing good, so good is not null from here on.
        if (WhyNot(account, good, shownPrice, amount) is { } reason) return VarList.Of(false, reason);
        // The product needs long: at a price of 50,000, the highest amount of 99,999 comes to
        // almost 5 billion, more than an int holds.
        if (!Ledger.Take(account, good!.Currency, (long)good.Price * amount)) return VarList.Of(false, "StoreTooExpensive");
        // A limit of 0 means unlimited, and such purchases are not counted.
        if (good.Limit > 0) account.SetCount(PlayerRec.onlinestore_buycount_rec, good.Id, account.Count(PlayerRec.onlinestore_buycount_rec, good.Id) + amount);
        var notice = new VarList();
        Ledger.Give(account, good.Item, good.Amount * amount, notice);
        TellObtained(player, notice);
        return VarList.Of(true, "succeed");
    }

    /// <summary>A text of the client's; none when it can be bought.</summary>
    static string? WhyNot(Account account, Good? good, int shownPrice, int amount)
    {
        // Nobody pays another price than the one that he has seen.
        if (good == null || shownPrice != good.Price) return "StoreHasChanged";
        // With a limit of 5 and 3 already bought, 2 are still possible and 3 are refused.
        if (amount is < 1 or > MostBought || (good.Limit > 0 && amount > good.Limit - account.Count(PlayerRec.onlinestore_buycount_rec, good.Id))) return "StoreSoldOut";
        // The first matching arm gives the reason, so a skin without its hero is reported as that
        // before ownership is looked at. Heroes and skins sell one at a time.
        return Item.All[good.Item] switch
        {
            HeroItem hero when amount > 1 || account.HasHero(hero.HeroIndex) => "StoreOwned",
            SkinItem skin when !account.HasHero(skin.HeroIndex) => "StoreNeedsHero",
            SkinItem skin when amount > 1 || account.HasSkin(skin.HeroIndex, skin.SkinIndex) => "StoreOwned",
            HeroExperience experience when !account.HasHero(experience.HeroIndex) => "StoreNeedsHero",
            HeroExperience experience when !CanLearn(account, experience.HeroIndex) => "StoreHeroIsGrown",
            AnyHeroExperience when !CanAnyLearn(account) => "StoreHeroIsGrown",
            _ => null,
        };
    }
}
