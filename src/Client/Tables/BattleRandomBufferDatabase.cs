/*
 * Keeps the one loaded BattleRandomBufferConfig until the application ends. Callers run the steps
 * of LoadDatabase first; before that, lookups answer -1 or null.
 */
namespace Skarn.Client;

public static class BattleRandomBufferDatabase
{
    static BattleRandomBufferDatabase() => Application.Ended += static () => config = null;

    /// <summary>None until it is loaded.</summary>
    public static BattleRandomBufferConfig? config { get; private set; }

    public static bool loaded => config != null;

    /// <summary>
    /// When the asset is not found, config stays null, so a later call tries again.
    /// </summary>
    public static Steps LoadDatabase() =>
        loaded ? ContentTables.Nothing() : ContentTables.Load<BattleRandomBufferConfig>("configs/battlerandombufferconfig", "battlerandombuffers", found => config = found);

    /// <summary>The sector of a buffer, or -1.</summary>
    public static int GetIndexById(string bufferId) => Array.FindIndex(config?.items ?? [], item => item.key == bufferId);

    /// <summary>
    /// Same order as GetIndexById: the ratio at position 2 belongs to sector 2.
    /// </summary>
    public static float[]? GetAllRatios() => config == null ? null : Array.ConvertAll(config.items, item => (float)item.ratio);
}
