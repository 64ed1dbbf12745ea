namespace Skarn.Platform;

/// <summary>The coarse order of flat things. Those up to <see cref="underole"/> lie on the ground, under the figures.</summary>
public enum SortingLayer
{
    Ground,
    underole,
    Default,
    Top,
}
