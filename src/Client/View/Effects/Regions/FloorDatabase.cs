namespace Skarn.Client;

/// <summary>What the floors of two camps look like.</summary>
public sealed class FloorDatabase : DataAsset
{
    // Tile maps by key. The first is what players see; the others hold the tile that each cell gets when it belongs to that camp.
    public string tileMapKey = "";
    public string blueDataMapKey = "";
    public string redDataMapKey = "";

    // One particle where a floor changes hands.
    public Node? blueFx;
    public Node? redFx;
}
