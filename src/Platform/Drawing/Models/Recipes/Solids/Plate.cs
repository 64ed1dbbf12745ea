/*
 * Builds a rounded rim round the outline and closes it with a flat face on either side. The
 * outline is first brought into one direction, since the rim's normals and the pull inward rest on
 * it. RecipeMesh later winds the triangles by their normals, so both faces can use the same corner
 * order.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>An outline in the xy plane with some thickness and a rounded rim.</summary>
sealed record Plate(Vector3[] Points, float Thickness, float Round, bool Sharp) : Solid
{
    const int RimRows = 4;

    public override void Build(Surface surface)
    {
        // The sharp case copies Points, because the reversal below works in place and would change
        // the recipe itself.
        var outline = Sharp ? [.. Points] : Outline.Smooth(Points, closed: true, 3);
        var count = outline.Length;
        var area = 0f;
        // Twice the signed area: below 0 the corners run clockwise, and the normals below would
        // point inward.
        for (var i = 0; i < count; i++) area += outline[i].X * outline[(i + 1) % count].Y - outline[(i + 1) % count].X * outline[i].Y;
        if (area < 0) Array.Reverse(outline);

        var normals = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            var along = outline[(i + 1) % count] - outline[(i + count - 1) % count];
            normals[i] = Vector3.Normalize(new Vector3(along.Y, -along.X, 0));
        }
        // A rim cannot be rounder than the shape is wide there.
        var rounds = Enumerable.Range(0, count).Select(i => MathF.Min(Round, WidthAt(outline, i, -normals[i]) * 0.4f)).ToArray();
        surface.Grid(count, RimRows, (column, row) =>
        {
            var i = column % count;
            // Stops just short of a right angle, where the rim has moved inward by about 0.97 of
            // its rounding; the faces below use that factor to meet it.
            var over = (row / (float)RimRows - 0.5f) * MathF.PI * 0.98f;
            var inward = normals[i] * rounds[i] * (1 - MathF.Cos(over));
            return (outline[i] - inward + Vector3.UnitZ * (MathF.Sin(over) * Thickness / 2),
                normals[i] * MathF.Cos(over) + Vector3.UnitZ * MathF.Sin(over));
        });
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            // Triangles counts corners from 0, so its indices are shifted to where this face
            // begins.
            var first = surface.Points.Count;
            for (var i = 0; i < count; i++)
                surface.Add(outline[i] - normals[i] * rounds[i] * 0.97f + Vector3.UnitZ * (Thickness / 2 * side), Vector3.UnitZ * side);
            foreach (var (a, b, c) in Outline.Triangles(outline)) surface.Triangle(first + a, first + b, first + c);
        }
    }

    /// <summary>From a corner across the shape to its other side.</summary>
    static float WidthAt(Vector3[] outline, int corner, Vector3 inward)
    {
        var nearest = float.MaxValue;
        for (var i = 0; i < outline.Length; i++)
        {
            var next = (i + 1) % outline.Length;
            if (i == corner || next == corner) continue;
            Vector3 side = outline[next] - outline[i], to = outline[i] - outline[corner];
            // Solves where the ray from the corner crosses this side: distance runs along the ray,
            // share along the side. Parallel sides have no such point, and if none is hit the
            // result leaves Round as it is.
            var slope = inward.X * side.Y - inward.Y * side.X;
            if (MathF.Abs(slope) < 1e-6f) continue;
            float distance = (to.X * side.Y - to.Y * side.X) / slope, share = (to.X * inward.Y - to.Y * inward.X) / slope;
            if (distance > 0 && share is >= 0 and <= 1) nearest = MathF.Min(nearest, distance);
        }
        return nearest;
    }

    /// <summary>Plates are thin trimmings: they shade nothing.</summary>
    public override float Distance(Vector3 point) => float.MaxValue;
}
