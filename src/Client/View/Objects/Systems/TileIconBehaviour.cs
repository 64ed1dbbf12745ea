namespace Skarn.Client;

/// <summary>Marks the cell that it stands on in a tile map, for as long as it is switched on.</summary>
public sealed class TileIconBehaviour : Component
{
    public string tileMapKey = "";
    public Sprite? tile;

    /// <summary>The marked one: its node may have moved on since.</summary>
    (int X, int Y)? m_cell;

    protected override void OnEnabled()
    {
        if (RuntimeTilemapManager.GetTileMap(tileMapKey) is not { } map) return;
        var cell = map.WorldToCell(Node.Position);
        map.SetTile(cell, tile);
        m_cell = cell;
    }

    protected override void OnDisabled()
    {
        if (m_cell is { } cell) RuntimeTilemapManager.GetTileMap(tileMapKey)?.SetTile(cell, null);
        m_cell = null;
    }
}
