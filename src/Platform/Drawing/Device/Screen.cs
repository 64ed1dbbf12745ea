using System.Numerics;

namespace Skarn.Platform;

/// <summary>The window's size in pixels, which the back end keeps up to date, and how much care it takes over the picture.</summary>
public static class Screen
{
    public const float CanvasWidth = 1280, CanvasHeight = 720;

    public static int Width { get; private set; } = 1280;
    public static int Height { get; private set; } = 720;
    public static DrawQuality Quality { get; set; } = DrawQuality.Good;
    public static float Aspect => Width / (float)Height;

    /// <summary>Pixels for each canvas unit: the whole 1280 x 720 fits, the longer side shows more.</summary>
    public static float CanvasScale => MathF.Min(Width / CanvasWidth, Height / CanvasHeight);
    public static Vector2 CanvasSize => new Vector2(Width, Height) / CanvasScale;

    public static void Resize(int width, int height) => (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
}
