namespace Skarn.Client;

/// <summary>Brings the lobby's tables with its scene. Once loaded they are in use by themselves.</summary>
public sealed class LobbyLoader : Component
{
    public ToolItemDataSet? toolItemDataSet;
    public UIVisualDatabase? uiVisualDatabase;
    public HeroDatabase? heroDatabase;
    public RoleShowPropConfig? roleShowPropConfig;
    public SkinQualityConfig? skinQualityConfig;
    public DaySignDatabase? daySignDatabase;
    public TotalOnlineDatabase? totalOnlineDatabase;
    // Not built yet: the tables of ranks and tasks.

    protected override void OnCreated() => uiVisualDatabase?.OnAdd();
}
