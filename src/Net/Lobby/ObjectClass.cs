namespace Skarn.Net;

/// <summary>What the server's objects are.</summary>
public static class ObjectClass
{
    public const string player = "player";
    public const string room = "room";
}
