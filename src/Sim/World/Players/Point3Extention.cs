namespace Skarn.Sim;

public static class Point3Extention
{
    public static Point3 GetPosition(ObjectID obj) => Engine.GetPosition(obj);
}
