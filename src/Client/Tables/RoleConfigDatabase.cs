/*
 * Loads the hero assets once and keeps them by roleIndex until the application ends, when the flag
 * is reset along with the dictionary so that a later load starts afresh.
 */
namespace Skarn.Client;

/// <summary>All heroes by their numbers.</summary>
public static class RoleConfigDatabase
{
    static readonly OrderedDictionary<int, RoleConfig> m_roleDict = [];

    static RoleConfigDatabase() => Application.Ended += static () =>
    {
        m_roleDict.Clear();
        loaded = false;
    };

    public static bool loaded { get; private set; }

    public static RoleConfig[] roles => [.. m_roleDict.Values];

    public static RoleConfig? GetRole(int index) => m_roleDict.GetValueOrDefault(index);

    public static Steps LoadDatabase() => loaded ? ContentTables.Nothing() : ContentTables.LoadAll<RoleConfig>("configs/roles", all =>
    {
        // OfType drops nulls; of two heroes with the same number the later one stays.
        foreach (var role in all.OfType<RoleConfig>()) m_roleDict[role.roleIndex] = role;
        // Set even when no hero was found, so an empty result is not loaded again.
        loaded = true;
        Logger.Debug("装载 RoleConfigDatabase");
    });
}
