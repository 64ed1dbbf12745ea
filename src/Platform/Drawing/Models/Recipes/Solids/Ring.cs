using System.Numerics;

namespace Skarn.Platform;

/// <summary>A ring that lies flat, or the part of one that is centred on the front.</summary>
sealed record Ring(float Radius, float Tube, float Arc) : Solid
{
    public override void Build(Surface surface)
    {
        int columns = surface.Segments(Radius * 1.6f, 8), rows = surface.Segments(Tube, 5);
        surface.Grid(columns, rows, (column, row) =>
        {
            float around = (column / (float)columns - 0.5f) * Arc * MathF.PI / 180, over = row * MathF.Tau / rows;
            var outward = new Vector3(MathF.Sin(around), 0, MathF.Cos(around));
            var normal = outward * MathF.Cos(over) + Vector3.UnitY * MathF.Sin(over);
            return (outward * Radius + normal * Tube, normal);
        });
    }

    public override float Distance(Vector3 point) =>
        new Vector2(new Vector2(point.X, point.Z).Length() - Radius, point.Y).Length() - Tube;
}
