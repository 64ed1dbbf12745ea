namespace Skarn.Sim;

/// <summary>Finds ways over the scene's nav mesh.</summary>
public sealed class PathFindingManager : ISimLogic
{
    /// <summary>The way points from start to end, the start first; empty when there is no way.</summary>
    public List<Point3> FindPath(Point3 start, Point3 end) => throw new NotImplementedException();
}
