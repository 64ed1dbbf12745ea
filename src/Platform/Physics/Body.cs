using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>
/// Moves its node over the ground with a speed. The circle beside it stops at whatever is solid and slides along; who stands still
/// only leaves walls. Without a circle it goes through everything.
/// </summary>
public sealed class Body : Component
{
    /// <summary>Others move the node; it only takes part in triggers.</summary>
    public bool Kinematic { get; set; }
    /// <summary>Those that are not light push it aside.</summary>
    public bool Light { get; set; }
    /// <summary>Units each second.</summary>
    [JsonIgnore] public Vector3 Velocity { get; set; }
    /// <summary>What it has moved in the last step.</summary>
    internal Vector2 Way { get; private set; }

    internal void Move(Ground ground, float seconds)
    {
        Way = default;
        if (Kinematic) return;
        var from = Collider.OnGround(Node.Position);
        var way = Collider.OnGround(Velocity) * seconds;
        var to = from + way;
        if (Get<CircleCollider>() is { Running: true, Trigger: false } own)
        {
            // In steps that no wall is too thin for.
            var steps = Math.Max(1, (int)MathF.Ceiling(way.Length() / MathF.Max(own.Radius / 2, 1)));
            to = from;
            for (var i = 0; i < steps; i++) to = ground.PushOut(this, own, to + way / steps);
        }
        Node.Position = new(to.X, Node.Position.Y + Velocity.Y * seconds, to.Y);
        Way = to - from;
    }

    protected internal override void OnEnabled() => Ground.Current.Add(this);
    protected internal override void OnDisabled()
    {
        Way = default;
        Ground.Current.Remove(this);
    }
}
