using System.Numerics;

namespace Skarn.Platform;

/// <summary>Short ways around walls. It looks over the ground in squares, as far as it must, then cuts the corners.</summary>
static class PathFinder
{
    const float Cell = 50;

    /// <summary>Squares that are looked at before it gives up and goes as near as it has come.</summary>
    const int MostCells = 4000;

    static readonly (int X, int Y)[] Steps = [(0, 1), (1, 0), (0, -1), (-1, 0), (1, 1), (1, -1), (-1, -1), (-1, 1)];

    /// <summary>The corners of the way, the last one at or near its end.</summary>
    public static List<Vector2> Find(Ground ground, Vector2 from, Vector2 to, float radius)
    {
        // Who already touches a wall may still leave it.
        radius *= 0.9f;
        if (ground.IsFree(from, to, radius)) return [to];

        var reached = new Dictionary<(int, int), (float Cost, (int, int) Before)> { [(0, 0)] = (0, (0, 0)) };
        var open = new PriorityQueue<(int X, int Y), float>();
        open.Enqueue((0, 0), 0);
        (int X, int Y) best = (0, 0);
        while (open.TryDequeue(out var cell, out _) && reached.Count < MostCells)
        {
            if (Rest(cell) < Rest(best)) best = cell;
            if (Rest(best) < Cell) break;
            foreach (var (x, y) in Steps)
            {
                var next = (X: cell.X + x, Y: cell.Y + y);
                var cost = reached[cell].Cost + MathF.Sqrt(x * x + y * y) * Cell;
                if (reached.TryGetValue(next, out var known) && known.Cost <= cost) continue;
                if (!ground.IsFree(Place(cell), Place(next), radius)) continue;
                reached[next] = (cost, cell);
                open.Enqueue(next, cost + Rest(next));
            }
        }

        List<Vector2> way = [];
        for (var cell = best; cell != (0, 0); cell = reached[cell].Before) way.Insert(0, Place(cell));
        if (way.Count == 0 || ground.IsFree(way[^1], to, radius)) way.Add(to);
        return Straighten(ground, from, way, radius);

        Vector2 Place((int X, int Y) cell) => from + new Vector2(cell.X, cell.Y) * Cell;
        float Rest((int, int) cell) => Vector2.Distance(Place(cell), to);
    }

    static List<Vector2> Straighten(Ground ground, Vector2 from, List<Vector2> way, float radius)
    {
        List<Vector2> corners = [];
        for (var i = 0; i < way.Count; i++)
        {
            if (i + 1 < way.Count && ground.IsFree(from, way[i + 1], radius)) continue;
            corners.Add(from = way[i]);
        }
        return corners;
    }
}
