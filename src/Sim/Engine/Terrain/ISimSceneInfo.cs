namespace Skarn.Sim;

/// <summary>The battle's terrain. Asked by the engine's thread and by the client's at the same time.</summary>
public interface ISimSceneInfo
{
    /// <summary>The ground of the scene: top and bottom are its least and greatest z.</summary>
    Rect sceneRange { get; }

    /// <summary>Edge of the cells in which the engine keeps its objects.</summary>
    int sceneGridSize { get; }

    /// <summary>The highest step that a walker can climb.</summary>
    int stepHeight { get; }

    /// <summary>How far a walker of this radius gets; false when it cannot start or may not stand there.</summary>
    bool TraceMove(int collideRadius, Point3 src, Point3 target, out Point3 arrive);
    bool TraceFly(int collideRadius, Point3 src, Point3 target, out Point3 arrive);

    /// <summary>Whether the target is in sight at the height of <paramref name="from"/>.</summary>
    bool TraceLine(Point3 from, Point3 to, out Point3 arrive);
    int GetHeight(int x, int z);
    bool IsLocationValid(int x, int z, int radius, out int availableY);

    /// <summary>Whether no wall lies between two places, be the way ever so narrow. From where nobody can stand, none is open.</summary>
    bool IsOpen(Point3 from, Point3 to)
    {
        const int Narrow = 10;
        return IsLocationValid(from.x, from.z, 0, out _)
            && (Point3.Distance2D(from, to) == 0 || (TraceMove(Narrow, from, to, out var arrive) && Point3.Distance2D(arrive, to) == 0));
    }

    /// <summary>Out there the height stays: the terrain's word for "no ground" is too deep for any distance.</summary>
    Point3 OnGround(Point3 place) => GetHeight(place.x, place.z) is var height and not SimSceneInfo.ILLEGAM_HEIGHT ? place with { y = height } : place;
}
