namespace Skarn.Server;

/// <summary>Files that other users of the machine cannot read, whatever their folder is like.</summary>
static class OwnFile
{
    const UnixFileMode Own = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>A new one in place of that where there is one.</summary>
    public static FileStream Create(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = Own;
        return new(path, options);
    }

    /// <summary>For a database, before it is opened. The files that it makes beside it get the same rights.</summary>
    public static void Protect(string path)
    {
        if (OperatingSystem.IsWindows()) return;
        if (!File.Exists(path)) Create(path).Dispose();
        foreach (var file in new[] { path, path + "-wal", path + "-shm" }.Where(File.Exists))
        {
            try
            {
                File.SetUnixFileMode(file, Own);
            }
            catch (UnauthorizedAccessException)
            {
                Logger.Warning($"other users may be able to read {file}");
            }
        }
    }
}
