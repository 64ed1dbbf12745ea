namespace Skarn.Client;

/// <summary>Lets others find its node's tile map by key.</summary>
public sealed class TileMapComponent : Component
{
    public string key = "";

    protected override void OnCreated()
    {
        if (key != "") RuntimeTilemapManager.AddTileMap(key, Get<TileMap>());
    }

    protected override void OnDestroyed()
    {
        if (key != "" && Get<TileMap>() != null) RuntimeTilemapManager.RemoveTileMap(key);
    }
}
