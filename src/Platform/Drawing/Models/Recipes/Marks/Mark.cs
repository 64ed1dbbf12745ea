using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// Something painted on the ball above it: a flat shape that wraps round the body, placed in units from the middle of its front.
/// </summary>
abstract record Mark(Ball Host) : Part
{
    /// <summary>Later marks lie over earlier ones.</summary>
    public float Lift { get; init; }
    /// <summary>Degrees from the front to the right.</summary>
    public float Facing { get; init; }

    public override Matrix4x4 Place => Matrix4x4.Identity;

    protected int Put(Surface surface, Vector3 point)
    {
        var radii = Host.Radii;
        var flat = Vector3.Transform(point, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Turn.Z * MathF.PI / 180)) + At;
        float around = flat.X / radii.X + Facing * MathF.PI / 180, up = flat.Y / radii.Y;
        var direction = new Vector3(MathF.Sin(around) * MathF.Cos(up), MathF.Sin(up), MathF.Cos(around) * MathF.Cos(up));
        var normal = Vector3.Normalize(direction / radii);
        var turn = Angles.ToRotation(Host.Turn);
        return surface.Add(
            Vector3.Transform(direction * radii + normal * (0.35f + Lift * 0.3f), turn) + Host.At,
            Vector3.Transform(normal, turn));
    }

    /// <summary>Several rings from the middle to the rim, so that the shape follows the body.</summary>
    protected void Fill(Surface surface, IReadOnlyList<Vector3> rim)
    {
        var middle = rim.Aggregate(Vector3.Zero, static (sum, point) => sum + point) / rim.Count;
        var rings = Math.Clamp((int)MathF.Ceiling(rim.Max(point => (point - middle).Length()) / 7), 2, 5);
        var centre = Put(surface, middle);
        var inner = -1;
        for (var ring = 1; ring <= rings; ring++)
        {
            var outer = surface.Points.Count;
            foreach (var point in rim) Put(surface, Vector3.Lerp(middle, point, ring / (float)rings));
            for (var i = 0; i < rim.Count; i++)
            {
                var next = (i + 1) % rim.Count;
                if (inner < 0) surface.Triangle(centre, outer + i, outer + next);
                else surface.Quad(inner + i, outer + i, outer + next, inner + next);
            }
            inner = outer;
        }
    }
}
