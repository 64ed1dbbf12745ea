namespace Skarn.Client;

/// <summary>One slot of a plan.</summary>
public sealed class JewelEquipData : DataAsset
{
    /// <summary>By which records and requests know it.</summary>
    public int index;
    public JewelType type;

    /// <summary>The player's level that opens it.</summary>
    public int needLevel;
    public Sprite? backIcon;
    public Sprite? lockIcon;

    /// <summary>Key of the hint, with {0} for the level.</summary>
    public string needLevelFormatString = "";

    public string GetNeedLevelString() => TextManager.GetText(needLevelFormatString, needLevel);
}
