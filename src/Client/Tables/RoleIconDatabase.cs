/*
 * Keeps head icons, body icons and body materials in three dictionaries that share the key from
 * RoleSkinDatabase.GetSkinKey. RoleConfig fills them when a hero asset loads, and the
 * application's end clears them.
 */
namespace Skarn.Client;

/// <summary>The pictures of each skin; none when there is none.</summary>
public static class RoleIconDatabase
{
    static readonly Dictionary<string, Sprite?> m_headIconDict = [];
    static readonly Dictionary<string, Sprite?> m_bodyIconDict = [];
    static readonly Dictionary<string, Material?> m_bodyMaterialDict = [];

    static RoleIconDatabase() => Application.Ended += static () =>
    {
        m_headIconDict.Clear();
        m_bodyIconDict.Clear();
        m_bodyMaterialDict.Clear();
    };

    /// <summary>
    /// A later call for the same skin replaces the picture, even with null. RoleConfig relies on
    /// this order: it adds the skins first and then its own icons for skin 1.
    /// </summary>
    public static void AddHeadIcon(int roleIndex, int skinIndex, Sprite? icon) => m_headIconDict[RoleSkinDatabase.GetSkinKey(roleIndex, skinIndex)] = icon;
    public static void AddBodyIcon(int roleIndex, int skinIndex, Sprite? icon) => m_bodyIconDict[RoleSkinDatabase.GetSkinKey(roleIndex, skinIndex)] = icon;
    public static void AddBodyEffectMaterial(int roleIndex, int skinIndex, Material? material) => m_bodyMaterialDict[RoleSkinDatabase.GetSkinKey(roleIndex, skinIndex)] = material;

    /// <summary>
    /// Hero 12 with skin 3 is found under "12_3". Null can mean an unknown skin or one registered
    /// without a picture.
    /// </summary>
    public static Sprite? GetHeadIcon(int roleIndex, int skinIndex) => m_headIconDict.GetValueOrDefault(RoleSkinDatabase.GetSkinKey(roleIndex, skinIndex));
    public static Sprite? GetBodyIcon(int roleIndex, int skinIndex) => m_bodyIconDict.GetValueOrDefault(RoleSkinDatabase.GetSkinKey(roleIndex, skinIndex));
    public static Material? GetBodyEffectMaterial(int roleIndex, int skinIndex) => m_bodyMaterialDict.GetValueOrDefault(RoleSkinDatabase.GetSkinKey(roleIndex, skinIndex));
}
