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

    /// <summary>The pixels that are drawn now: opaque RGBA rows of the whole window from the top. None without a window; the back end puts its own here.</summary>
    public static Func<byte[]?> ReadPixels { get; set; } = static () => null;

    /// <summary>A copy of what is seen there, in pixels from the lower left corner. What lies outside the window is left out; none without a window.</summary>
    public static Texture? Capture(Area area)
    {
        var seen = area.Intersect(new(0, 0, Width, Height));
        int left = (int)seen.X, top = Height - (int)seen.Top, width = (int)seen.Width, height = (int)seen.Height;
        if (width == 0 || height == 0 || ReadPixels() is not { } all) return null;
        var pixels = new byte[width * height * 4];
        for (var row = 0; row < height; row++)
            all.AsSpan(((top + row) * Width + left) * 4, width * 4).CopyTo(pixels.AsSpan(row * width * 4));
        return new(width, height, pixels);
    }

    public static void Resize(int width, int height) => (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
}
