namespace Skarn.Foundation;

public sealed partial class AStar
{
    const int MaxCorners = 100;

    /// <summary>One side of the view from a corner through the borders ahead.</summary>
    readonly record struct Side(NavVec3 Direction, NavVec3 Point, int Border);

    /// <summary>Writes start, corners and end, and answers their number.</summary>
    int calcWayPoints(NavMeshInfo mesh, NavVec3 startPos, NavVec3 endPos, int polygons, Fix64 radius)
    {
        var borders = polygons - 1;
        NarrowBorders(mesh, borders, radius);

        var result = mFindPathResult;
        result[0] = startPos;
        var count = 1;
        var apex = startPos;
        var next = 0;
        for (var corners = 0; corners < MaxCorners && count < result.Length - 1; corners++)
        {
            if (FindCorner(apex, next, borders, endPos) is not { } corner) break;
            result[count++] = apex = corner.Point;
            next = corner.Border;
        }
        result[count] = endPos;
        return count + 1;
    }

    /// <summary>Pulls both ends of each border toward each other, so that the path keeps away from the corners.</summary>
    void NarrowBorders(NavMeshInfo mesh, int borders, Fix64 radius)
    {
        for (var i = 0; i < borders; i++)
        {
            int from = mAStarNodes[i], to = mAStarNodes[i + 1];
            // A link may exist in one direction only.
            if (!mesh.nodes[from].getLinkBorder(to, out var pt1, out var pt2)) mesh.nodes[to].getLinkBorder(from, out pt1, out pt2);
            mAStartBorders[i, 0] = NavVec3.Border(mesh.vertexes[pt1], mesh.vertexes[pt2], radius);
            mAStartBorders[i, 1] = NavVec3.Border(mesh.vertexes[pt2], mesh.vertexes[pt1], radius);
        }
    }

    /// <summary>
    /// Looks from the apex through the borders, narrowing the view with each, and answers the side around which
    /// the path must bend; null when the end is in sight.
    /// </summary>
    Side? FindCorner(NavVec3 apex, int first, int borders, NavVec3 endPos)
    {
        var inView = false;
        Side left = default, right = default;
        for (var border = first; border < borders; border++)
        {
            NavVec3 point0 = mAStartBorders[border, 0], point1 = mAStartBorders[border, 1];
            if (NavVec3.DistAZSquare(apex, point0) < Tolerance || NavVec3.DistAZSquare(apex, point1) < Tolerance) continue;

            var (newRight, newLeft) = InOrder(
                new(NavVec3.NormalAZ(apex, point0), point0, border),
                new(NavVec3.NormalAZ(apex, point1), point1, border));
            if (!inView)
            {
                (right, left) = (newRight, newLeft);
                inView = true;
                continue;
            }

            (right, left) = InOrder(right, left);
            int rightToRight = Turn(right, newRight), rightToLeft = Turn(right, newLeft);
            if (rightToRight < 0 && rightToLeft < 0) return right;
            int leftToRight = Turn(left, newRight), leftToLeft = Turn(left, newLeft);
            if (leftToRight > 0 && leftToLeft > 0) return left;
            if (rightToRight > 0 && leftToRight < 0) right = newRight;
            if (rightToLeft > 0 && leftToLeft < 0) left = newLeft;
        }
        if (!inView) return null;

        var toEnd = NavVec3.NormalAZ(apex, endPos);
        var rightToEnd = NavVec3.Angle(right.Direction, toEnd);
        if (rightToEnd * NavVec3.Angle(left.Direction, toEnd) <= Fix64.Zero) return null;
        return rightToEnd > Fix64.Zero ? left : right;
    }

    static (Side Right, Side Left) InOrder(Side a, Side b) => Turn(a, b) < 0 ? (b, a) : (a, b);

    /// <summary>The sign of the angle between two directions. Straight back counts as a turn to the left.</summary>
    // PERF: PathBenchmarks. The angle itself costs two divisions.
    static int Turn(Side from, Side to)
    {
        NavVec3 a = from.Direction, b = to.Direction;
        var side = Fix64.Sign(a.x * b.z - b.x * a.z);
        return side == 0 && a.x * b.x + a.z * b.z < Fix64.Zero ? 1 : side;
    }
}
