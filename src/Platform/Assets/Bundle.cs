using System.IO.Enumeration;

namespace Skarn.Platform;

/// <summary>
/// One open bundle: named assets in order. References into other bundles find those that are open in the same
/// <see cref="BundleSet"/>; open what the manifest lists as dependencies before taking assets.
/// </summary>
public sealed class Bundle
{
    enum State { Packed, Reading, Read }

    /// <summary>One asset with the class that its name stands for; none when this program does not know it.</summary>
    sealed class Item(BundleEntry entry)
    {
        public BundleEntry Entry => entry;
        public Type? Type { get; } = AssetTypes.Find(entry.TypeName);
        public State State { get; set; }
        public Asset? Asset { get; set; }

        public bool Is(Type type) => Type?.IsAssignableTo(type) ?? false;
    }

    readonly BundleSet _set;
    readonly Item[] _items;
    readonly ILookup<string, int> _indexes;
    readonly HashSet<string> _referredBundles = [];

    internal Bundle(BundleSet set, string name, BundleEntry[] entries)
    {
        _set = set;
        Name = name;
        _items = Array.ConvertAll(entries, static entry => new Item(entry));
        _indexes = Enumerable.Range(0, entries.Length).ToLookup(index => entries[index].Name);
        foreach (var item in _items)
            if (item.Type is null) Report(item.Entry.Name, $"this program knows no class '{item.Entry.TypeName}'");
    }

    public string Name { get; }

    /// <summary>The other bundles that the assets read so far refer to.</summary>
    public IReadOnlyCollection<string> ReferredBundles => _referredBundles;

    /// <summary>The asset of that name and class. A missing one is reported and gives none.</summary>
    public AssetLoad Load(string asset, Type type) => AssetLoad.Start(() => Take(asset, type) is { } found ? [found] : []);

    /// <summary>All assets of a class, in the bundle's order.</summary>
    public AssetLoad LoadAll(Type type) => AssetLoad.Start(() => TakeAll(type));

    /// <summary>Replaces the scene; nodes that are kept across scenes stay.</summary>
    public SceneLoad LoadScene(string scene) => SceneLoad.Start(() => Take<Template>(scene));

    /// <summary>The asset at once, without waiting for a later frame.</summary>
    public T? Take<T>(string asset) where T : Asset => (T?)Take(asset, typeof(T));

    public Asset? Take(string asset, Type type)
    {
        if (Find(asset, type) is not { } index)
        {
            Report(asset, $"there is no such {type.Name}");
            return null;
        }
        var taken = Read(index);
        _set.TellLoaded(this);
        return taken;
    }

    public IReadOnlyList<Asset> TakeAll(Type type)
    {
        List<Asset> taken = [];
        for (var i = 0; i < _items.Length; i++)
            if (_items[i].Is(type) && Read(i) is { } asset) taken.Add(asset);
        _set.TellLoaded(this);
        return taken;
    }

    /// <summary>Reads every asset, so that each fault is reported; data assets do not learn that they are loaded.</summary>
    public IReadOnlyList<Asset> Check() => [.. Enumerable.Range(0, _items.Length).Select(Read).OfType<Asset>()];

    /// <summary>Closes the bundle. Assets taken from it live on, and loads under way still find theirs.</summary>
    public void Release() => _set.Close(this);

    internal Bundle? Other(string name)
    {
        if (name == Name) return this;
        _referredBundles.Add(name);
        return _set.Find(name);
    }

    internal int? Find(string name, Type type)
    {
        foreach (var index in _indexes[name])
            if (_items[index].Is(type)) return index;
        return null;
    }

    internal IEnumerable<string> FindAll(Type type, string pattern) => _items
        .Where(item => item.Is(type) && FileSystemName.MatchesSimpleExpression(pattern, item.Entry.Name, ignoreCase: false))
        .Select(static item => item.Entry.Name);

    internal bool IsReading(int index) => _items[index].State == State.Reading;

    /// <summary>None for an asset that is broken: that was reported when it was first read.</summary>
    internal Asset? Read(int index)
    {
        var item = _items[index];
        if (item.State == State.Read || AssetTypes.ReaderOf(item.Entry.TypeName) is not { } read) return item.Asset;
        item.State = State.Reading;
        try
        {
            item.Asset = read(new AssetReader(this, item.Entry));
            if (item.Asset is not null) item.Asset.Name = item.Entry.Name;
            if (item.Asset is DataAsset data) _set.Add(this, index, data);
        }
        catch (Exception e)
        {
            Report(item.Entry.Name, e.Message, cause: e);
        }
        item.State = State.Read;
        return item.Asset;
    }

    internal void Report(string asset, string message, int line = 0, Exception? cause = null) =>
        _set.Report(new ContentError($"{Name}:{asset}", line, message, cause));
}
