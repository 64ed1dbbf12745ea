/*
 * Keeps the AIConfig assets of one bundle in the order they were loaded, which is the order
 * ConfigDefine registers them in. The table is emptied when the application ends.
 */
namespace Skarn.Client;

/// <summary>All kinds of NPCs and computer players by their names.</summary>
public static class AIConfigDatabase
{
    const string Bundle = "configs/ais";

    static readonly OrderedDictionary<string, AIConfig> m_ais = [];

    static AIConfigDatabase() => Application.Ended += static () =>
    {
        m_ais.Clear();
        loaded = false;
    };

    public static bool loaded { get; private set; }

    public static AIConfig[] ais => [.. m_ais.Values];

    public static AIConfig? GetAI(string? key) => string.IsNullOrEmpty(key) ? null : m_ais.GetValueOrDefault(key);

    public static Steps LoadDatabase() => ContentTables.LoadAll<AIConfig>(Bundle, all =>
    {
        // A repeated name replaces the earlier config but keeps its place in the order.
        foreach (var ai in all.OfType<AIConfig>()) m_ais[ai.Name] = ai;
        loaded |= all.Length > 0;
        if (all.Length == 0) Logger.Error($"取得 {Bundle} AB包失败！！ Failed!");
    });
}
