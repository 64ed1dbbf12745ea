namespace Skarn.Client;

/// <summary>The hero and skin that all views of the lobby show.</summary>
public static class RoleSelectManager
{
    const int None = -1;
    const int kDefaultRoleIndex = 3;

    static int m_RoleIndex = None;
    static int m_SkinIndex = None;

    static RoleSelectManager() => Application.Ended += Clear;

    /// <summary>With the new hero and skin.</summary>
    public static event Action<int, int>? roleSelectChanged;

    public static int roleIndex => m_RoleIndex == None ? kDefaultRoleIndex : m_RoleIndex;

    /// <summary>-1 as long as nothing was chosen.</summary>
    public static int skinIndex => m_SkinIndex;

    public static void SelectRole(int roleIndex, int skinIndex)
    {
        if (roleIndex == m_RoleIndex && skinIndex == m_SkinIndex) return;
        (m_RoleIndex, m_SkinIndex) = (roleIndex, skinIndex);
        roleSelectChanged?.Invoke(m_RoleIndex, m_SkinIndex);
    }

    /// <summary>The skin in which a hero comes unless the player chooses another.</summary>
    public static int GetWornSkin(int roleIndex) => Math.Max(1, NetHeroInfo.Instance.GetDefaultSkin(roleIndex));

    /// <summary>Forgets the choice without telling anybody.</summary>
    public static void Clear() => (m_RoleIndex, m_SkinIndex) = (None, None);
}
