using System.Numerics;

namespace Skarn.Platform;

/// <summary>An oval; its size is half its width and height.</summary>
sealed record Dot(Ball Host, Vector2 Size) : Mark(Host)
{
    public override void Build(Surface surface)
    {
        var count = surface.Segments(MathF.Max(Size.X, Size.Y) * 1.5f, 10);
        Fill(surface, [.. Enumerable.Range(0, count).Select(i => i * MathF.Tau / count)
            .Select(around => new Vector3(MathF.Sin(around) * Size.X, MathF.Cos(around) * Size.Y, 0))]);
    }
}
