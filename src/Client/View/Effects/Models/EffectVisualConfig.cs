using System.Numerics;

namespace Skarn.Client;

/// <summary>An effect that a model wears, called by the asset's name.</summary>
public sealed class EffectVisualConfig : DataAsset
{
    public Node? prefab;
    public PointType point;
    public Vector3 offset;
    public bool linkAsChild = true;

    /// <summary>Read by nobody.</summary>
    public float destroyTime;

    /// <summary>It does not end by itself.</summary>
    public bool loop = true;

    public string key => Name;

    public void OnAdd() => ObjectPoolDatabase.Add(key, prefab);
}
