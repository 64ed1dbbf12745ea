namespace Skarn.Client;

/// <summary>Colours of camps, relations and states: by the key of a group and a number.</summary>
public sealed class ColorDatabase : TableAsset<ColorDatabase>
{
    public ColorGroup[] groups = [];

    readonly Dictionary<string, ColorGroup> m_ColorGroups = [];

    public static Steps LoadDatabase() => LoadOnce("colors", "colors");

    protected override void OnLoaded()
    {
        foreach (var group in groups) m_ColorGroups[group.key] = group;
    }

    /// <summary>White for an unknown group.</summary>
    public Color GetColor(string key, int index) => m_ColorGroups.TryGetValue(key, out var group) ? group.GetColor(index) : Color.White;

    public sealed class ColorGroup
    {
        /// <summary>For authors only.</summary>
        public string desc = "";
        public string key = "";
        public Color[] colors = [];

        /// <summary>For every number without a colour.</summary>
        public Color defaultColor = Color.White;

        public Color GetColor(int index) => (uint)index < (uint)colors.Length ? colors[index] : defaultColor;
    }
}
