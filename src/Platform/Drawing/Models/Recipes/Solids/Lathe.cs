/*
 * Sweeps a profile round the y axis into a grid, and measures distance in the flat plane of radius
 * and height, where the whole solid is just its profile.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>A profile (radius, height) turned about the upright axis.</summary>
sealed record Lathe(Vector3[] Profile, bool Sharp) : Solid
{
    public override void Build(Surface surface)
    {
        // Sharp corners stand twice, once with the normal of either side.
        var profile = Sharp
            ? [Profile[0], .. Profile[1..^1].SelectMany(corner => new[] { corner, corner }), Profile[^1]]
            : Outline.Smooth(Profile, closed: false, surface.Detail < 0.6f ? 2 : 3);
        var columns = surface.Segments(profile.Max(point => point.X) * 1.3f, 8);
        surface.Grid(columns, profile.Length - 1, (column, row) =>
        {
            var around = column * MathF.Tau / columns;
            var outward = new Vector3(MathF.Sin(around), 0, MathF.Cos(around));
            var normal = Normal(profile, row);
            return (outward * profile[row].X + Vector3.UnitY * profile[row].Y, outward * normal.X + Vector3.UnitY * normal.Y);
        });
    }

    static Vector3 Normal(Vector3[] profile, int row)
    {
        // Runs from the row before to the row after. At a doubled corner one of these is the
        // corner itself, so each copy gets the normal of its own side. Normals point outward when
        // the profile runs from bottom to top: along (-3, 4) gives (0.8, 0.6).
        var along = profile[Math.Min(profile.Length - 1, row + 1)] - profile[Math.Max(0, row - 1)];
        return along.LengthSquared() < 1e-6f ? Vector3.UnitY : Vector3.Normalize(new Vector3(along.Y, -along.X, 0));
    }

    public override float Distance(Vector3 point)
    {
        var radius = new Vector2(point.X, point.Z).Length();
        var nearest = float.MaxValue;
        for (var i = 1; i < Profile.Length; i++)
        {
            Vector3 a = Profile[i - 1], b = Profile[i];
            // At the height of a slanted piece the gap is taken level: from (4, 0) to (2, 10), a
            // point at radius 5 and height 5 is 5 - 3 = 2 away. Flat pieces would divide by 0 and
            // go to ToRod.
            var beside = a.Y != b.Y && point.Y >= MathF.Min(a.Y, b.Y) && point.Y <= MathF.Max(a.Y, b.Y);
            nearest = MathF.Min(nearest, beside
                ? radius - float.Lerp(a.X, b.X, (point.Y - a.Y) / (b.Y - a.Y))
                : ToRod(new(radius, point.Y, 0), a, b, 0, 0));
        }
        return nearest;
    }
}
