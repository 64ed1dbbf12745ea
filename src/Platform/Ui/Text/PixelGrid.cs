using System.Numerics;

namespace Skarn.Platform;

/// <summary>How the window's pixels lie under a graphic, so that letters can be made for them and put exactly on them.</summary>
readonly struct PixelGrid
{
    readonly Matrix3x2 _toPixels;
    readonly bool _straight;

    public PixelGrid(UiMesh mesh)
    {
        _toPixels = mesh.ToCanvas * Matrix3x2.CreateScale(mesh.PixelScale);
        var scale = new Vector2(mesh.ToCanvas.M11, mesh.ToCanvas.M12).Length();
        _straight = MathF.Abs(scale - 1) < 0.001f && MathF.Abs(mesh.ToCanvas.M12) < 0.001f;
        // A button that grows a little when pressed keeps its letters; only large changes are worth new ones.
        Density = mesh.PixelScale * MathF.Pow(2, MathF.Round(MathF.Log2(MathF.Max(scale, 0.05f)) * 2) / 2);
    }

    /// <summary>Pixels for each unit of the graphic.</summary>
    public float Density { get; }

    /// <summary>The nearest place where pixels begin; the same place when the graphic is turned or scaled.</summary>
    public Vector2 Snap(Vector2 point)
    {
        if (!_straight) return point;
        var pixel = Vector2.Transform(point, _toPixels);
        return point + (new Vector2(MathF.Round(pixel.X), MathF.Round(pixel.Y)) - pixel) / Density;
    }
}
