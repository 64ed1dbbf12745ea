namespace Skarn.Platform;

/// <summary>Names from manifests, servers and files become paths only through here.</summary>
public static class ContentPath
{
    /// <summary>folder/name; false for anything that could lead out of the folder. "/" in the name means sub-folders.</summary>
    public static bool TryJoin(string folder, string name, out string path) => throw new NotImplementedException();
}
