/*
 * Joins each kind of floating text to its pooled template and its animation, both found by the
 * same key. OnLoaded fills the animation table by asset name; OnAdd must run before GetFlowText,
 * because it makes the templates known to the pool.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>The kinds of floating texts.</summary>
public sealed class FlowTextDatabase : DataAsset
{
    public KeyedPrefab[] items = [];

    /// <summary>Called like the templates that they move.</summary>
    public FlowTextAnimation?[] animations = [];

    /// <summary>Read by nobody.</summary>
    public OffsetValue[] offsets = [];

    readonly Dictionary<string, FlowTextAnimation> m_AnimationDict = [];

    public record struct OffsetValue(string key, Vector3 offset);

    protected override void OnLoaded()
    {
        foreach (var animation in animations)
            if (animation != null) m_AnimationDict[animation.Name] = animation;
    }

    public void OnAdd()
    {
        foreach (var item in items) ObjectPoolDatabase.Add(item.key, item.prefab);
    }

    public Node? GetFlowText(string key, Vector3 position) => ObjectPoolDatabase.Pop(key, position);

    /// <summary>
    /// Null for an unknown kind, which makes FlowTextManager drop the text.
    /// </summary>
    public FlowTextAnimation? GetAnimation(string key) => m_AnimationDict.GetValueOrDefault(key);
}
