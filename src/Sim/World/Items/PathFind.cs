namespace Skarn.Sim;

public static class PathFind
{
    public static bool IsJoined(Point3 start, Point3 end) => Module<PathFindingManager>().IsJoined(start, end);

    public static List<Point3> FindPath(Point3 start, Point3 end) => Module<PathFindingManager>().FindPath(start, end);
}
