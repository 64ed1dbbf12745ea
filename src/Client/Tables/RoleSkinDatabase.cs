namespace Skarn.Client;

/// <summary>The skins of each hero. Skins have numbers from 1.</summary>
public static class RoleSkinDatabase
{
    static readonly Dictionary<int, List<int>> m_roleSkins = [];

    static RoleSkinDatabase() => Application.Ended += m_roleSkins.Clear;

    /// <summary>The key under which tables keep what belongs to one skin.</summary>
    internal static string GetSkinKey(int roleIndex, int skinIndex) => $"{roleIndex}_{skinIndex}";

    public static void Add(int roleIndex, int skinIndex)
    {
        if (!m_roleSkins.TryGetValue(roleIndex, out var skins)) m_roleSkins[roleIndex] = skins = [];
        if (!skins.Contains(skinIndex)) skins.Add(skinIndex);
    }

    public static int[] GetSkins(int roleIndex) => [.. m_roleSkins.GetValueOrDefault(roleIndex, [])];

    /// <summary>What the player owns first.</summary>
    public static int[] GetSortSkins(int roleIndex) => [.. GetSkins(roleIndex).OrderBy(skin => !UtilFunc.HasSkin(roleIndex, skin))];
}
