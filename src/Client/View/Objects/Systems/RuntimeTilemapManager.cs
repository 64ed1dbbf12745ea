namespace Skarn.Client;

/// <summary>Tile maps of the scene by key, for content that cannot refer to them.</summary>
public static class RuntimeTilemapManager
{
    static readonly Dictionary<string, TileMap> m_componentDict = [];

    static RuntimeTilemapManager() => Application.Ended += m_componentDict.Clear;

    public static void AddTileMap(string key, TileMap? component)
    {
        if (component) m_componentDict[key] = component;
    }

    public static void RemoveTileMap(string key) => m_componentDict.Remove(key);

    public static TileMap? GetTileMap(string key)
    {
        if (!m_componentDict.TryGetValue(key, out var map)) return null;
        if (map) return map;
        m_componentDict.Remove(key);
        return null;
    }
}
