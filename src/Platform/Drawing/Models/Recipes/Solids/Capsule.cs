/*
 * Sweeps one closed skin about the line from the origin to To; when the two nearly coincide, the
 * upright axis stands in for it.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>A rod with round ends, or a cone.</summary>
sealed record Capsule(Vector3 To, float FromRadius, float ToRadius) : Solid
{
    public override void Build(Surface surface)
    {
        var length = To.Length();
        var along = length < 1e-4f ? Vector3.UnitY : To / length;
        var x = Across(along);
        var z = Vector3.Cross(along, x);
        // The tilt at which the side touches both round ends: radii 5 and 2 over a length of 6
        // give asin(0.5), or 30°. The clamp covers an end that swallows the other.
        var slope = length < 1e-4f ? 0 : MathF.Asin(Math.Clamp((FromRadius - ToRadius) / length, -0.95f, 0.95f));
        var columns = surface.Segments(MathF.Max(FromRadius, ToRadius), 6);
        var cap = Math.Max(2, columns / 4);
        surface.Grid(columns, cap * 2 + 1, (column, row) =>
        {
            // Both caps stop at that tilt, so the piece between rows cap and cap + 1 is the
            // straight side.
            var top = row > cap;
            var up = top
                ? float.Lerp(slope, MathF.PI / 2, (row - cap - 1) / (float)cap)
                : float.Lerp(-MathF.PI / 2, slope, row / (float)cap);
            var around = column * MathF.Tau / columns;
            var normal = (x * MathF.Sin(around) + z * MathF.Cos(around)) * MathF.Cos(up) + along * MathF.Sin(up);
            return (top ? To + normal * ToRadius : normal * FromRadius, normal);
        });
    }

    public override float Distance(Vector3 point) => ToRod(point, Vector3.Zero, To, FromRadius, ToRadius);
}
