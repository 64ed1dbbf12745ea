using Skarn.Client;
using Skarn.Platform;
using Skarn.Server;

namespace Skarn.Game;

/// <summary>The folder that keeps what belongs to the player, for this program alone while it runs.</summary>
public static class DataFolder
{
    /// <summary>In bytes. With less there would be no room for the next battles.</summary>
    const int LeastSpace = 1 << 20;

    /// <summary>Throws a <see cref="StartFault"/> when nothing can be kept there. None for the usual folder.</summary>
    public static IDisposable Take(string? folder)
    {
        try
        {
            if (folder != null) AppFolders.Data = folder;
            folder = AppFolders.Data;
            using var room = new FileStream(Path.Combine(folder, $"room.{Environment.ProcessId}"), new FileStreamOptions
            {
                Mode = FileMode.Create,
                Access = FileAccess.Write,
                PreallocationSize = LeastSpace,
                Options = FileOptions.DeleteOnClose,
            });
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw StartFault.Folder(folder ?? "", e);
        }
        try
        {
            // The system gives it back, however this program ends.
            return new FileStream(Path.Combine(folder, "running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            throw StartFault.FolderInUse(folder);
        }
    }

    public static Keys LoadKeys(string file, StartFault ifDamaged)
    {
        try
        {
            return Keys.Load(file);
        }
        catch (InvalidDataException)
        {
            throw ifDamaged;
        }
    }
}
