namespace Skarn.Client;

/// <summary>Lets others find its node's tile map by key.</summary>
public sealed class TileMapComponent : Component
{
    TileMap? m_Tilemap;

    public string key = "";

    protected override void OnCreated()
    {
        m_Tilemap = Get<TileMap>();
        if (key != "") RuntimeTilemapManager.AddTileMap(key, m_Tilemap);
    }

    protected override void OnDestroyed()
    {
        // The map itself is destroyed by now.
        if (key != "" && m_Tilemap is not null) RuntimeTilemapManager.RemoveTileMap(key);
    }
}
