using System.Numerics;

namespace Skarn.Platform;

/// <summary>A shape on the ground, as seen from above: height does not matter. Its node's layer says what it is to those who look for it.</summary>
public abstract class Collider : Component
{
    /// <summary>Lets everybody through, and tells <see cref="ITriggerEnter"/> beside it who has come in.</summary>
    public bool Trigger { get; set; }

    /// <summary>What its body has moved in the last step.</summary>
    internal Vector2 Way => Get<Body>() is { } body ? body.Way : default;

    internal static Vector2 OnGround(Vector3 point) => new(point.X, point.Z);

    /// <summary>From its edge to a point, below 0 inside, and the direction in which a point there leaves it soonest.</summary>
    internal abstract float Distance(Vector2 point, out Vector2 away);

    /// <summary>The share of the way at which a moving circle first touches it; none when it never does.</summary>
    internal float? Meet(Vector2 from, Vector2 way, float radius)
    {
        const float near = 0.5f;
        var length = way.Length();
        // Nothing is nearer than its distance, so that much of the way is free.
        for (var gone = 0f; ;)
        {
            var free = Distance(from + way * (length > 0 ? gone / length : 0), out _) - radius;
            if (free <= near) return length > 0 ? gone / length : 0;
            gone += free;
            if (gone > length) return null;
        }
    }

    protected internal override void OnEnabled() => Ground.Current.Add(this);
    protected internal override void OnDisabled() => Ground.Current.Remove(this);
}

/// <summary>Components beside a trigger hear who comes in. Something that wakes inside comes in, too.</summary>
public interface ITriggerEnter
{
    void OnTriggerEnter(Collider other);
}
