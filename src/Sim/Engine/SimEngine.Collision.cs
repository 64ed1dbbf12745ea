namespace Skarn.Sim;

/// <summary>Where a moving object has to stop: at other objects and at obstacle circles.</summary>
sealed partial class SimEngine
{
    const int LeastSearchRadius = 200;

    readonly List<Func<ObjectID, ObjectID, bool>> collideCheckFunctions = [];
    readonly OrderedTable<string, Circle> circles = new();

    public override void RegCollideCheck(Func<ObjectID, ObjectID, bool> func)
    {
        if (!collideCheckFunctions.Contains(func)) collideCheckFunctions.Add(func);
    }

    public override bool CheckCollide(ObjectID objId, Point3 target, out Point3 arrive, out ObjectID collide)
    {
        arrive = target;
        collide = ObjectID.Null;
        if (GetVisible(objId) is not { } simObj) return false;
        var free = CheckCollide(simObj, target, false, out arrive, out var blocker);
        if (blocker != null) collide = blocker.objId;
        return free;
    }

    /// <summary>One step of a way: whether it is free; if not, where it ends and which object is in it. Only walkers pass through players.</summary>
    bool CheckCollide(ISimVisible simObj, Point3 target, bool isMove, out Point3 arrive, out ISimVisible? collide)
    {
        var from = simObj.collide.position;
        collide = FindBlocker(simObj, target, isMove, out var blockerPosition);
        arrive = collide == null ? target : PlaceBefore(collide, blockerPosition, simObj, from, target);

        if (simObj.collideCircle && FindCrossing(from.x, from.z, arrive.x, arrive.z, from, out var stop))
        {
            arrive = stop;
            collide = null;
            return false;
        }
        return collide == null;
    }

    /// <summary>Of the objects on the way that the rules let stop the mover, the one whose centre is nearest; of equally near ones the first found.</summary>
    ISimVisible? FindBlocker(ISimVisible simObj, Point3 target, bool isMove, out Point3 position)
    {
        ISimVisible? nearest = null;
        var nearestDistance = 0;
        position = default;
        var from = simObj.collide.position;
        var touched = FindTouched(simObj, target, isMove);
        foreach (var other in touched)
        {
            // The handlers may destroy and move objects.
            if (other.deleted || !TriggerCheckCollide(simObj, other.objId)) continue;
            var distance = Point3.Distance(from, other.collide.position);
            if (nearest != null && distance >= nearestDistance) continue;
            nearest = other;
            nearestDistance = distance;
            position = other.collide.position;
        }
        Release(touched);
        return nearest;
    }

    /// <summary>All objects that the mover's body meets on its way.</summary>
    List<ISimVisible> FindTouched(ISimVisible simObj, Point3 target, bool isMove)
    {
        var kinds = SimObjectType.npc | SimObjectType.item;
        if (!isMove) kinds |= SimObjectType.player;
        var from = simObj.collide.position;
        var distance = Point3.Distance(from, target);
        var middle = (from + target) / 2;
        var radius = Math.Max(simObj.collide.radius + distance / 2, LeastSearchRadius);
        var near = FindObjects(middle.x, middle.z, radius, (int)kinds, simObj);

        var probe = simObj.collide.Clone();
        var count = 0;
        for (var i = 0; i < near.Count; i++)
        {
            if (IsTouched(near[i].collide, probe, from, target, distance)) near[count++] = near[i];
        }
        near.RemoveRange(count, near.Count - count);
        SimCollideFactory.release(probe);
        return near;
    }

    /// <summary>Tries the mover's body along the way, one radius apart.</summary>
    static bool IsTouched(ISimCollide other, ISimCollide probe, Point3 from, Point3 target, int distance)
    {
        if (probe.radius <= 0) return other.RayIntersect(from, target);

        var step = Point3.Normalized(target - from, probe.radius);
        for (var i = 0; i < distance / probe.radius; i++)
        {
            probe.position = from + step * i;
            if (other.CollideCheck(probe)) return true;
        }
        if (distance % probe.radius == 0) return false;
        probe.position = target;
        return other.CollideCheck(probe);
    }

    /// <summary>Where the mover stands before its blocker; failing that, a little ahead of where it is, or there.</summary>
    Point3 PlaceBefore(ISimVisible blocker, Point3 position, ISimVisible simObj, Point3 from, Point3 target)
    {
        var radius = simObj.collide.radius;
        var distance = radius + blocker.collide.radius + 2;
        position.y = mSceneInfo.GetHeight(position.x, position.z);

        var place = Point3.Translate2D(position, from, distance);
        if (mSceneInfo.IsLocationValid(place.x, place.z, radius, out _)) return place;
        place = Point3.Translate2D(from, target, distance);
        return mSceneInfo.IsLocationValid(place.x, place.z, radius, out _) ? place : from;
    }

    public override bool AddObstacleCircle(string circleKey, ObjectID center, Fix64 radius) => AddObstacleCircle(circleKey, GetPosition(center), radius);

    public override bool AddObstacleCircle(string circleKey, Point3 center, Fix64 radius)
    {
        circles.Add(circleKey, new(center, radius));
        return true;
    }

    public override bool RemoveObstacleCircle(string circleKey)
    {
        circles.Remove(circleKey);
        return true;
    }

    public override bool TraceDynamicObstacle(int sx, int sz, int tx, int tz, bool needGetArrivePos, out Point3 arrivePos)
    {
        arrivePos = new(tx, mSceneInfo.GetHeight(tx, tz), tz);
        if (!FindCrossing(sx, sz, tx, tz, new(sx, 0, sz), out var stop)) return true;
        if (needGetArrivePos) arrivePos = stop;
        return false;
    }

    /// <summary>Finds the first obstacle circle that a way crosses. The stop lies 20 units from the crossing, on the mover's side.</summary>
    bool FindCrossing(int startX, int startZ, int endX, int endZ, Point3 mover, out Point3 stop)
    {
        stop = default;
        Circle? nearest = null;
        var nearestDistance = Fix64.MaxValue;
        Intersect2D.pointf start = new(startX, startZ), end = new(endX, endZ);
        foreach (var (_, circle) in circles)
        {
            Intersect2D.LineInterCircle(start, end, new(circle.center.x, circle.center.z), circle.radius, out var first, out var second);
            foreach (var crossing in (ReadOnlySpan<Intersect2D.pointf>)[first, second])
            {
                var distance = start.Distance(crossing);
                if (crossing == Intersect2D.pointf.Default || distance >= nearestDistance) continue;
                nearestDistance = distance;
                nearest = circle;
                stop = new((int)crossing.x, 0, (int)crossing.z);
            }
        }
        if (nearest is not { } wall) return false;

        stop += Point3.Normalized(wall.InCircle(mover) ? wall.center - stop : stop - wall.center, 20);
        stop.y = mSceneInfo.GetHeight(stop.x, stop.z);
        return true;
    }
}
