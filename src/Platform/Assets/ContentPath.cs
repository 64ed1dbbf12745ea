namespace Skarn.Platform;

/// <summary>Names from manifests, servers and files become paths only through here.</summary>
public static class ContentPath
{
    /// <summary>folder/name; false for anything that could lead out of the folder. "/" in the name means sub-folders.</summary>
    public static bool TryJoin(string folder, string name, out string path)
    {
        path = "";
        // A colon would name a drive or a hidden stream on Windows.
        if (name.AsSpan().ContainsAny("\\:\0")) return false;
        foreach (var part in name.Split('/'))
            if (part is "" or "." or "..") return false;
        path = Path.Combine(folder, name);
        return true;
    }
}
