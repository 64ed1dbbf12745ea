namespace Skarn.Client;

// Stand-ins until the branches that own these classes are merged. Delete this file then.

public interface IDescribable
{
    string GetTitle();
    Sprite? GetIcon();
    string GetDescription();
}

public static class TextManager
{
    public static string GetText(string? key, params object?[] values) => key ?? "";
}

public static class UtilFunc
{
    public static bool HasHero(int number) => false;
    public static bool HasSkin(int number, int skinNumber) => false;
    public static bool testRecordFlag(string rec, int id) => false;
    public static System.Numerics.Vector3 ToVector3(Point3 point) => new(point.x, point.y, point.z);
}
