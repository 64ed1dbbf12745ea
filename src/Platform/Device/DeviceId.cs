namespace Skarn.Platform;

/// <summary>A random name that this device keeps: it tells nothing of the machine or its owner.</summary>
static class DeviceId
{
    public static string Read()
    {
        var path = Path.Combine(AppFolders.Data, "device-id");
        if (File.Exists(path) && File.ReadAllText(path) is { Length: 32 } known) return known;
        var id = Guid.NewGuid().ToString("N");
        File.WriteAllText(path, id);
        return id;
    }
}
