/*
 * Lays a grid over each of the six faces and pulls its points onto the rounded skin, so that
 * neighbouring faces meet in the middle of their shared edge.
 */
using System.Numerics;

namespace Skarn.Platform;

/// <summary>A box with rounded edges.</summary>
sealed record Box(Vector3 Size, float Round) : Solid
{
    public override void Build(Surface surface)
    {
        var half = Size / 2;
        // Kept just under half the shortest side, so that the inner box below does not turn inside
        // out.
        var round = MathF.Min(Round, MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.999f);
        var steps = Math.Clamp(surface.Segments(round, 2) / 2, 1, 5);
        for (var axis = 0; axis < 3; axis++)
        {
            int first = (axis + 1) % 3, second = (axis + 2) % 3;
            float[] columns = Cuts(half[first], round, steps), rows = Cuts(half[second], round, steps);
            foreach (var side in (ReadOnlySpan<int>)[1, -1])
            {
                var face = half[axis] * side;
                surface.Grid(columns.Length - 1, rows.Length - 1, (column, row) =>
                {
                    Vector3 point = default;
                    point[axis] = face;
                    point[first] = columns[column];
                    point[second] = rows[row];
                    // The nearest point of a box smaller by the rounding; the skin lies one
                    // rounding away from it.
                    var core = Vector3.Clamp(point, new Vector3(round) - half, half - new Vector3(round));
                    var normal = Vector3.Normalize(point - core);
                    return (core + normal * round, normal);
                });
            }
        }
    }

    /// <summary>Dense over the rounded edges, with one piece between them.</summary>
    static float[] Cuts(float half, float round, int steps)
    {
        // Tangents make the steps even in angle, up to 45° at the edge: half 10, round 2 and 2
        // steps give -10, -8.83 and -8, then the same mirrored.
        var low = Enumerable.Range(0, steps + 1).Select(i => round - half - round * MathF.Tan((1 - i / (float)steps) * MathF.PI / 4)).ToArray();
        return [.. low, .. low.Reverse().Select(cut => -cut)];
    }

    public override float Distance(Vector3 point)
    {
        var over = Vector3.Abs(point) - Size / 2 + new Vector3(Round);
        return Vector3.Max(over, Vector3.Zero).Length() + MathF.Min(0, MathF.Max(over.X, MathF.Max(over.Y, over.Z))) - Round;
    }
}
