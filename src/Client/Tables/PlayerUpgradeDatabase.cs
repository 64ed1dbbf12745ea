namespace Skarn.Client;

public static class PlayerUpgradeDatabase
{
    static PlayerUpgradeDatabase() => Application.Ended += static () => data = null;

    /// <summary>None until it is loaded.</summary>
    public static PlayerUpgradeConfig? data { get; private set; }

    public static bool loaded => data != null;

    public static Steps LoadDatabase() =>
        loaded ? ContentTables.Nothing() : ContentTables.Load<PlayerUpgradeConfig>("configs/playerupgradeconfig", "playerupgradeconfig", found => data = found);

    public static int GetMaxLevel() => data?.maxLevel ?? 0;

    /// <summary>Experience from this level to the next; 0 for a level that does not exist.</summary>
    public static int GetNeedExp(int level) => data?.GetUpgradeConfig(level)?.NeedExp ?? 0;
}
