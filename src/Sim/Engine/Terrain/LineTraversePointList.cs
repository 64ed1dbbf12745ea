namespace Skarn.Sim;

/// <summary>The cells along a line, by their centres.</summary>
sealed class LineTraversePointList
{
    /// <summary>A main cell is crossed by the line itself, the others only by its width.</summary>
    public readonly record struct PointItem(bool main, Point point);

    public const int Capacity = 1024;

    public readonly PointItem[] items = new PointItem[Capacity];
    public int count;

    public void Reset() => count = 0;

    /// <summary>Adds a cell that is not among the last three.</summary>
    public void Add(Point pt, bool main)
    {
        for (var i = Math.Max(count - 3, 0); i < count; i++)
        {
            if (items[i].point == pt) return;
        }
        items[count++] = new(main, pt);
    }
}
