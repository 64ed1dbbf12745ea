namespace Skarn.Client;

/// <summary>How a battle's scene tells of what happens.</summary>
public sealed class MatchNoticeTileMapConfig : DataAsset
{
    public TileMapInfo[] tileMapInfos = [];
    public bool showKillNotice = true;
}

/// <summary>A mark on a tile map for a notice or for things that lie there.</summary>
[Authored]
public sealed class TileMapInfo
{
    /// <summary>Of the notice, or the "itemKey" of the thing.</summary>
    public string signKey = "";
    public string tileMapKey = "";
    public Sprite? tile;
}
