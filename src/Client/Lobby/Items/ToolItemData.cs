using Skarn.Net;

namespace Skarn.Client;

/// <summary>Something that players can get: what it is called, looks like and gives. Its asset's name is its id, and the key of its name.</summary>
public abstract class ToolItemData(ItemType type) : DataAsset, IDescribable
{
    /// <summary>Of its colour in <see cref="ToolItemDataSet.ItemQualityList"/>.</summary>
    public string qualityKey = "itemQuality1";
    public Sprite? icon;

    /// <summary>Over the icon.</summary>
    public Material? iconEffectMaterial;
    public bool stackable = true;
    public bool canUse = true;
    public int sellPrice;

    public ItemType itemType { get; } = type;

    public string id => Name;

    public bool canSell => sellPrice > 0;

    /// <summary>The name in the colour of its quality.</summary>
    public virtual string GetName() => ColorName(TextManager.GetText(id), GetFrameColor());

    /// <summary>The name as tips and rewards show it, mostly with a line that tells how many of it the player has.</summary>
    public virtual string GetTitle() => TextManager.GetText("toolDescriptionName", TextManager.GetText(id)) + GetHeldLine(PlayerRec.player_bag_item_rec, id);

    public virtual string GetDescription() => TextManager.GetText("toolDescriptionInfo", TextManager.GetText("desc_" + id));

    public virtual string GetDescription(int amount) => GetDescription();

    /// <summary>What it does, for who thinks about buying it.</summary>
    public virtual string GetUse() => GetDescription();

    public virtual Sprite? GetIcon() => icon;

    public virtual Sprite? GetSmallIcon() => GetIcon();

    /// <summary>Always that of <see cref="qualityKey"/>, also where the name has a colour of its own.</summary>
    public Color GetFrameColor() => ToolItemDataSet.GetQualityColor(qualityKey);

    public virtual Color GetQualityColor() => GetFrameColor();

    public virtual Material? GetQualityEffect() => iconEffectMaterial;

    public static string ColorName(string name, Color color)
    {
        return $"<color=#{Hex(color.R)}{Hex(color.G)}{Hex(color.B)}>{name}</color>";

        static string Hex(float channel) => ((int)MathF.Round(Math.Clamp(channel, 0, 1) * 255)).ToString("X2");
    }

    /// <summary>How many of something lie in one of the player's bags; nothing for who is not in the lobby.</summary>
    public static string GetHeldLine(string bag, string key)
    {
        if (NetManager.Instance.netMainPlayer is not { } player) return "";
        var count = player.FindRecordRow(bag, (int)AmountRecColumn.id, key) is >= 0 and var row ? (int)player.QueryRecordGridValue(bag, row, (int)AmountRecColumn.amount) : 0;
        return "\n" + TextManager.GetText("toolDescriptionAmount", count);
    }
}
