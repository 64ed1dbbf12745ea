/*
 * Makes an ellipsoid by scaling the directions of a unit sphere by the radii, and dividing by them
 * for the normals.
 */
using System.Numerics;

namespace Skarn.Platform;

sealed record Ball(Vector3 Radii) : Solid
{
    public override void Build(Surface surface)
    {
        var columns = surface.Segments(MathF.Max(Radii.X, MathF.Max(Radii.Y, Radii.Z)), 6);
        var rows = Math.Max(4, columns * 5 / 8);
        surface.Grid(columns, rows, (column, row) =>
        {
            float around = column * MathF.Tau / columns, up = (row / (float)rows - 0.5f) * MathF.PI;
            var direction = new Vector3(MathF.Sin(around) * MathF.Cos(up), MathF.Sin(up), MathF.Cos(around) * MathF.Cos(up));
            return (direction * Radii, Vector3.Normalize(direction / Radii));
        });
    }

    public override float Distance(Vector3 point)
    {
        // Exact for a sphere: radius 4 and a point 6 away give 1.5 * 0.5 / 0.375 = 2. At the
        // centre this would be 0 / 0, hence the fixed depth.
        float near = (point / Radii).Length(), slope = (point / (Radii * Radii)).Length();
        return slope < 1e-5f ? -Radii.Y : near * (near - 1) / slope;
    }
}
