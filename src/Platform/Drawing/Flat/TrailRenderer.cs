using System.Numerics;

namespace Skarn.Platform;

/// <summary>A ribbon along the way that its node has come in the last moments.</summary>
public sealed class TrailRenderer : FlatRenderer
{
    readonly List<(Vector3 Point, float Age)> _way = [];
    Vector3[] _path = [];

    /// <summary>Seconds until a point of the way is gone.</summary>
    public float Lifetime { get; set; } = 0.4f;
    /// <summary>The node moves this far before a new point is set.</summary>
    public float Step { get; set; } = 10;
    public float StartWidth { get; set; } = 30;
    public float EndWidth { get; set; }
    /// <summary>From the node back to the end.</summary>
    public Gradient Color { get; set; } = Gradient.White;
    public Sprite? Sprite { get; set; }
    public bool OnGround { get; set; }

    public void Clear() => _way.Clear();

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    protected internal override void OnAfterFrame()
    {
        var here = Node.Position;
        for (var i = 0; i < _way.Count; i++) _way[i] = _way[i] with { Age = _way[i].Age + Time.Delta };
        _way.RemoveAll(_gone ??= point => point.Age > Lifetime);
        if (_way.Count == 0 || Vector3.DistanceSquared(_way[^1].Point, here) > Step * Step) _way.Add((here, 0));
    }

    Predicate<(Vector3 Point, float Age)>? _gone;

    public override (Vector3 Center, float Radius) Bounds
    {
        get
        {
            Vector3 low = Node.Position, high = low;
            foreach (var (point, _) in _way) (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
            return ((low + high) / 2, (high - low).Length() / 2 + MathF.Max(StartWidth, EndWidth));
        }
    }

    protected internal override void Build(FlatBatch batch)
    {
        if (_way.Count == 0) return;
        if (_path.Length < _way.Count + 1) _path = new Vector3[_way.Capacity + 1];
        _path[0] = Node.Position;
        for (var i = 0; i < _way.Count; i++) _path[i + 1] = _way[^(i + 1)].Point;
        batch.Use(Sprite, ShownMaterial);
        batch.Strip(_path.AsSpan(0, _way.Count + 1), StartWidth, EndWidth, Color, OnGround);
    }
}
