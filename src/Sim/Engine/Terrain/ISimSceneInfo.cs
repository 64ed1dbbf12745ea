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
}
