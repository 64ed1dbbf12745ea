using Skarn.Net;

namespace Skarn.Client;

// What each kind of item gives, and how that changes its words and looks. Giving it is the server's business.

/// <summary>Most kinds: their title is their name, without how many the player has.</summary>
public abstract class NamedItemData(ItemType type) : ToolItemData(type)
{
    public override string GetTitle() => GetName();
}

/// <summary>What has texts of its own.</summary>
public abstract class WordedItemData(ItemType type) : NamedItemData(type)
{
    /// <summary>A key.</summary>
    public string desc = "";

    protected abstract string NameKey { get; }

    public override string GetName() => TextManager.GetColorText(TextManager.GetText(NameKey), GetFrameColor());

    public override string GetDescription() => TextManager.GetText(desc);
}

/// <summary>What tells of itself under its id and "_desc".</summary>
public abstract class PlainItemData(ItemType type) : NamedItemData(type)
{
    public override string GetDescription() => TextManager.GetText(id + "_desc");
}

public sealed class MaterialItemData() : ToolItemData(ItemType.material)
{
    public override string GetTitle() => GetName() + GetHeldLine(PlayerRec.player_bag_material_rec, id);

    public override string GetDescription(int amount) => TextManager.GetText("material_Description", GetName(), amount);
}

public sealed class AddMoneyItemData() : NamedItemData(ItemType.addMoney)
{
    public CapitalType capitalType;
    public int incValue;

    public override string GetDescription() => GetDescription(1);

    public override string GetDescription(int amount) =>
        TextManager.GetText("addMoney_Description", ColorName(TextManager.GetText(capitalType.ToString()), GetFrameColor()), (long)amount * incValue, GetUse());

    /// <summary>What the currency is for.</summary>
    public override string GetUse() => TextManager.GetText("desc_" + id);
}

public sealed class AddExpItemData() : NamedItemData(ItemType.addExp)
{
    public int incValue;

    public override string GetDescription() => GetDescription(1);

    public override string GetDescription(int amount) => TextManager.GetText("addExp_Description", GetName(), (long)amount * incValue);
}

public sealed class AddExpBuffItemData() : NamedItemData(ItemType.addExpBuff)
{
    public float effectiveHours;
    public float incRatio;

    public override string GetDescription() => TextManager.GetText("addExpBuff_Description", GetName(), effectiveHours);
}

/// <summary>It is called and looks like the jewel.</summary>
public sealed class AddJewelItemData() : ToolItemData(ItemType.addJewel)
{
    public string jewelId = "";
    public int incValue = 1;

    public override string GetName() => ColorName(TextManager.GetText(jewelId), GetQualityColor());

    public override string GetTitle() => GetName() + GetHeldLine(PlayerRec.player_jewel_bag_rec, jewelId);

    public override string GetDescription() => TextManager.GetText("addJewel_Description", GetTitle(), incValue);

    public override string GetUse() => JewelDatabase.GetJewelDescription(jewelId).Replace("\n", ", ");

    public override string GetDescription(int amount) => TextManager.GetText("addJewel_Description", GetName(), (long)amount * incValue);

    public override Sprite? GetIcon() => JewelDatabase.GetJewelSprite(jewelId);

    public override Color GetQualityColor() => JewelDatabase.GetJewelQualityColor(jewelId);

    public override Material? GetQualityEffect() => JewelDatabase.GetJewelMaterial(jewelId);
}

public sealed class AddRankingScoreItemData() : NamedItemData(ItemType.addRankingScore)
{
    public int score = 1;
}

public sealed class AddAdventureValueItemData() : NamedItemData(ItemType.addAdventureValue)
{
    public int value = 1;
}

public sealed class HeroItemData() : ToolItemData(ItemType.hero)
{
    const int FirstSkin = 1;

    public int heroIndex;

    public override string GetName() => ColorName(RoleNameDatabase.GetRoleSkinName(heroIndex, FirstSkin), GetQualityColor());

    public override string GetTitle() => $"{GetName()}<br>{TextManager.GetText(NetHeroInfo.Instance.HasHero(heroIndex) ? "tipHasItem" : "tipHasNone")}";

    public override string GetDescription() => TextManager.GetText("hero_Description", GetName(), 1);

    public override Sprite? GetIcon() => RoleIconDatabase.GetBodyIcon(heroIndex, FirstSkin);

    public override Sprite? GetSmallIcon() => RoleIconDatabase.GetHeadIcon(heroIndex, FirstSkin);

    public override Color GetQualityColor() => SkinQualityDatabase.GetColor(heroIndex, FirstSkin);
}

public sealed class SkinItemData() : ToolItemData(ItemType.skin)
{
    public int heroIndex;

    /// <summary>1 is the hero's own look.</summary>
    public int skinIndex;

    public SkinQuality quality => SkinQualityDatabase.GetQuality(heroIndex, skinIndex);

    public string qualityLabel => TextManager.GetColorText(TextManager.GetText(quality.ToString()), GetQualityColor());

    public override string GetName() => ColorName(RoleNameDatabase.GetRoleSkinName(heroIndex, skinIndex), GetQualityColor());

    public override string GetTitle() => $"{GetName()}<br>{TextManager.GetText(NetHeroInfo.Instance.HasSkin(heroIndex, skinIndex) ? "tipHasItem" : "tipHasNone")}";

    public override string GetDescription() =>
        TextManager.GetText("skin_Description", quality == SkinQuality.Default ? GetName() : $"{qualityLabel} {GetName()}", 1);

    public override Sprite? GetIcon() => RoleIconDatabase.GetHeadIcon(heroIndex, skinIndex);

    public override Color GetQualityColor() => SkinQualityDatabase.GetColor(heroIndex, skinIndex);
}

/// <summary>A box with other items.</summary>
public sealed class GiftItemData() : NamedItemData(ItemType.gift)
{
    public Item[] items = [];

    public sealed class Item
    {
        public ToolItemData? data;
        public int amount;
    }

    /// <summary>A line for each of them.</summary>
    public override string GetDescription() => string.Concat(items.Where(static item => item.data != null).Select(static item =>
    {
        var (name, amount) = Describe(item.data!, item.amount);
        return TextManager.GetText("gift_Description", name, amount) + "<br>";
    }));

    static (string Name, long Amount) Describe(ToolItemData item, int amount) => item switch
    {
        AddMoneyItemData money => (money.GetName(), (long)amount * money.incValue),
        AddExpItemData experience => (experience.GetName(), (long)amount * experience.incValue),
        AddJewelItemData jewel => (jewel.GetName(), (long)amount * jewel.incValue),
        SkinItemData skin => ($"{skin.qualityLabel} {skin.GetName()}", amount),
        // What these bring is decided when they are opened.
        RandGiftItemData or PlainItemData => ("", 0),
        _ => (item.GetName(), amount),
    };
}

/// <summary>Something to be called by. It lists itself among those that players can choose from.</summary>
public sealed class AddTitleItemData() : WordedItemData(ItemType.title)
{
    public int titleId;

    /// <summary>A key.</summary>
    public string titleName = "";

    protected override string NameKey => titleName;

    protected override void OnLoaded() => TitleDatabase.Add(titleId, this);
}

/// <summary>A portrait. It lists itself among those that players can choose from.</summary>
public sealed class PlayerIconItemData() : WordedItemData(ItemType.iconItem)
{
    public int iconId;

    /// <summary>A key.</summary>
    public string iconName = "";
    public bool isFree;

    protected override string NameKey => iconName;

    protected override void OnLoaded() => PlayerIconDatabase.Add(iconId, this);
}

public sealed class UnlockSceneItemData() : WordedItemData(ItemType.unlockSceneItem)
{
    /// <summary>A scene, and the key of its name.</summary>
    public string sceneId = "";

    protected override string NameKey => sceneId;
}

public sealed class RandGiftItemData() : NamedItemData(ItemType.randGift)
{
    /// <summary>The server's list of what may come out.</summary>
    public string dropId = "";
}

public sealed class HeroExpItemData() : PlainItemData(ItemType.heroExp)
{
    public int heroIndex;

    public override string GetName() => ColorName(TextManager.GetText(id), SkinQualityDatabase.GetColor(heroIndex, 1));
}

public sealed class RandomHeroExpItemData() : PlainItemData(ItemType.randomHeroExp);

public sealed class RandomHeroItemData() : PlainItemData(ItemType.randomHero)
{
    /// <summary>The server's list of the heroes that may come.</summary>
    public string dropHeroIds = "";
}

public sealed class SelectHeroExpItemData() : PlainItemData(ItemType.selectHeroExp);
