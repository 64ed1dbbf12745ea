using System.Numerics;

namespace Skarn.Platform;

/// <summary>The window as the back end last reported it.</summary>
public static class Screen
{
    /// <summary>In pixels.</summary>
    public static Vector2 Size { get; set; } = new(1280, 720);
}
