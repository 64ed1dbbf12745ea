namespace Skarn.Client;

/// <summary>What the flags of two camps look like.</summary>
public sealed class FlagDatabase : DataAsset
{
    public Node? blueFlag;
    public Node? redFlag;

    // One particle where a flag comes down.
    public Node? blueDropPrefab;
    public Node? redDropPrefab;

    // For all players, whoever gets or loses a flag.
    public TimelineAsset? getFlagPlayable;
    public TimelineAsset? lostFlagPlayable;
}
