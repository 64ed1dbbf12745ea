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

    public abstract bool CollideCheck(ISimCollide collide);

    /// <summary>Whether the line meets the body's box.</summary>
    public abstract bool RayIntersect(Point3 from, Point3 to);

    /// <summary>The same shape from this thread's pool.</summary>
    public abstract ISimCollide Clone();
    public virtual void Serialize(StoreArchive writer) => throw new NotImplementedException();
    public virtual void Deserialize(LoadArchive reader) => throw new NotImplementedException();
}
