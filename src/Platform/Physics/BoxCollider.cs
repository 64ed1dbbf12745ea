using System.Numerics;

namespace Skarn.Platform;

/// <summary>A wall or an area. It turns with its node.</summary>
public sealed class BoxCollider : Collider
{
    public Vector2 Size { get; set; } = new(100, 100);

    internal override float Distance(Vector2 point, out Vector2 away)
    {
        var forward = OnGround(Node.Forward);
        var right = new Vector2(forward.Y, -forward.X);
        var offset = point - OnGround(Node.Position);
        var own = new Vector2(Vector2.Dot(offset, right), Vector2.Dot(offset, forward));
        var sign = new Vector2(own.X < 0 ? -1 : 1, own.Y < 0 ? -1 : 1);
        var over = Vector2.Abs(own) - Size / 2;

        var outside = Vector2.Max(over, Vector2.Zero);
        var distance = outside.Length();
        var way = distance > 1e-4f ? outside / distance : over.X > over.Y ? Vector2.UnitX : Vector2.UnitY;
        way *= sign;
        away = right * way.X + forward * way.Y;
        return distance > 1e-4f ? distance : MathF.Max(over.X, over.Y);
    }
}
