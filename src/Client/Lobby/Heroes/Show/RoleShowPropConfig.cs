namespace Skarn.Client;

/// <summary>How a hero's values are shown. In use from the moment when the lobby's scene has brought it.</summary>
public sealed class RoleShowPropConfig : DataAsset
{
    public PropValue[] propValues = [];

    public sealed class PropValue
    {
        public string key = "";
        public Sprite? icon;
        [TextKey] public string title = "";
        public Color valueColor;
    }

    static RoleShowPropConfig() => Application.Ended += static () => current = new();

    /// <summary>Never none: without a table values have no names.</summary>
    public static RoleShowPropConfig current { get; private set; } = new();

    protected override void OnLoaded() => current = this;

    /// <summary>One without anything for an unknown value.</summary>
    public PropValue GetPropConfig(string key) => Array.Find(propValues, value => value.key == key) ?? new();
}
