namespace Skarn.Platform;

/// <summary>How flat things are coloured besides their tint.</summary>
public enum FlatEffect
{
    None,
    Gray,
}
