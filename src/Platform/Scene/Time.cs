namespace Skarn.Platform;

/// <summary>The clocks of the current loop, in seconds.</summary>
public static class Time
{
    /// <summary>Length of this frame; inside a fixed step the length of that step.</summary>
    public static float Delta { get; internal set; }
    public const float FixedDelta = 0.02f;
    /// <summary>Game time since the loop began.</summary>
    public static double Now { get; internal set; }
    /// <summary>Frames since the loop began.</summary>
    public static int Frame { get; internal set; }
}
