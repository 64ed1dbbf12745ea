using System.Numerics;

namespace Skarn.Client;

/// <summary>The places on a model to which things are attached. Without authored ones it finds each <see cref="Point"/> below.</summary>
public sealed class PointList : Component
{
    public Point[] m_pointList = [];

    readonly Dictionary<PointType, Point> m_pointDict = [];

    protected override void OnCreated()
    {
        if (m_pointList.Length == 0) m_pointList = [.. Node.GetAllBelow<Point>(includeInactive: true)];
        foreach (var point in m_pointList)
            if (point) m_pointDict[point.type] = point;
    }

    // A model that lacks a place offers its own.

    public Vector3 GetPoint(PointType type, Vector3 offset) => GetPointTransform(type).ToWorld(offset);

    public Node GetPointTransform(PointType type) => FindPointTransform(type) ?? Node;

    public Node? FindPointTransform(PointType type) => m_pointDict.GetValueOrDefault(type)?.Node;

    /// <summary>Seen from the model, in the world's directions.</summary>
    public Vector3 GetPointLocalPosition(PointType type) => FindPointTransform(type) is { } point ? point.Position - Node.Position : Vector3.Zero;
}
