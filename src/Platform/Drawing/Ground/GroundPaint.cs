using System.Numerics;
using SkiaSharp;

namespace Skarn.Platform;

/// <summary>
/// Something painted on the ground once, when the scene comes. The canvas has world units: x to the right, y to the north,
/// the component's node in the middle. Painting runs beside the game: use nothing but the component's own settings.
/// </summary>
public abstract class GroundPaint : Component
{
    /// <summary>Lower ones lie below.</summary>
    protected internal abstract int Order { get; }

    protected internal abstract void Paint(SKCanvas canvas, Random random);

    protected static SKPaint Fill(string color, float alpha = 1) => new() { Color = ToSkia(color, alpha), IsAntialias = true };

    protected static SKPaint Line(string color, float width, float alpha = 1) => new()
    {
        Color = ToSkia(color, alpha),
        IsAntialias = true,
        Style = SKPaintStyle.Stroke,
        StrokeWidth = width,
        StrokeCap = SKStrokeCap.Round,
        StrokeJoin = SKStrokeJoin.Round,
    };

    /// <summary>With edges that fade over some world units.</summary>
    protected static SKPaint Soft(SKCanvas canvas, string color, float alpha, float reach)
    {
        // The blur is measured in pixels, whatever the canvas's units are.
        var paint = Fill(color, alpha);
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, reach * canvas.TotalMatrix.ScaleX);
        return paint;
    }

    static SKColor ToSkia(string color, float alpha)
    {
        var parsed = Color.Parse(color);
        return new((byte)(parsed.R * 255), (byte)(parsed.G * 255), (byte)(parsed.B * 255), (byte)(alpha * 255));
    }

    protected static float Between(Random random, float low, float high) => low + random.NextSingle() * (high - low);

    /// <summary>A round shape whose edge wanders by a share of its size.</summary>
    protected static SKPath Blob(Random random, Vector2 middle, Vector2 radius, float wandering, int corners = 12) =>
        Closed(Outline.Smooth([.. Enumerable.Range(0, corners).Select(i => i * MathF.Tau / corners).Select(around =>
            new Vector3(middle + new Vector2(MathF.Cos(around), MathF.Sin(around)) * radius * (1 + (random.NextSingle() - 0.5f) * wandering), 0))], closed: true, 8));

    /// <summary>A square with round corners: the higher the power, the sharper they are.</summary>
    protected static SKPath Square(Random random, float half, float power, float wandering) =>
        Closed(Outline.Smooth([.. Enumerable.Range(0, 56).Select(i => i * MathF.Tau / 56).Select(around =>
        {
            var (sine, cosine) = MathF.SinCos(around);
            var radius = half / MathF.Pow(MathF.Pow(MathF.Abs(cosine), power) + MathF.Pow(MathF.Abs(sine), power), 1 / power) + (random.NextSingle() - 0.5f) * wandering;
            return new Vector3(cosine * radius, sine * radius, 0);
        })], closed: true, 6));

    protected static SKPath Closed(IReadOnlyList<Vector3> points)
    {
        using var path = new SKPathBuilder();
        path.AddPoly([.. points.Select(point => new SKPoint(point.X, point.Y))], true);
        return path.Detach();
    }

    /// <summary>Draws the same shape a little further north or south.</summary>
    protected static void Shifted(SKCanvas canvas, float north, SKPath path, SKPaint paint)
    {
        canvas.Save();
        canvas.Translate(0, north);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }
}
