namespace Skarn.Sim;

/// <summary>A round wall on the ground that is no object.</summary>
readonly struct Circle(Point3 center, Fix64 radius)
{
    public readonly Point3 center = new(center.x, 0, center.z);
    public readonly Fix64 radius = radius;

    public bool InCircle(Point3 p) => (Fix64)Point3.Distance(new(p.x, 0, p.z), center) < radius;
}
