namespace Skarn.Client;

/// <summary>What is special about single effects, by the keys of their templates.</summary>
public sealed class EffectConfigDatabase : DataAsset
{
    public EffectConfig[] m_items = [];

    readonly Dictionary<string, EffectConfig> m_itemDict = [];

    public EffectConfig[] items => m_items;

    protected override void OnLoaded()
    {
        foreach (var item in m_items) m_itemDict[item.name] = item;
    }

    public EffectConfig GetItem(string name) => m_itemDict.GetValueOrDefault(name, EffectConfig.Null);
}

/// <summary>Whether nobody makes it out of view, and whether it goes on until somebody ends it: such ones wait on hidden models.</summary>
public sealed record EffectConfig(string name, bool canCull = true, bool loop = false)
{
    /// <summary>For all others.</summary>
    public static readonly EffectConfig Null = new("");
}
