namespace Skarn.Client;

/// <summary>The names of heroes and skins, kept as text keys and given out in the player's language; empty when unknown.</summary>
public static class RoleNameDatabase
{
    static readonly Dictionary<int, string> m_roleNameDict = [];
    static readonly Dictionary<string, string> m_roleSkinNameDict = [];

    static RoleNameDatabase() => Application.Ended += static () =>
    {
        m_roleNameDict.Clear();
        m_roleSkinNameDict.Clear();
    };

    public static void AddRoleName(int roleIndex, string name) => m_roleNameDict[roleIndex] = name;

    public static void AddRoleSkinName(int roleIndex, int skinIndex, string name) => m_roleSkinNameDict[RoleSkinDatabase.GetSkinKey(roleIndex, skinIndex)] = name;

    public static string GetRoleName(int roleIndex) => m_roleNameDict.TryGetValue(roleIndex, out var key) ? TextManager.GetText(key) : "";

    public static string GetRoleSkinName(int roleIndex, int skinIndex) =>
        m_roleSkinNameDict.TryGetValue(RoleSkinDatabase.GetSkinKey(roleIndex, skinIndex), out var key) ? TextManager.GetText(key) : "";
}
