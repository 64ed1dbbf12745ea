namespace Skarn.Server;

/// <summary>Gives things to players and takes them. Nobody else changes what they own.</summary>
static class Ledger
{
    /// <summary>Far more than anybody earns. Clients show it beside their balance.</summary>
    public const long MostCapital = 999_999_999;

    /// <summary>Values for each thing in a notice.</summary>
    const int NoticeGroup = 4;

    const int MostTold = MessageWriter.MostValues / NoticeGroup;

    /// <summary>How much of each currency somebody can have, for <see cref="ServerCustom.CapitalLimit"/>.</summary>
    public static VarList DescribeLimits()
    {
        var types = Enum.GetValues<CapitalType>();
        var limits = new VarList();
        limits.Add(types.Length);
        foreach (var type in types)
        {
            limits.Add((int)type);
            limits.Add(MostCapital);
        }
        return limits;
    }

    /// <summary>
    /// Gives an item, and adds to the notice for the client what has come: a group of four values for each thing. The source is the box that it
    /// came out of. Who has already what nobody has twice gets its worth.
    /// </summary>
    public static void Give(Account account, string id, int amount, VarList notice, string source = "")
    {
        if (!Item.All.TryGetValue(id, out var item)) throw new ArgumentException($"there is no item {id}");
        if (amount <= 0) return;
        if (Has(account, item))
        {
            GiveWorth(account, id, amount, notice);
            return;
        }
        switch (item)
        {
            case Money money:
                var gained = (long)amount * money.IncValue;
                account.SetCapital(money.CapitalType, Math.Min(account.GetCapital(money.CapitalType) + gained, MostCapital));
                Note(VisualType.capital);
                break;
            case Experience experience:
                account.AddExperience(amount * experience.IncValue);
                Note(VisualType.toolItem);
                break;
            case JewelItem jewel:
                GiveJewels(account, jewel.JewelId, amount * jewel.IncValue, notice, source);
                break;
            case HeroItem { HeroIndex: var hero }:
                account.AddHero(hero);
                Add(notice, $"{hero}-1", 1, VisualType.hero, source);
                break;
            case SkinItem { HeroIndex: var hero, SkinIndex: var skin }:
                if (!account.HasHero(hero)) account.AddHero(hero);
                account.AddSkin(hero, skin);
                Add(notice, $"{hero}-{skin}", 1, VisualType.skin, source);
                break;
            case HeroExperience { HeroIndex: var hero } when account.HasHero(hero):
                GiveHeroExperience(account, hero, amount, notice, source);
                break;
            case HeroExperience:
                // Somebody else can learn it.
                Give(account, Item.All.First(static item => item.Value is AnyHeroExperience).Key, amount, notice, source);
                break;
            case AnyHeroExperience:
                // Players see it come to the hero whom they choose.
                account.SetCount(PlayerRec.player_bag_item_rec, id, account.Count(PlayerRec.player_bag_item_rec, id) + amount);
                break;
            case TitleItem title:
                account.AddFlag(PlayerRec.player_title_rec, title.TitleId);
                Add(notice, id, 1, VisualType.toolItem, source);
                break;
            case IconItem icon:
                account.AddFlag(PlayerRec.player_icon_rec, icon.IconId);
                Add(notice, id, 1, VisualType.toolItem, source);
                break;
            case RankScoreItem score:
                account.SetRankScore((int)Math.Min(account.GetInt(PlayerAttr.rankScore) + (long)amount * score.Score, int.MaxValue));
                Note(VisualType.toolItem);
                break;
            case AdventureItem adventure:
                account.AddAdventureValue((long)amount * adventure.Value);
                Note(VisualType.toolItem);
                break;
            case Gift gift:
                // Clients find what comes out of a box by the box's id.
                Note(VisualType.box);
                foreach (var content in gift.Items) Give(account, content.Data, content.Amount * amount, notice, id);
                break;
            default:
                var bag = item is Material ? PlayerRec.player_bag_material_rec : PlayerRec.player_bag_item_rec;
                account.SetCount(bag, id, (int)Math.Min(account.Count(bag, id) + (long)amount, int.MaxValue));
                Note(VisualType.toolItem);
                break;
        }
        if (amount > 1 && Has(account, item)) GiveWorth(account, id, amount - 1, notice);

        void Note(VisualType type) => Add(notice, id, amount, type, source);
    }

    /// <summary>Whether the player has something that nobody has twice.</summary>
    static bool Has(Account account, Item item) => item switch
    {
        HeroItem hero => account.HasHero(hero.HeroIndex),
        SkinItem skin => account.HasSkin(skin.HeroIndex, skin.SkinIndex),
        TitleItem title => account.HasFlag(PlayerRec.player_title_rec, title.TitleId),
        IconItem icon => account.HasFlag(PlayerRec.player_icon_rec, icon.IconId),
        _ => false,
    };

    /// <summary>The source tells clients what it came for.</summary>
    static void GiveWorth(Account account, string id, int amount, VarList notice)
    {
        var (currency, price) = Store.WorthOf(id);
        var money = Item.All.First(item => item.Value is Money { IncValue: 1 } money && money.CapitalType == currency).Key;
        Give(account, money, (int)Math.Min((long)price * amount, MostCapital), notice, id);
    }

    public static void GiveJewels(Account account, string jewel, int amount, VarList notice, string source = "")
    {
        account.SetJewels(jewel, (int)Math.Min(account.Count(PlayerRec.player_jewel_bag_rec, jewel) + (long)amount, int.MaxValue));
        Add(notice, jewel, amount, VisualType.jewel, source);
    }

    /// <summary>Nothing for a hero that the player lacks.</summary>
    public static void GiveHeroExperience(Account account, int hero, int amount, VarList notice, string source = "")
    {
        if (!account.HasHero(hero)) return;
        account.AddHeroExperience(hero, amount);
        Add(notice, $"{hero}-1", amount, VisualType.heroExp, source);
    }

    public static void Add(VarList notice, string id, int amount, VisualType type, string source = "")
    {
        notice.Add(id);
        notice.Add(amount);
        notice.Add((byte)type);
        notice.Add(source);
    }

    /// <summary>A notice in parts that clients can read. What came out of a box stays with the box.</summary>
    public static IEnumerable<VarList> Part(VarList notice)
    {
        for (int start = 0, end; start < notice.Count; start = end)
        {
            end = Math.Min(start + MostTold * NoticeGroup, notice.Count);
            while (end < notice.Count && end > start && notice.GetString(end + NoticeGroup - 1) != "") end -= NoticeGroup;
            // Of a box with more in it the rest comes by itself.
            if (end == start) end += MostTold * NoticeGroup;
            var part = new VarList();
            for (var value = start; value < end; value++) part.Add(notice.GetVarData(value));
            yield return part;
        }
    }

    /// <summary>False, and nothing taken, when the player has less.</summary>
    public static bool Take(Account account, CapitalType type, long amount)
    {
        var balance = account.GetCapital(type);
        if (amount < 0 || balance < amount) return false;
        account.SetCapital(type, balance - amount);
        return true;
    }

    /// <summary>Takes an item out of a bag. False, and nothing taken, when the player has less.</summary>
    public static bool Take(Account account, string bag, string item, int amount)
    {
        var count = account.Count(bag, item);
        if (amount < 0 || count < amount) return false;
        account.SetCount(bag, item, count - amount);
        return true;
    }

    /// <summary>Takes whatever can change hands. False, and nothing taken, when the player has less, and for what is a part of its player, such as a hero.</summary>
    public static bool TakeItem(Account account, string id, int amount) => Item.All.GetValueOrDefault(id) switch
    {
        Money money => Take(account, money.CapitalType, (long)amount * money.IncValue),
        JewelItem jewel => TakeJewels(account, jewel.JewelId, amount * jewel.IncValue),
        Material => Take(account, PlayerRec.player_bag_material_rec, id, amount),
        null or Experience or HeroExperience or HeroItem or SkinItem or TitleItem or IconItem or Gift => false,
        _ => Take(account, PlayerRec.player_bag_item_rec, id, amount),
    };

    static bool TakeJewels(Account account, string jewel, int amount)
    {
        var count = account.Count(PlayerRec.player_jewel_bag_rec, jewel);
        if (amount < 1 || count < amount) return false;
        account.SetJewels(jewel, count - amount);
        return true;
    }

    /// <summary>For pieces of jewels. False, and nothing sold, when the player has less.</summary>
    public static bool SellJewels(Account account, string jewel, int amount)
    {
        if (!Jewels.All.TryGetValue(jewel, out var kind) || !TakeJewels(account, jewel, amount)) return false;
        account.SetCapital(CapitalType.jewelPiece, Math.Min(account.GetCapital(CapitalType.jewelPiece) + (long)kind.SellPrice * amount, MostCapital));
        return true;
    }
}
