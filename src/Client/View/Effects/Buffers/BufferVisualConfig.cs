namespace Skarn.Client;

/// <summary>What players see of a buffer on whoever has it. The asset is called like the buffer.</summary>
public sealed class BufferVisualConfig : DataAsset
{
    public enum VisualType { None, Effect, Playable, SimpleEffect }

    static readonly Dictionary<string, BufferVisualConfig> m_BufferDict = [];

    static BufferVisualConfig() => Application.Ended += m_BufferDict.Clear;

    public VisualType visualType;
    public EffectVisualConfig? effect;
    public TimelineAsset? playable;

    /// <summary>A particle, at <see cref="point"/>.</summary>
    public Node? simpleEffect;

    /// <summary>The particle follows the point.</summary>
    public bool bindTarget = true;
    public PointType point = PointType.Center;

    /// <summary>What the effect needs from the pool.</summary>
    public KeyedPrefab[] prefabs = [];

    protected override void OnLoaded() => m_BufferDict[Name] = this;

    public static BufferVisualConfig? Get(string key) => m_BufferDict.GetValueOrDefault(key);

    public void OnAdd()
    {
        if (visualType == VisualType.SimpleEffect) SimpleEffectDatabase.AddPrefab(Name, simpleEffect);
        foreach (var item in prefabs) ObjectPoolDatabase.Add(item.key, item.prefab);
    }
}
