namespace Skarn.Platform;

public enum DrawQuality
{
    /// <summary>Hard edges, and round spots for shadows.</summary>
    Low,
    /// <summary>Soft shadows of the figures' own shape.</summary>
    Normal,
    /// <summary>Smooth edges as well.</summary>
    Good,
}
