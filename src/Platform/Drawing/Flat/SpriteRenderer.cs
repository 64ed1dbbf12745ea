using System.Numerics;

namespace Skarn.Platform;

public enum SpriteFacing
{
    /// <summary>In the xy plane of its node.</summary>
    Node,
    Camera,
    /// <summary>On the ground, its top to where the node looks.</summary>
    Ground,
}

/// <summary>A sprite in the world: a canvas unit is a world unit.</summary>
public sealed class SpriteRenderer : FlatRenderer
{
    public Sprite? Sprite { get; set; }
    public Color Color { get; set; } = Color.White;
    public SpriteFacing Facing { get; set; }
    public bool FlipX { get; set; }

    Vector2 Size => (Sprite?.Size ?? new(100)) * new Vector2(Node.Scale.X, Node.Scale.Y);

    public override (Vector3 Center, float Radius) Bounds => (Node.Position, Size.Length() / 2);

    protected internal override void Build(FlatBatch batch)
    {
        batch.Use(Sprite, ShownMaterial);
        var half = Size / 2 * (FlipX ? new Vector2(-1, 1) : Vector2.One);
        var rotation = Node.Rotation;
        var (right, up) = Facing switch
        {
            SpriteFacing.Camera => (batch.Right, batch.Up),
            SpriteFacing.Ground => (Vector3.Transform(Vector3.UnitX, rotation), Vector3.Transform(Vector3.UnitZ, rotation)),
            _ => (Vector3.Transform(Vector3.UnitX, rotation), Vector3.Transform(Vector3.UnitY, rotation)),
        };
        batch.Plane(Node.Position, right * half.X, up * half.Y, Color);
    }
}
