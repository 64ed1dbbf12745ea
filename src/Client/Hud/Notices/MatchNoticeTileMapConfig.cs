namespace Skarn.Client;

/// <summary>How a battle's scene tells of what happens.</summary>
public sealed class MatchNoticeTileMapConfig : DataAsset
{
    // Not built yet: marks on the ground where things come down.

    public bool showKillNotice = true;
}
