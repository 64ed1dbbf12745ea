using System.Numerics;

namespace Skarn.Platform;

/// <summary>A hose along a curve; its radii are spread evenly over the length.</summary>
sealed record Tube(Vector3[] Points, float[] Radii) : Solid
{
    const int CapRows = 3;

    public override void Build(Surface surface)
    {
        var path = Outline.Smooth(Points, closed: false, 4);
        var last = path.Length - 1;
        var ups = new Vector3[path.Length];
        var up = Across(Outline.Direction(path, 0));
        for (var i = 0; i <= last; i++)
        {
            var along = Outline.Direction(path, i);
            up = ups[i] = Vector3.Normalize(up - along * Vector3.Dot(up, along));
        }
        var columns = surface.Segments(MathF.Max(Radii[0], Radii[^1]), 6);
        surface.Grid(columns, last + 2 * CapRows, (column, row) =>
        {
            var i = Math.Clamp(row - CapRows, 0, last);
            var along = Outline.Direction(path, i);
            // Beyond either end the rows close to a point.
            float over = Math.Min(0, row - CapRows) + Math.Max(0, row - CapRows - last), cap = over / CapRows * MathF.PI / 2;
            var around = column * MathF.Tau / columns;
            var side = ups[i] * MathF.Cos(around) + Vector3.Cross(along, ups[i]) * MathF.Sin(around);
            var normal = side * MathF.Cos(cap) + along * MathF.Sin(cap);
            return (path[i] + normal * RadiusAt(i / (float)last), normal);
        });
    }

    float RadiusAt(float t)
    {
        var at = t * (Radii.Length - 1);
        var i = Math.Min((int)at, Radii.Length - 2);
        return i < 0 ? Radii[0] : float.Lerp(Radii[i], Radii[i + 1], at - i);
    }

    public override float Distance(Vector3 point)
    {
        var nearest = float.MaxValue;
        for (var i = 1; i < Points.Length; i++) nearest = MathF.Min(nearest, ToRod(point, Points[i - 1], Points[i], Radii[0], Radii[^1]));
        return nearest;
    }
}
