namespace Skarn.Sim;

/// <summary>Which objects lie in an area.</summary>
sealed partial class SimEngine
{
    public override List<ObjectID>? GetRangeObject(ObjectID objId, int radius, int typeValue)
    {
        if (GetVisible(objId) is not { } visObj) return null;
        var position = visObj.collide.position;
        return TakeIds(FindObjects(position.x, position.z, radius, typeValue, visObj));
    }

    public override List<ObjectID> GetRangeObjectByPoint(int x, int z, int radius, int typeValue) => TakeIds(FindObjects(x, z, radius, typeValue));

    List<ObjectID> TakeIds(List<ISimVisible> found)
    {
        var ids = new List<ObjectID>(found.Count);
        foreach (var visObj in found) ids.Add(visObj.objId);
        Release(found);
        return ids;
    }

    /// <summary>A sector holds the objects whose centre lies in it, even if others reach into it.</summary>
    public override List<ObjectID>? GetSectorObject(ObjectID objId, int angle, int maxdist, int damageAngle, int typeValue)
    {
        if (GetVisible(objId) is not { } visObj) return null;
        var position = visObj.collide.position;
        var found = FindObjects(position.x, position.z, maxdist, typeValue, visObj);
        var ids = new List<ObjectID>();
        foreach (var other in found)
        {
            var difference = Math.Abs(Point3.GetAngle(other.collide.position - position) - angle);
            if (difference > 180) difference = Math.Abs(360 - difference);
            if (difference <= damageAngle) ids.Add(other.objId);
        }
        Release(found);
        return ids;
    }

    /// <summary>The objects, perhaps the asker too, whose box meets a box ahead. Only those within half its length of its middle are looked at.</summary>
    public override List<ObjectID>? GetRectangleObject(ObjectID objId, int angle, int dheight, int mindist, int maxdist, int width, int typeValue)
    {
        if (GetVisible(objId) is not { } visObj) return null;
        var position = visObj.collide.position;
        if (mindist == 0) mindist = -Math.Max(visObj.collide.radius, 0);

        // The box as seen from the object: z ahead, x across.
        var half = (maxdist - mindist) / 2;
        var center = new Point3(0, dheight / 2, mindist + half);
        var extends = new Point3(width / 2, dheight / 2, half);
        var radian = Angle.convertToRadian(-angle);
        Fix64 cos = Fix64.Cos(radian), sin = Fix64.Sin(radian);

        var distance = (mindist + maxdist) / 2;
        var middle = Point3.Translate(position, angle, distance);
        var found = FindObjects(middle.x, middle.z, distance, typeValue);
        var ids = new List<ObjectID>();
        foreach (var other in found)
        {
            var offset = other.collide.position - position;
            Fix64 dx = (Fix64)offset.x, dz = (Fix64)offset.z;
            var probe = other.collide.Clone();
            probe.position = new((int)(dx * cos + dz * sin), 0, (int)(-dx * sin + dz * cos)) { my = offset.my };
            if (Intersect.AABBAndAABB(center, extends, probe.center, probe.extends)) ids.Add(other.objId);
            SimCollideFactory.release(probe);
        }
        Release(found);
        return ids;
    }
}
