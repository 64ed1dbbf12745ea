using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// A place to look from. The <see cref="CameraBrain"/> puts its camera where the virtual camera stands that was switched on last.
/// </summary>
public sealed class VirtualCamera : Component
{
    /// <summary>It keeps its offset from this node, in the world's directions; none leaves it where it is.</summary>
    public Node? Follow { get; set; }
    public Vector3 Offset { get; set; } = new(0, 1700, -1000);
    /// <summary>None leaves its own turn.</summary>
    public Node? LookAt { get; set; }
    public float HalfHeight { get; set; } = 900;

    /// <summary>Turns towards a point, the world's up above.</summary>
    public void TurnTo(Vector3 point)
    {
        var way = point - Node.Position;
        if (way.LengthSquared() < 1e-6f) return;
        var angles = new Vector3(MathF.Atan2(-way.Y, new Vector2(way.X, way.Z).Length()), MathF.Atan2(way.X, way.Z), 0);
        Node.Rotation = Angles.ToRotation(angles * (180 / MathF.PI));
    }

    internal void Place()
    {
        if (Follow) Node.Position = Follow.Position + Offset;
        if (LookAt) TurnTo(LookAt.Position);
    }

    protected internal override void OnEnabled() => SceneView.Current.VirtualCameras.Add(this);
    protected internal override void OnDisabled() => SceneView.Current.VirtualCameras.Remove(this);
}
