using System.Numerics;

namespace Skarn.Platform;

/// <summary>Lines through authored points.</summary>
static class Outline
{
    /// <summary>A round curve (Catmull-Rom) through all points, some steps from one to the next.</summary>
    public static Vector3[] Smooth(IReadOnlyList<Vector3> points, bool closed, int steps)
    {
        var count = points.Count;
        Vector3 At(int index) => closed ? points[(index + count) % count] : points[Math.Clamp(index, 0, count - 1)];

        List<Vector3> curve = [];
        for (var i = 0; i < (closed ? count : count - 1); i++)
        {
            Vector3 a = At(i - 1), b = At(i), c = At(i + 1), d = At(i + 2);
            for (var step = 0; step < steps; step++)
            {
                var t = step / (float)steps;
                curve.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
            }
        }
        if (!closed) curve.Add(points[^1]);
        return [.. curve];
    }

    public static Vector3 Direction(IReadOnlyList<Vector3> line, int index) =>
        Vector3.Normalize(line[Math.Min(index + 1, line.Count - 1)] - line[Math.Max(index - 1, 0)]);

    /// <summary>Fills an outline in the xy plane that turns left, ear by ear.</summary>
    public static IEnumerable<(int A, int B, int C)> Triangles(IReadOnlyList<Vector3> outline)
    {
        float Turn(int a, int b, int c)
        {
            Vector3 ab = outline[b] - outline[a], ac = outline[c] - outline[a];
            return ab.X * ac.Y - ab.Y * ac.X;
        }

        var left = Enumerable.Range(0, outline.Count).ToList();
        while (left.Count > 3)
        {
            var ear = -1;
            for (var i = 0; i < left.Count && ear < 0; i++)
            {
                int a = left[(i + left.Count - 1) % left.Count], b = left[i], c = left[(i + 1) % left.Count];
                if (Turn(a, b, c) <= 0) continue;
                if (left.Any(p => p != a && p != b && p != c && Turn(a, b, p) > 0 && Turn(b, c, p) > 0 && Turn(c, a, p) > 0)) continue;
                yield return (a, b, c);
                ear = i;
            }
            // An outline that crosses itself has no ears left: what is found so far must do.
            if (ear < 0) yield break;
            left.RemoveAt(ear);
        }
        yield return (left[0], left[1], left[2]);
    }
}
