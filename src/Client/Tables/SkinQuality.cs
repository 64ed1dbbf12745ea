namespace Skarn.Client;

/// <summary>How rare a skin is.</summary>
public enum SkinQuality
{
    Default = -1,
    Blue = 0,
    Purple = 1,
    Orange = 2,
    Red = 3,

    /// <summary>No quality: how many there are.</summary>
    Count = 4,
}
