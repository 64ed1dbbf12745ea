namespace Skarn.Client;

/// <summary>How rare each skin is, and how that looks.</summary>
public static class SkinQualityDatabase
{
    static readonly Dictionary<string, SkinQuality> m_qualityDict = [];
    static readonly Dictionary<SkinQuality, SkinQualityData> m_skinQualityDataDict = [];

    static SkinQualityDatabase() => Application.Ended += static () =>
    {
        m_qualityDict.Clear();
        m_skinQualityDataDict.Clear();
    };

    readonly record struct SkinQualityData(Sprite? sprite, Color color);

    public static void Set(int roleIndex, int skinIndex, SkinQuality quality) => m_qualityDict[RoleSkinDatabase.GetSkinKey(roleIndex, skinIndex)] = quality;

    public static SkinQuality GetQuality(int roleIndex, int skinIndex) =>
        m_qualityDict.GetValueOrDefault(RoleSkinDatabase.GetSkinKey(roleIndex, skinIndex), SkinQuality.Default);

    /// <summary>How a quality looks: the frame's sprite and the colour.</summary>
    public static void Add(SkinQuality quality, Sprite? qualityIcon, Color qualityColor) => m_skinQualityDataDict[quality] = new(qualityIcon, qualityColor);

    public static Color GetColor(int roleIndex, int skinIndex) => GetLook(roleIndex, skinIndex).color;

    public static Sprite? GetSprite(int roleIndex, int skinIndex) => GetLook(roleIndex, skinIndex).sprite;

    static SkinQualityData GetLook(int roleIndex, int skinIndex) => m_skinQualityDataDict.GetValueOrDefault(GetQuality(roleIndex, skinIndex), new(null, Color.White));
}
