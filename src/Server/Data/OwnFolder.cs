namespace Skarn.Server;

static class OwnFolder
{
    /// <summary>A new one is closed to other users of the machine: it holds keys and phone numbers.</summary>
    public static void Create(string path)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(path);
        else Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }
}
