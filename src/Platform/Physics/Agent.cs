using System.Numerics;
using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>Walks its node to a place, around whatever is solid and does not move by itself. It steers the <see cref="Body"/> beside it.</summary>
public sealed class Agent : Component
{
    /// <summary>Seconds before it thinks again about a way to somebody who moves.</summary>
    const double Patience = 0.25;

    /// <summary>How far its destination may move before the way no longer leads there.</summary>
    const float Tolerance = 30;

    Body _body = null!;
    float _radius = 1;
    Vector3? _destination;
    List<Vector2> _path = [];
    double _nextPath;

    /// <summary>Units each second.</summary>
    public float Speed { get; set; } = 200;
    /// <summary>Degrees each second.</summary>
    public float TurnSpeed { get; set; } = 540;
    /// <summary>So near is near enough.</summary>
    public float StoppingDistance { get; set; }
    [JsonIgnore] public bool Stopped { get; set; }
    /// <summary>It has not looked for a way yet.</summary>
    public bool PathPending { get; private set; }

    [JsonIgnore]
    public Vector3 Velocity
    {
        get => _body.Velocity;
        set => _body.Velocity = value;
    }

    [JsonIgnore]
    public Vector3 Destination
    {
        get => _destination ?? Node.Position;
        set
        {
            if (_destination is null) PathPending = true;
            _destination = value;
        }
    }

    /// <summary>Along its way.</summary>
    public float RemainingDistance
    {
        get
        {
            var place = Collider.OnGround(Node.Position);
            if (_path.Count == 0) return Vector2.Distance(place, Collider.OnGround(Destination));
            var sum = 0f;
            foreach (var corner in _path)
            {
                sum += Vector2.Distance(place, corner);
                place = corner;
            }
            return sum;
        }
    }

    protected internal override void OnCreated()
    {
        _body = Node.GetOrAdd<Body>();
        if (Get<CircleCollider>() is { } circle) _radius = circle.Radius;
    }

    protected internal override void OnFixedStep()
    {
        if (Stopped || _destination is not { } destination) return;
        FindPath(Collider.OnGround(destination));
        if (RemainingDistance <= StoppingDistance || _path.Count == 0)
        {
            Velocity = Vector3.Zero;
            return;
        }
        var way = _path[0] - Collider.OnGround(Node.Position);
        // Not further than the corner: it would swing about it.
        var speed = MathF.Min(Speed, way.Length() / Time.Delta);
        way = way.Length() > 1e-3f ? Vector2.Normalize(way) : default;
        Velocity = new Vector3(way.X, 0, way.Y) * speed;
        Turn(way);
    }

    void FindPath(Vector2 destination)
    {
        var place = Collider.OnGround(Node.Position);
        while (_path.Count > 1 && Vector2.Distance(place, _path[0]) < 5) _path.RemoveAt(0);
        if (!PathPending && (Vector2.Distance(_path[^1], destination) < Tolerance || Time.Now < _nextPath)) return;
        PathPending = false;
        _nextPath = Time.Now + Patience;
        _path = PathFinder.Find(Ground.Current, place, destination, _radius);
    }

    void Turn(Vector2 way)
    {
        if (way == default) return;
        var missing = MathF.IEEERemainder(MathF.Atan2(way.X, way.Y) * 180 / MathF.PI - Node.Yaw, 360);
        Node.Yaw += Math.Clamp(missing, -TurnSpeed * Time.Delta, TurnSpeed * Time.Delta);
    }
}
