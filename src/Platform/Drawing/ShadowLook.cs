namespace Skarn.Platform;

/// <summary>How figures darken the ground.</summary>
public sealed record ShadowLook
{
    /// <summary>From this quality on they throw shadows of their own shape; below it they stand on soft spots.</summary>
    public DrawQuality RealFrom { get; init; } = DrawQuality.Normal;
    public Color Spot { get; init; } = new(0.22f, 0.08f, 0.32f, 0.42f);
}
