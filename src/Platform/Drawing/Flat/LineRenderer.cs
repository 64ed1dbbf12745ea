using System.Numerics;

namespace Skarn.Platform;

/// <summary>A ribbon through some points.</summary>
public sealed class LineRenderer : FlatRenderer
{
    Vector3[] _path = [];

    public List<Vector3> Points { get; set; } = [];
    /// <summary>The points belong to the node and move with it.</summary>
    public bool Local { get; set; } = true;
    public float StartWidth { get; set; } = 10;
    public float EndWidth { get; set; } = 10;
    public Gradient Color { get; set; } = Gradient.White;
    public Sprite? Sprite { get; set; }
    public bool OnGround { get; set; }

    public override (Vector3 Center, float Radius) Bounds
    {
        get
        {
            if (Points.Count == 0) return (Node.Position, -1);
            Vector3 low = new(float.MaxValue), high = new(float.MinValue);
            foreach (var point in Points)
            {
                var place = Local ? Node.ToWorld(point) : point;
                (low, high) = (Vector3.Min(low, place), Vector3.Max(high, place));
            }
            return ((low + high) / 2, (high - low).Length() / 2 + MathF.Max(StartWidth, EndWidth));
        }
    }

    protected internal override void Build(FlatBatch batch)
    {
        if (Points.Count < 2) return;
        if (_path.Length < Points.Count) _path = new Vector3[Points.Capacity];
        for (var i = 0; i < Points.Count; i++) _path[i] = Local ? Node.ToWorld(Points[i]) : Points[i];
        batch.Use(Sprite, ShownMaterial);
        batch.Strip(_path.AsSpan(0, Points.Count), StartWidth, EndWidth, Color, OnGround);
    }
}
