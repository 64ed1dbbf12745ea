using System.Numerics;

namespace Skarn.Client;

/// <summary>Marks a place on a model to which things are attached.</summary>
public sealed class Point : Component
{
    public PointType type = PointType.Pos;

    public Vector3 position => Node.Position;

    /// <summary>The offset is the marker's own: it turns and grows with it.</summary>
    public Vector3 GetPosition(Vector3 offset) => Node.ToWorld(offset);
}
