namespace Skarn.Foundation;

/// <summary>A point or vector in space: x and z span the ground, y is the height.</summary>
public partial struct Point3(Fix64 _x, Fix64 _y, Fix64 _z)
{
    public Fix64 mx = _x, my = _y, mz = _z;
}
