namespace Skarn.Client;

/// <summary>What the floors of two camps look like, and when players hear that it becomes close. Shares are percent of all floors, times seconds.</summary>
public sealed class FloorDatabase : DataAsset
{
    // Tile maps by key. The first is what players see; the others hold the tile that each cell gets when it belongs to that camp.
    public string tileMapKey = "";
    public string blueDataMapKey = "";
    public string redDataMapKey = "";

    // First and last column of each camp's side, for InitializeTiles.
    public Int2 initBlueXMinMax, initRedXMinMax;

    // One particle where a floor changes hands.
    public Node? blueFx;
    public Node? redFx;

    public FloorPercentRemind floorPercentRemind = new();

    /// <summary>A camp that falls to it is in danger.</summary>
    public int dangerPercent;

    /// <summary>A camp that rises to it is out of danger.</summary>
    public int riskReliefPercent;

    /// <summary>Between the last of these and word of the final battle.</summary>
    public int remindLeastTime = 10;

    /// <summary>Told when a camp falls to this share, and then not again for a while.</summary>
    public sealed class FloorPercentRemind
    {
        public int percent;
        public int cd = 30;
    }
}
