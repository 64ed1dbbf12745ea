namespace Skarn.Platform;

/// <summary>The reading of a bundle file in the background.</summary>
public sealed class BundleLoad : IWait
{
    BundleLoad() { }

    public bool IsDone { get; private set; }
    /// <summary>None when the file is missing, cut or altered.</summary>
    public Bundle? Bundle { get; private set; }

    internal static BundleLoad Start(BundleSet set, string folder, string name)
    {
        var load = new BundleLoad();
        GameLoop.Current.Routines.Start(load.Run(set, name, Task.Run(() => ReadFile(folder, name))));
        return load;
    }

    static BundleEntry[] ReadFile(string folder, string name)
    {
        if (!ContentPath.TryJoin(folder, name, out var path)) throw new InvalidDataException("this is no name of a bundle");
        return BundleFile.Read(File.ReadAllBytes(path));
    }

    Steps Run(BundleSet set, string name, Task<BundleEntry[]> file)
    {
        do yield return null;
        while (!file.IsCompleted);
        if (file.IsCompletedSuccessfully) Bundle = set.Open(name, file.Result);
        else set.Report(new ContentError(name, 0, file.Exception!.InnerException!.Message, file.Exception.InnerException));
        IsDone = true;
    }
}
