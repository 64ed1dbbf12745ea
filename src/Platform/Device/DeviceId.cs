namespace Skarn.Platform;

/// <summary>A random name that this device keeps: it tells nothing of the machine or its owner.</summary>
static class DeviceId
{
    public static string Read()
    {
        var path = Path.Combine(AppFolders.Data, "device-id");
        if (!File.Exists(path)) File.Create(path).Dispose();
        Close(path);
        if (File.ReadAllText(path) is { Length: 32 } known) return known;
        var id = Guid.NewGuid().ToString("N");
        File.WriteAllText(path, id);
        return id;
    }

    /// <summary>Whoever knows it can play as the guest of this device, and the folder may be one that others can read.</summary>
    static void Close(string path)
    {
        if (OperatingSystem.IsWindows()) return;
        try
        {
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        catch (UnauthorizedAccessException)
        {
            // Another user's file, which still can be read.
        }
    }
}
