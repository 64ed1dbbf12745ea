namespace Skarn.Sim;

/// <summary>The terrain of a scene: square cells, each with one height.</summary>
public sealed class SimSceneConfig
{
    public int BeginX;
    public int BeginZ;

    /// <summary>Cells along x.</summary>
    public int Rows;

    /// <summary>Cells along z.</summary>
    public int Cols;
    public int CellSize;

    /// <summary>Heights by [x index, z index].</summary>
    public int[,] GridHeights = new int[0, 0];
    public int StepHeight;
    public int MinHeight;
    public int MaxHeight;
}
