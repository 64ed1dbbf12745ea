/*
 * Dresses and upgrades heroes, and gives away experience that lies in the bag until the player
 * chooses a hero for it. For that, AskForLearner sends a dialog under a random number kept in
 * player.Decision, and Decide accepts only an answer with this number. Both look up the gift with
 * FindGift, as the bag may have changed between question and answer.
 */
namespace Skarn.Server;

sealed partial class Requests
{
    static bool AnswerHero(Account account, VarList args)
    {
        var hero = args.GetInt32(1);
        switch (args.GetString(0))
        {
            case "dressSkin":
                if (account.HasSkin(hero, args.GetInt32(2))) account.SetHero(hero, PlayerHeroRecColumn.skinIndex, args.GetInt32(2));
                return true;
            case "upgrade":
                if (account.HasHero(hero)) Upgrade(account, hero);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Asks which hero gets the experience that the player still has to give away, if it is more than he knew of.</summary>
    void AskForLearner(Player player, int known = 0)
    {
        // With known at 5, an amount of 5 asks nothing, while 8 asks about all 8, not just the 3
        // that are new.
        var gift = FindGift(player.Account);
        if (gift.Amount <= known || !CanAnyLearn(player.Account)) return;
        // Starts at 1 because 0 means that no question is open. A new number also voids the answer
        // to an earlier dialog.
        player.Decision = Random.Shared.NextInt64(1, long.MaxValue);
        player.SendWhenStored(lobby.Messages.Dialog(player.Decision, "selectHasHero", VarList.Of(gift.Item, gift.Amount)));
    }

    static bool CanLearn(Account account, int hero) => account.HasHero(hero) && account.GetHero(hero, PlayerHeroRecColumn.level) < Growth.Highest;

    static bool CanAnyLearn(Account account) => Heroes.All.Any(hero => CanLearn(account, hero.Index));

    /// <summary>None of anything when there is nothing to give away.</summary>
    static (string Item, int Amount) FindGift(Account account) =>
    (
        from item in Item.All
        let amount = item.Value is AnyHeroExperience ? account.Count(PlayerRec.player_bag_item_rec, item.Key) : 0
        where amount > 0
        select (item.Key, amount)
    ).FirstOrDefault();

    /// <summary>Whoever chooses nobody is asked again another time.</summary>
    public void Decide(Player player, long decision, int hero)
    {
        // While accounts cannot be saved the question stays open, as the number is not cleared
        // yet.
        if (player.Decision == 0 || decision != player.Decision || lobby.Accounts.IsFailing) return;
        // Cleared before the checks below, so a number works once, even if the hero turns out not
        // to be the player's.
        player.Decision = 0;
        var (item, amount) = FindGift(player.Account);
        if (amount == 0 || !player.Account.HasHero(hero) || !Ledger.Take(player.Account, PlayerRec.player_bag_item_rec, item, amount)) return;
        var notice = new VarList();
        Ledger.GiveHeroExperience(player.Account, hero, amount, notice);
        TellObtained(player, notice);
    }

    static void Upgrade(Account account, int hero)
    {
        var (level, experience) = (account.GetHero(hero, PlayerHeroRecColumn.level), account.GetHero(hero, PlayerHeroRecColumn.exp));
        // Taking the price comes last: a hero at the highest level or short of experience costs
        // nothing.
        if (level >= Growth.Highest || experience < Growth.Experience(level) || !Ledger.Take(account, Growth.Currency, Growth.Price(level))) return;
        // What exceeds the need is kept: with 130 experience where the level asks for 100, 30
        // remain. One request raises one level.
        account.SetHero(hero, PlayerHeroRecColumn.exp, experience - Growth.Experience(level));
        account.SetHero(hero, PlayerHeroRecColumn.level, level + 1);
    }
}
