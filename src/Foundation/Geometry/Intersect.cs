namespace Skarn.Foundation;

/// <summary>
/// Tests between points, spheres, boxes and upright cylinders and capsules; shapes that touch intersect.
/// All but <see cref="RayAndSphere"/> count in whole units with 32-bit squares: distances stay below 46341.
/// </summary>
public static class Intersect
{
    public static bool PointAndPoint(Point3 pt1, Point3 pt2) => pt1.x == pt2.x && pt1.y == pt2.y && pt1.z == pt2.z;

    public static bool PointAndSphere(Point3 pt, Point3 center, int r) => r * r >= DistanceSquare(pt, center);

    public static bool PointAndCylinder(Point3 pt, Point3 center, int r, int half_height) =>
        CylinderAndCylinder(pt, 0, 0, center, r, half_height);

    public static bool PointAndCapsule(Point3 pt, Point3 center, int r, int half_height) =>
        CapsuleAndCapsule(pt, 0, 0, center, r, half_height);

    public static bool SphereAndSphere(Point3 center1, int r1, Point3 center2, int r2) =>
        r1 != 0 && r2 != 0 && (r1 + r2) * (r1 + r2) >= DistanceSquare(center1, center2);

    public static bool SphereAndCylinder(Point3 center1, int r1, Point3 center2, int r2, int half_height2) =>
        r1 != 0 && r2 != 0 && CylinderAndCapsule(center2, r2, half_height2, center1, r1, 0);

    public static bool SphereAndCapsule(Point3 center1, int r1, Point3 center2, int r2, int half_height2) =>
        r1 != 0 && r2 != 0 && CapsuleAndCapsule(center1, r1, 0, center2, r2, half_height2);

    public static bool CylinderAndCylinder(Point3 center1, int r1, int half_height1, Point3 center2, int r2, int half_height2)
    {
        int y1 = center1.y, y2 = center2.y;
        if (y1 + half_height1 < y2 - half_height2 || y2 + half_height2 < y1 - half_height1) return false;
        return (r1 + r2) * (r1 + r2) >= GroundSquare(center1, center2);
    }

    /// <summary>Above or below the cylinder the capsule's end must reach the cylinder's axis, not its rim.</summary>
    public static bool CylinderAndCapsule(Point3 center1, int r1, int half_height1, Point3 center2, int r2, int half_height2)
    {
        int bottom1 = center1.y - half_height1, top1 = center1.y + half_height1;
        int bottom2 = center2.y - half_height2, top2 = center2.y + half_height2;
        if (top1 < bottom2 - r2 || top2 + r2 < bottom1) return false;

        var ground = GroundSquare(center1, center2);
        if ((r1 + r2) * (r1 + r2) < ground) return false;

        var gap = Gap(bottom1, top1, bottom2, top2);
        return gap == 0 || r2 * r2 >= ground + gap * gap;
    }

    public static bool CapsuleAndCapsule(Point3 center1, int r1, int half_height1, Point3 center2, int r2, int half_height2)
    {
        int bottom1 = center1.y - half_height1, top1 = center1.y + half_height1;
        int bottom2 = center2.y - half_height2, top2 = center2.y + half_height2;
        if (top1 + r1 < bottom2 - r2 || top2 + r2 < bottom1 - r1) return false;

        // The ground alone first: far away, the sum of both squares would not fit.
        int reach = (r1 + r2) * (r1 + r2), ground = GroundSquare(center1, center2);
        if (reach < ground) return false;

        var gap = Gap(bottom1, top1, bottom2, top2);
        return reach >= ground + gap * gap;
    }

    public static bool AABBAndAABB(Point3 center0, Point3 extend0, Point3 center1, Point3 extend1) =>
        Overlap(center0.x, extend0.x, center1.x, extend1.x)
        && Overlap(center0.y, extend0.y, center1.y, extend1.y)
        && Overlap(center0.z, extend0.z, center1.z, extend1.z);

    /// <summary>The ray starts at <paramref name="from"/> and points away from <paramref name="to"/>.</summary>
    public static bool RayAndAABB(Point3 from, Point3 to, Point3 box_center, Point3 box_extents)
    {
        var direction = from - to;
        int dx = direction.x, dy = direction.y, dz = direction.z;
        int ox = from.x - box_center.x, oy = from.y - box_center.y, oz = from.z - box_center.z;
        int ex = box_extents.x, ey = box_extents.y, ez = box_extents.z;

        if (LeavesSlab(ex, ox, dx) || LeavesSlab(ey, oy, dy) || LeavesSlab(ez, oz, dz)) return false;
        return ey * Abs(dz) + ez * Abs(dy) >= Abs(dy * oz - oy * dz)
            && ex * Abs(dz) + ez * Abs(dx) >= Abs(dz * ox - oz * dx)
            && ex * Abs(dy) + ey * Abs(dx) >= Abs(oy * dx - dy * ox);
    }

    /// <summary>Tests the whole line through both points, not only the part between them.</summary>
    public static bool RayAndSphere(Point3 from, Point3 to, Point3 center, int sphere_r)
    {
        // A hundredth of every length keeps the squares in range.
        var start = from / 100;
        var radius = (Fix64)sphere_r / (Fix64)100;
        var direction = start - to / 100;
        var cross = Point3.CrossSquare(start - center / 100, direction);
        return direction.Fix64LengthSquare() * radius * radius >= cross.Fix64LengthSquare();
    }

    static int DistanceSquare(Point3 a, Point3 b)
    {
        var dy = b.y - a.y;
        return GroundSquare(a, b) + dy * dy;
    }

    static int GroundSquare(Point3 a, Point3 b)
    {
        int dx = b.x - a.x, dz = b.z - a.z;
        return dx * dx + dz * dz;
    }

    /// <summary>The height between two upright axes, 0 where they overlap.</summary>
    static int Gap(int bottom1, int top1, int bottom2, int top2) =>
        top1 < bottom2 ? bottom2 - top1 : top2 < bottom1 ? bottom1 - top2 : 0;

    static bool Overlap(int center0, int extend0, int center1, int extend1) =>
        center1 + extend1 >= center0 - extend0 && center0 + extend0 >= center1 - extend1;

    static bool LeavesSlab(int extent, int offset, int direction) => extent < Abs(offset) && offset * direction >= 0;

    // Math.Abs throws for the smallest number.
    static int Abs(int value) => value < 0 ? -value : value;
}
