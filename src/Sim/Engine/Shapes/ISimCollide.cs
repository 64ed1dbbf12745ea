namespace Skarn.Sim;

/// <summary>The body of an object, which also holds its place and heading. From a pool: one owner, who gives it back.</summary>
public abstract class ISimCollide
{
    /// <summary>The lowest point of the upright axis.</summary>
    public Point3 position;

    /// <summary>Degrees: 0 along +z, 90 along +x.</summary>
    public int angle;
    public int radius;

    public abstract SimCollideType type { get; }
    public virtual Point3 center => position;

    /// <summary>Half the edges of the upright box around the body.</summary>
    public virtual Point3 extends => Point3.Zero;

    /// <summary>Half the length of the upright axis.</summary>
    internal virtual int halfHeight => 0;

    public bool CollideCheck(ISimCollide collide) => type <= collide.type ? Meet(this, collide) : Meet(collide, this);

    static bool Meet(ISimCollide a, ISimCollide b) => (a.type, b.type) switch
    {
        (SimCollideType.point, SimCollideType.point) => Intersect.PointAndPoint(a.center, b.center),
        (SimCollideType.point, SimCollideType.sphere) => Intersect.PointAndSphere(a.center, b.center, b.radius),
        (SimCollideType.point, SimCollideType.cylinder) => Intersect.PointAndCylinder(a.center, b.center, b.radius, b.halfHeight),
        (SimCollideType.point, SimCollideType.capsule) => Intersect.PointAndCapsule(a.center, b.center, b.radius, b.halfHeight),
        (SimCollideType.sphere, SimCollideType.sphere) => Intersect.SphereAndSphere(a.center, a.radius, b.center, b.radius),
        (SimCollideType.sphere, SimCollideType.cylinder) => Intersect.SphereAndCylinder(a.center, a.radius, b.center, b.radius, b.halfHeight),
        (SimCollideType.sphere, SimCollideType.capsule) => Intersect.SphereAndCapsule(a.center, a.radius, b.center, b.radius, b.halfHeight),
        (SimCollideType.cylinder, SimCollideType.cylinder) => Intersect.CylinderAndCylinder(a.center, a.radius, a.halfHeight, b.center, b.radius, b.halfHeight),
        (SimCollideType.cylinder, SimCollideType.capsule) => Intersect.CylinderAndCapsule(a.center, a.radius, a.halfHeight, b.center, b.radius, b.halfHeight),
        (SimCollideType.capsule, SimCollideType.capsule) => Intersect.CapsuleAndCapsule(a.center, a.radius, a.halfHeight, b.center, b.radius, b.halfHeight),
        _ => false,
    };

    /// <summary>Whether the way from one place to the other meets the body's box.</summary>
    public virtual bool RayIntersect(Point3 from, Point3 to) => BoxLiesAhead(from, to) && BoxLiesAhead(to, from);

    // The library's ray points away from its second point.
    bool BoxLiesAhead(Point3 from, Point3 to) => Intersect.RayAndAABB(from, from + from - to, center, extends);

    /// <summary>The same shape from this thread's pool.</summary>
    public virtual ISimCollide Clone()
    {
        var copy = SimCollideFactory.get(type);
        copy.position = position;
        copy.angle = angle;
        copy.radius = radius;
        return copy;
    }

    public virtual void Serialize(StoreArchive writer)
    {
        writer.WritePoint3(position);
        writer.WriteInt32(angle);
        writer.WriteInt32(radius);
    }

    public virtual void Deserialize(LoadArchive reader)
    {
        position = reader.ReadPoint3();
        angle = reader.ReadInt32();
        radius = reader.ReadInt32();
    }

    public sealed override string ToString()
    {
        var text = new StateText();
        ToString(text);
        return text.ToString();
    }

    /// <summary>Part of every object's text, and so of the digests.</summary>
    internal virtual void ToString(StateText sb) => sb
        .Line("\ttype:"u8, type)
        .Line("\tposition:"u8, position)
        .Line("\tangle:"u8, angle)
        .Line("\tradius:"u8, radius)
        .Line("\tcenter:"u8, center)
        .Line("\textends:"u8, extends);
}
