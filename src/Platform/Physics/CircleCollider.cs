using System.Numerics;

namespace Skarn.Platform;

public sealed class CircleCollider : Collider
{
    public float Radius { get; set; } = 50;

    internal override float Distance(Vector2 point, out Vector2 away)
    {
        var offset = point - OnGround(Node.Position);
        var length = offset.Length();
        away = length > 1e-4f ? offset / length : Vector2.UnitY;
        return length - Radius;
    }
}
