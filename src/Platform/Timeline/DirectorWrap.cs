namespace Skarn.Platform;

/// <summary>What a director does at the end of its timeline.</summary>
public enum DirectorWrap
{
    /// <summary>Stops.</summary>
    None,
    /// <summary>Goes on showing the end, and counts as playing, until somebody stops it.</summary>
    Hold,
    Loop,
}
