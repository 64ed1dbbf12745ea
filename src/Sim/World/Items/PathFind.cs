namespace Skarn.Sim;

public static class PathFind
{
    public static bool HasPath(Point3 start, Point3 end) => Module<PathFindingManager>().HasPath(start, end);

    public static List<Point3> FindPath(Point3 start, Point3 end) => Module<PathFindingManager>().FindPath(start, end);
}
