using Skarn.Net;

namespace Skarn.Client;

/// <summary>Everything about jewels that is the same for all players. A jewel's id is its asset's name.</summary>
public sealed class JewelDatabase : TableAsset<JewelDatabase>
{
    public JewelData?[] datas = [];

    /// <summary>In which order each type lists its properties.</summary>
    public JewelTypePropIndex[] jewelPropIndexs = [];
    public JewelLevelColor[] jewelLevelColors = [];
    public JewelLevelTypeMaterial[] jewelLevelTypeMaterials = [];

    /// <summary>The slots, alike in every plan.</summary>
    public JewelEquipData[] equips = [];
    public JewelDrawData[] draws = [];
    public JewelDropData[] drops = [];

    /// <summary>How many plans there are.</summary>
    public int equipCount = 3;
    public int levelCount = 5;

    readonly Dictionary<string, JewelData> m_Jewels = [];
    readonly Dictionary<string, Material> m_JewelMaterialsDict = [];

    public record struct JewelLevelColor(int level, Color color);

    public sealed class JewelTypeMaterial
    {
        public JewelType jewelType;
        public Material? jewelBackMaterial;
    }

    public sealed class JewelLevelTypeMaterial
    {
        public int level;
        public JewelTypeMaterial[] jewelTypeMaterials = [];
    }

    public record struct JewelPropIndex(Sim.JewelPropertyType type, int index);

    public sealed class JewelTypePropIndex
    {
        public JewelType jewelType;
        public JewelPropIndex[] jewelPropIndexs = [];
    }

    public static Steps LoadDatabase() => Load("jewel", "jewels");

    protected override void OnLoaded()
    {
        foreach (var entry in jewelLevelTypeMaterials)
        {
            foreach (var pair in entry.jewelTypeMaterials)
                if (pair.jewelBackMaterial != null) m_JewelMaterialsDict[GetJewelLevelTypeKey(entry.level, pair.jewelType)] = pair.jewelBackMaterial;
        }
        foreach (var jewel in datas)
            if (jewel != null) m_Jewels[jewel.ID] = jewel;
    }

    public JewelData? GetJewel(string key) => m_Jewels.GetValueOrDefault(key);

    // An unknown id has level 0, type None, and nothing else.
    public static int GetJewelLevel(string id) => current.GetJewel(id)?.level ?? 0;
    public static JewelType GetJewelType(string id) => current.GetJewel(id)?.type ?? JewelType.None;
    public static Sprite? GetJewelSprite(string id) => current.GetJewel(id)?.icon;
    public static JewelData.PropertyItem[] GetPropertyItems(string id) => current.GetJewel(id)?.properties ?? [];

    /// <summary>Without any colour for an unknown level.</summary>
    public static Color GetJewelLevelColor(int level) => Array.Find(current.jewelLevelColors, entry => entry.level == level).color;

    public static Color GetJewelQualityColor(string id) => GetJewelLevelColor(GetJewelLevel(id));

    /// <summary>In the colour of its level.</summary>
    public static string GetJewelName(string id) => current.GetJewel(id) is { } jewel ? ToolItemData.ColorName(jewel.GetTitleText(), GetJewelQualityColor(id)) : "";

    public static Material? GetJewelMaterial(string id) => current.m_JewelMaterialsDict.GetValueOrDefault(GetJewelLevelTypeKey(GetJewelLevel(id), GetJewelType(id)));

    public static string GetJewelLevelTypeKey(int level, JewelType type) => $"{type}_{level}";

    /// <summary>The place of a property in the lists of a jewel type; -1 when it has none.</summary>
    public static int GetPropIndex(JewelType jewelType, Sim.JewelPropertyType propertyType)
    {
        foreach (var pair in current.jewelPropIndexs.Where(entry => entry.jewelType == jewelType).SelectMany(entry => entry.jewelPropIndexs))
            if (pair.type == propertyType) return pair.index;
        return -1;
    }

    /// <summary>The name, and for who is in the lobby a line that tells how many of it the player has.</summary>
    public static string GetTitle(string id) => TextManager.GetText("toolDescriptionName", GetJewelName(id)) + ToolItemData.GetHeldLine(PlayerRec.player_jewel_bag_rec, id);

    /// <summary>A line for each property.</summary>
    public static string GetJewelDescription(string id) => current.GetJewel(id)?.GetPropertyLines("jewelItemDescriptionInfo") ?? "";
}
