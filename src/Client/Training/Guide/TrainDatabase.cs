namespace Skarn.Client;

/// <summary>The guides of the lobby, the most important first. The name of each timeline is the key under which the server remembers it.</summary>
public sealed class TrainDatabase : DataAsset
{
    public TimelineAsset[] trains = [];
}
