using System.Numerics;

namespace Skarn.Platform;

/// <summary>An outline in the xy plane with some thickness and a rounded rim.</summary>
sealed record Plate(Vector3[] Points, float Thickness, float Round, bool Sharp) : Solid
{
    const int RimRows = 4;

    public override void Build(Surface surface)
    {
        var outline = Sharp ? [.. Points] : Outline.Smooth(Points, closed: true, 3);
        var count = outline.Length;
        var area = 0f;
        for (var i = 0; i < count; i++) area += outline[i].X * outline[(i + 1) % count].Y - outline[(i + 1) % count].X * outline[i].Y;
        if (area < 0) Array.Reverse(outline);

        var normals = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            var along = outline[(i + 1) % count] - outline[(i + count - 1) % count];
            normals[i] = Vector3.Normalize(new Vector3(along.Y, -along.X, 0));
        }
        surface.Grid(count, RimRows, (column, row) =>
        {
            var i = column % count;
            var over = (row / (float)RimRows - 0.5f) * MathF.PI * 0.98f;
            var inward = normals[i] * Round * (1 - MathF.Cos(over));
            return (outline[i] - inward + Vector3.UnitZ * (MathF.Sin(over) * Thickness / 2),
                normals[i] * MathF.Cos(over) + Vector3.UnitZ * MathF.Sin(over));
        });
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            var first = surface.Points.Count;
            for (var i = 0; i < count; i++)
                surface.Add(outline[i] - normals[i] * Round * 0.97f + Vector3.UnitZ * (Thickness / 2 * side), Vector3.UnitZ * side);
            foreach (var (a, b, c) in Outline.Triangles(outline)) surface.Triangle(first + a, first + b, first + c);
        }
    }

    /// <summary>Plates are thin trimmings: they shade nothing.</summary>
    public override float Distance(Vector3 point) => float.MaxValue;
}
