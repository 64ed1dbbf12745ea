namespace Skarn.Client;

/// <summary>The two names of a hero: the key of its files and the number of the lobby's records.</summary>
public static class RoleKeyIndexDatabase
{
    static readonly Dictionary<string, int> m_roleKeyToIndex = [];
    static readonly Dictionary<int, string> m_roleIndexToKey = [];

    static RoleKeyIndexDatabase() => Application.Ended += static () =>
    {
        m_roleKeyToIndex.Clear();
        m_roleIndexToKey.Clear();
    };

    public static void Add(string roleKey, int roleIndex)
    {
        m_roleKeyToIndex[roleKey] = roleIndex;
        m_roleIndexToKey[roleIndex] = roleKey;
    }

    /// <summary>Empty for an unknown number.</summary>
    public static string GetRoleKey(int roleIndex) => m_roleIndexToKey.GetValueOrDefault(roleIndex, "");

    /// <summary>0 for an unknown key.</summary>
    public static int GetRoleIndex(string roleKey) => m_roleKeyToIndex.GetValueOrDefault(roleKey);
}
