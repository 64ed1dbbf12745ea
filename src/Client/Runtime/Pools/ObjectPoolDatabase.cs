using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// Instances of templates by key, used again instead of made anew. To give one back, switch it or its parent off, once for each use.
/// Every new scene begins with no templates and no instances.
/// </summary>
public static class ObjectPoolDatabase
{
    /// <summary>Out of sight.</summary>
    public static readonly Vector3 defaultStartPosition = new(0, -1000, 0);

    static readonly Dictionary<string, Node> m_Templates = [];
    /// <summary>Some may have been destroyed while they waited.</summary>
    static readonly Dictionary<string, Queue<Node>> m_InstancePools = [];

    static ObjectPoolDatabase() => Application.Ended += Clear;

    /// <summary>Once, before the first scene.</summary>
    public static void Init() => SceneLoadManager.sceneLoadStart += OnSceneLoadStart;

    static void OnSceneLoadStart(string sceneName) => Clear();

    public static void Clear()
    {
        m_Templates.Clear();
        m_InstancePools.Clear();
    }

    public static void Add(string key, Node? template)
    {
        if (key != "" && template) m_Templates[key] = template;
    }

    public static Node? Get(string key) => m_Templates.GetValueOrDefault(key);

    /// <summary>At its local place below the parent; without one at the top of the scene.</summary>
    public static Node? Pop(string key, Node? parent)
    {
        if (Reuse(key) is not { } instance)
        {
            return Get(key) is not { } template ? null
                : Mark(key, template, parent ? template.Clone(parent) : template.Clone(defaultStartPosition, template.LocalRotation));
        }
        instance.SetParent(parent);
        instance.Active = true;
        return instance;
    }

    public static Node? Pop(string key, Vector3 position, Quaternion rotation)
    {
        if (Reuse(key) is not { } instance)
            return Get(key) is not { } template ? null : Mark(key, template, template.Clone(position, rotation));
        instance.SetParent(null);
        (instance.Position, instance.Rotation) = (position, rotation);
        instance.Active = true;
        return instance;
    }

    /// <summary>One that was used before stays turned as it was.</summary>
    public static Node? Pop(string key, Vector3 position)
    {
        if (Reuse(key) is not { } instance)
            return Get(key) is not { } template ? null : Mark(key, template, template.Clone(position, template.LocalRotation));
        instance.SetParent(null);
        instance.Position = position;
        instance.Active = true;
        return instance;
    }

    static Node? Reuse(string key)
    {
        if (!m_InstancePools.TryGetValue(key, out var pool)) return null;
        while (pool.TryDequeue(out var instance))
            if (instance) return instance;
        return null;
    }

    static Node Mark(string key, Node template, Node instance)
    {
        instance.Name = template.Name;
        instance.Add(new ObjectPoolInstance { key = key });
        return instance;
    }

    /// <summary>Makes instances ahead, until that many wait.</summary>
    public static void PreCreate(string key, int count)
    {
        if (Get(key) is not { } template) return;
        var pool = PoolOf(key);
        while (pool.Count < count)
        {
            var instance = template.Clone();
            // Before it is marked, else it would come back by itself and wait twice.
            instance.Active = false;
            pool.Enqueue(Mark(key, template, instance));
        }
    }

    public static void Push(string key, Node? instance)
    {
        if (!instance) return;
        if (key == "") instance.Destroy();
        else PoolOf(key).Enqueue(instance);
    }

    static Queue<Node> PoolOf(string key) => m_InstancePools.TryGetValue(key, out var pool) ? pool : m_InstancePools[key] = new();

    /// <summary>Of a hero's part: the key of the skin's own, else of the hero's, else of everybody's.</summary>
    public static string GetRolePoolKey(string roleKey, int skinIndex, string key)
    {
        var skinKey = key == "" ? $"{roleKey}_{skinIndex}" : $"{roleKey}_{skinIndex}_{key}";
        if (m_Templates.ContainsKey(skinKey)) return skinKey;
        var ownKey = $"{roleKey}_{key}";
        return m_Templates.ContainsKey(ownKey) ? ownKey : key;
    }
}
