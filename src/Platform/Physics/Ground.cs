using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// Everything solid and every trigger of the scene, on one plane: there are no forces, joints or heights. In each fixed step, after the
/// hooks, bodies move and triggers tell who has come in.
/// </summary>
public sealed class Ground
{
    static Ground? _current;

    readonly GameLoop _loop;
    readonly List<Collider> _colliders = [];
    readonly List<Body> _bodies = [];
    readonly HashSet<(Collider Trigger, Collider Other)> _inside = [];
    readonly List<(Collider Trigger, Collider Other)> _entered = [];

    Ground(GameLoop loop)
    {
        _loop = loop;
        loop.Moving += Step;
    }

    public static Ground Current => _current?._loop == GameLoop.Current ? _current : _current = new(GameLoop.Current);

    internal void Add(Collider collider) => _colliders.Add(collider);
    internal void Add(Body body) => _bodies.Add(body);
    internal void Remove(Body body) => _bodies.Remove(body);

    internal void Remove(Collider collider)
    {
        _colliders.Remove(collider);
        _inside.RemoveWhere(pair => pair.Trigger == collider || pair.Other == collider);
    }

    // ---- questions

    /// <summary>Adds to a list whatever a circle touches, triggers included.</summary>
    public void Overlap(Vector3 center, float radius, LayerMask layers, List<Collider> found)
    {
        var point = Collider.OnGround(center);
        foreach (var collider in _colliders)
            if (layers.Contains(collider.Node.Layer) && collider.Distance(point, out _) <= radius) found.Add(collider);
    }

    /// <summary>
    /// What a circle meets first on its way, triggers included: fast things must not jump over what lies between two frames.
    /// </summary>
    public Collider? Sweep(Vector3 from, Vector3 to, float radius, LayerMask layers, out Vector3 place, IReadOnlyList<Collider>? ignored = null)
    {
        Vector2 start = Collider.OnGround(from), way = Collider.OnGround(to - from);
        Collider? first = null;
        var nearest = 2f;
        foreach (var collider in _colliders)
        {
            if (!layers.Contains(collider.Node.Layer) || ignored?.Contains(collider) == true) continue;
            if (collider.Meet(start, way, radius) is { } share && share < nearest) (first, nearest) = (collider, share);
        }
        place = Vector3.Lerp(from, to, MathF.Min(nearest, 1));
        return first;
    }

    /// <summary>Whether somebody of this size can go there straight ahead. Others who move are no obstacle: they will be elsewhere.</summary>
    internal bool IsFree(Vector2 from, Vector2 to, float radius)
    {
        foreach (var collider in _colliders)
            if (!collider.Trigger && collider.Get<Body>() is null && collider.Meet(from, to - from, radius) is not null) return false;
        return true;
    }

    // ---- movement

    /// <summary>The nearest place where a body touches nothing solid, as well as that can be had.</summary>
    internal Vector2 PushOut(Body body, CircleCollider own, Vector2 place)
    {
        // Twice: out of one wall may lead into the next.
        for (var round = 0; round < 2; round++)
        {
            foreach (var other in _colliders)
            {
                if (other.Trigger || other.Node == own.Node) continue;
                var free = other.Distance(place, out var away) - own.Radius;
                if (free >= 0) continue;
                if (other.Get<Body>() is not { } moved) place -= away * free;
                else if (moved.Light && !body.Light) moved.Node.Position += new Vector3(away.X, 0, away.Y) * free;
                else if (body.Velocity != Vector3.Zero) place -= away * free;
            }
        }
        return place;
    }

    void Step()
    {
        // By index: components that wake during a step may bring more.
        for (var i = 0; i < _bodies.Count; i++) _bodies[i].Move(this, Time.Delta);
        FindEntered();
        foreach (var (trigger, other) in _entered)
            if (trigger && other && trigger.Running && other.Running) GameLoop.Guard((trigger, other), static pair => pair.trigger.Node.Send<ITriggerEnter, Collider>(pair.other, static (handler, other) => handler.OnTriggerEnter(other)));
        _entered.Clear();
    }

    void FindEntered()
    {
        foreach (var trigger in _colliders)
        {
            if (!trigger.Trigger) continue;
            foreach (var collider in _colliders)
            {
                if (collider is not CircleCollider other || other.Node == trigger.Node) continue;
                // Things that never move have been inside from the beginning, or never will be.
                if (trigger.Get<Body>() is null && other.Get<Body>() is null) continue;
                var way = other.Way - trigger.Way;
                if (trigger.Meet(Collider.OnGround(other.Node.Position) - way, way, other.Radius) is null) _inside.Remove((trigger, other));
                else if (_inside.Add((trigger, other))) _entered.Add((trigger, other));
            }
        }
    }
}
