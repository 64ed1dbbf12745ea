/*
 * Refers to the lobby's tables, so that they come with the scene, and ties the achievements to the
 * preload. OnCreated registers it with PreloadManager, Preload starts the load, and OnDestroyed
 * releases what was loaded.
 */
namespace Skarn.Client;

/// <summary>Brings the lobby's tables with its scene. Once loaded they are in use by themselves.</summary>
public sealed class LobbyLoader : Component, IPreloadHandle
{
    public ToolItemDataSet? toolItemDataSet;
    public UIVisualDatabase? uiVisualDatabase;
    public HeroDatabase? heroDatabase;
    public RoleShowPropConfig? roleShowPropConfig;
    public SkinQualityConfig? skinQualityConfig;
    public RankDatabase? rankDatabase;
    public AdventureDatabase? adventureDatabase;
    public TaskDataSet? taskDataSet;
    public DaySignDatabase? daySignDatabase;
    public TotalOnlineDatabase? totalOnlineDatabase;

    bool m_HasAchieves;

    /// <summary>
    /// Knows no steps between: 0 until the achievements are there, then 1.
    /// </summary>
    public float Progress => AchieveDatabase.loaded ? 1 : 0;

    protected override void OnCreated()
    {
        uiVisualDatabase?.OnAdd();
        Register();
    }

    public void Register() => PreloadManager.Add(this);

    public Steps Preload()
    {
        // Set before the load starts, so that a lobby destroyed midway still releases it.
        m_HasAchieves = true;
        return AchieveDatabase.LoadDatabase();
    }

    protected override void OnDestroyed()
    {
        if (m_HasAchieves) AchieveDatabase.Release();
    }
}
