namespace Skarn.Client;

/// <summary>Ties a scene's lava to its fixed floor while content is made. Battles never look at it.</summary>
public sealed class SceneLavaExport : Component
{
    public SceneLavaData? data;
    public TileMap? staticTileMap;
}
