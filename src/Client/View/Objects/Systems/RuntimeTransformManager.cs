namespace Skarn.Client;

/// <summary>Places in the scene by key, for content that cannot refer to them.</summary>
public static class RuntimeTransformManager
{
    static readonly Dictionary<string, Node> m_transformDict = [];

    static RuntimeTransformManager() => Application.Ended += m_transformDict.Clear;

    public static void AddTransform(string key, Node? transform)
    {
        if (key != "" && transform) m_transformDict[key] = transform;
    }

    public static void RemoveTransform(string key) => m_transformDict.Remove(key);

    /// <summary>Unless another place has taken the key meanwhile.</summary>
    public static void RemoveTransform(string key, Node transform)
    {
        if (m_transformDict.GetValueOrDefault(key) == transform) m_transformDict.Remove(key);
    }

    public static Node? GetTransform(string key)
    {
        if (!m_transformDict.TryGetValue(key, out var transform)) return null;
        if (transform) return transform;
        m_transformDict.Remove(key);
        return null;
    }
}
