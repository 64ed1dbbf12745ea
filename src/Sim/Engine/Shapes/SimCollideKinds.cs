namespace Skarn.Sim;

public sealed class SimPointCollide : ISimCollide
{
    public override SimCollideType type => SimCollideType.point;

    /// <summary>Nothing can meet a point on its way.</summary>
    public override bool RayIntersect(Point3 from, Point3 to) => false;
}

public sealed class SimSphereCollide : ISimCollide
{
    public override SimCollideType type => SimCollideType.sphere;
    public override Point3 center => new(position.x, position.y + radius, position.z);
    public override Point3 extends => new(radius, radius, radius);

    // The sphere's own test takes the whole line, the box the part between both places.
    public override bool RayIntersect(Point3 from, Point3 to) => base.RayIntersect(from, to) && Intersect.RayAndSphere(from, to, center, radius);
}

/// <summary>An upright body that has a height besides its radius.</summary>
public abstract class SimTallCollide : ISimCollide
{
    public int height;

    internal sealed override int halfHeight => height / 2;

    public sealed override ISimCollide Clone()
    {
        var copy = (SimTallCollide)base.Clone();
        copy.height = height;
        return copy;
    }

    public sealed override void Serialize(StoreArchive writer)
    {
        base.Serialize(writer);
        writer.WriteInt32(height);
    }

    public sealed override void Deserialize(LoadArchive reader)
    {
        base.Deserialize(reader);
        height = reader.ReadInt32();
    }

    internal sealed override void ToString(StateText sb)
    {
        base.ToString(sb);
        sb.Line("\theight:"u8, height);
    }
}

public sealed class SimCylinderCollide : SimTallCollide
{
    public override SimCollideType type => SimCollideType.cylinder;
    public override Point3 center => new(position.x, position.y + halfHeight, position.z);
    public override Point3 extends => new(radius, halfHeight, radius);
}

/// <summary>A cylinder with a half sphere at each end: the height is that of the cylinder.</summary>
public sealed class SimCapsuleCollide : SimTallCollide
{
    public override SimCollideType type => SimCollideType.capsule;
    public override Point3 center => new(position.x, position.y + radius + halfHeight, position.z);
    public override Point3 extends => new(radius, radius + halfHeight, radius);
}
