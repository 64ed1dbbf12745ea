using Skarn.Sim;

namespace Skarn.Client;

/// <summary>One kind of jewel. Its asset's name is its id, and the key of its title.</summary>
public sealed class JewelData : DataAsset
{
    /// <summary>The slots that take it.</summary>
    public JewelType type;
    public Sprite? icon;

    /// <summary>From 1.</summary>
    public int level;

    /// <summary>In pieces of jewels.</summary>
    public int buyPrice;
    public int sellPrice;
    public PropertyItem[] properties = [];

    public string ID => Name;

    public string GetTitleText() => TextManager.GetText(ID);

    /// <summary>A line for each property in the given form: {0} is its name, {1} its value.</summary>
    public string GetPropertyText(string _type) => properties.Length == 0 ? "" : $"<align=flush>{GetPropertyLines(_type)}\n</align>";

    internal string GetPropertyLines(string form) => GetPropertyLines(form, type, properties);

    internal static string GetPropertyLines(string form, JewelType type, PropertyItem[] properties) =>
        string.Join('\n', PropertyItem.GetPropertyText(type, properties).Select(line => TextManager.GetText(form, line.propName, line.propStr)));

    public string GetDescription() => string.Join('\n',
        TextManager.GetText("toolDescriptionName", GetTitleText()),
        TextManager.GetText("toolDescriptionAmount", 1),
        GetPropertyText("<color=#908F8EFF>{0}</color>  <color=#27B4F3FF>+{1}</color>"));

    /// <summary>What the jewel changes in battle.</summary>
    public record struct PropertyItem(JewelPropertyType property, JewelPropertyAddType addType, int value)
    {
        public static readonly PropertyItem Null;

        public readonly bool isNull => value == 0;

        public readonly JewelPropStr GetString(JewelType jewelType) => new(
            JewelDatabase.GetPropIndex(jewelType, property),
            TextManager.GetText(property.ToString()),
            addType switch
            {
                JewelPropertyAddType.Percent => value + "%",
                JewelPropertyAddType.Absolute => value.ToString(),
                _ => "",
            });

        /// <summary>In the order in which the type lists them.</summary>
        public static List<JewelPropStr> GetPropertyText(JewelType jewelType, PropertyItem[] props) =>
            [.. props.Select(item => item.GetString(jewelType)).OrderBy(line => line.index)];
    }
}

/// <summary>One property as players read it; the index is its place among the others, -1 when it has none.</summary>
public record struct JewelPropStr(int index, string propName, string propStr);

public enum JewelType
{
    A = 0,
    B = 1,
    C = 2,
    None = 3,
}
