namespace Skarn.Client;

/// <summary>A table that is one data asset. The start-up loads it; everybody reads it through <see cref="current"/>.</summary>
public abstract class TableAsset<T> : DataAsset where T : TableAsset<T>, new()
{
    static T? m_Current;

    static TableAsset() => Application.Ended += static () => (m_Current, loaded) = (null, false);

    /// <summary>Never none: an empty table stands in until one is loaded.</summary>
    public static T current => m_Current ??= MakeEmpty();

    public static bool loaded { get; private set; }

    static T MakeEmpty()
    {
        var table = new T();
        table.OnLoaded();
        return table;
    }

    protected static Steps LoadOnce(string bundle, string asset) => loaded ? ContentTables.Nothing() : Load(bundle, asset);

    /// <summary>Takes the place of the table in use, even when there is nothing to load: then the table is empty again.</summary>
    protected static Steps Load(string bundle, string asset) => ContentTables.Load<T>(bundle, asset, table =>
    {
        m_Current = table;
        loaded |= table != null;
        Logger.Debug("装载 " + typeof(T).Name);
    });
}
