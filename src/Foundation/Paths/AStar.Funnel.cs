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
            var rightToRight = Angle(right, newRight);
            var leftToRight = Angle(left, newRight);
            var rightToLeft = Angle(right, newLeft);
            var leftToLeft = Angle(left, newLeft);
            if (rightToRight < Fix64.Zero && rightToLeft < Fix64.Zero) return right;
            if (leftToRight > Fix64.Zero && leftToLeft > Fix64.Zero) return left;
            if (rightToRight > Fix64.Zero && leftToRight < Fix64.Zero) right = newRight;
            if (rightToLeft > Fix64.Zero && leftToLeft < Fix64.Zero) left = newLeft;
        }
        if (!inView) return null;

        var end = new Side(NavVec3.NormalAZ(apex, endPos), endPos, borders);
        var rightToEnd = Angle(right, end);
        if (rightToEnd * Angle(left, end) <= Fix64.Zero) return null;
        return rightToEnd > Fix64.Zero ? left : right;
    }

    static (Side, Side) InOrder(Side a, Side b) => Angle(a, b) < Fix64.Zero ? (b, a) : (a, b);

    static Fix64 Angle(Side from, Side to) => NavVec3.Angle(from.Direction, to.Direction);
}
