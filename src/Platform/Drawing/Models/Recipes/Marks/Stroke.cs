using System.Numerics;

namespace Skarn.Platform;

/// <summary>A pen line that runs thin at its ends.</summary>
sealed record Stroke(Ball Host, Vector3[] Points, float HalfWidth) : Mark(Host)
{
    public override void Build(Surface surface)
    {
        var path = Outline.Smooth(Points, closed: false, 4);
        for (var i = 0; i < path.Length; i++)
        {
            var along = Outline.Direction(path, i);
            var thinning = MathF.Min(1, 0.35f + 3.2f * Math.Min(i, path.Length - 1 - i) / path.Length);
            var side = new Vector3(-along.Y, along.X, 0) * (HalfWidth * thinning);
            var corner = Put(surface, path[i] + side);
            Put(surface, path[i] - side);
            if (i > 0) surface.Quad(corner - 2, corner - 1, corner + 1, corner);
        }
    }
}
