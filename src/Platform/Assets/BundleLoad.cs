namespace Skarn.Platform;

/// <summary>The reading of a bundle file in the background. Done in a later frame at the earliest.</summary>
public sealed class BundleLoad : IWait
{
    readonly BundleSet _set;
    readonly string _name;
    readonly Task<BundleEntry[]> _file;
    readonly int _frame = Time.Frame;

    internal BundleLoad(BundleSet set, string folder, string name)
    {
        _set = set;
        _name = name;
        _file = Task.Run(() => ReadFile(folder, name));
    }

    /// <summary>Asking opens the bundle as soon as its file is read.</summary>
    public bool IsDone => field || (field = Time.Frame != _frame && _file.IsCompleted && Open());

    /// <summary>None when the file is missing, cut or altered.</summary>
    public Bundle? Bundle { get; private set; }

    static BundleEntry[] ReadFile(string folder, string name)
    {
        if (!ContentPath.TryJoin(folder, name, out var path)) throw new InvalidDataException("this is no name of a bundle");
        return BundleFile.Read(File.ReadAllBytes(path));
    }

    bool Open()
    {
        if (_file.IsCompletedSuccessfully) Bundle = _set.Open(_name, _file.Result);
        else _set.Report(new ContentError(_name, 0, _file.Exception!.InnerException!.Message, _file.Exception.InnerException));
        return true;
    }
}
