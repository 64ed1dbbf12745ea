namespace Skarn.Client;

public static class TalentDatabase
{
    static PlayerTalentConfig? m_config;

    static TalentDatabase() => Application.Ended += static () => (m_config, loaded) = (null, false);

    /// <summary>Never none: an empty tree stands in until one is loaded.</summary>
    public static PlayerTalentConfig config => m_config ??= new();

    public static bool loaded { get; private set; }

    public static Steps LoadDatabase() => loaded ? ContentTables.Nothing() : ContentTables.Load<PlayerTalentConfig>("talent", "talents", found =>
    {
        m_config = found;
        loaded = found != null;
        if (!loaded) Logger.Error("Get PlayerTalentConfig talent Assetbundle Failed!");
    });
}
