namespace Skarn.Platform;

/// <summary>A place in a rectangle.</summary>
public enum Align
{
    TopLeft, Top, TopRight,
    Left, Center, Right,
    BottomLeft, Bottom, BottomRight,
}

static class AlignExtensions
{
    /// <summary>0 left, 0.5 middle, 1 right.</summary>
    public static float Across(this Align align) => (int)align % 3 / 2f;
    /// <summary>0 top, 0.5 middle, 1 bottom.</summary>
    public static float Down(this Align align) => (int)align / 3 / 2f;
}
