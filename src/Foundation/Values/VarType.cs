namespace Skarn.Foundation;

/// <summary>Kind of a typed value. The numbers are the tags in archives.</summary>
public enum VarType
{
    Unknown = 0,
    Boolean = 1,
    Int8 = 2,           // unsigned, whatever its name says
    Int16 = 3,
    Int32 = 4,
    Int64 = 5,
    Float = 6,
    Double = 7,
    String = 8,
    Object = 10,
    Binary = 11,
    Point3 = 12,
}
