namespace Skarn.Client;

/// <summary>The looks of the skins that a battle needs, until the next scene.</summary>
public static class SkinVisualDatabase
{
    const string SkinPath = "visual/skins/";

    static readonly Dictionary<string, SkinVisualConfig> m_skinDict = [];

    static SkinVisualDatabase() => Application.Ended += Clear;

    /// <summary>Once, before the first scene.</summary>
    public static void Init() => SceneLoadManager.sceneLoadStart += OnSceneLoadStart;

    static void OnSceneLoadStart(string sceneName) => Clear();

    static void Clear() => m_skinDict.Clear();

    public static string GetKey(int roleIndex, int skinIndex) => $"{roleIndex}_{skinIndex}";

    public static string GetAssetKey(string roleKey, int skinIndex) => $"{roleKey}_{skinIndex}";

    /// <summary>Unlike heroes', these bundles keep capital letters.</summary>
    public static string GetSkinAssetBundleName(string assetKey) => SkinPath + assetKey;

    public static SkinVisualConfig? GetSkin(int roleIndex, int skinIndex) => GetSkin(GetKey(roleIndex, skinIndex));

    public static SkinVisualConfig? GetSkin(string key) => m_skinDict.GetValueOrDefault(key);

    /// <summary>Loads a skin's looks unless they are there, and makes everything ready that players see of them.</summary>
    public static Steps PreloadSkin(int roleIndex, int skinIndex)
    {
        for (var load = LoadSkin(roleIndex, skinIndex); load.MoveNext();) yield return load.Current;
        if (GetSkin(roleIndex, skinIndex) is not { } skin) yield break;
        skin.OnAdd();
        for (var preload = skin.Preload(); preload.MoveNext();) yield return preload.Current;
    }

    public static Steps LoadSkin(int roleIndex, int skinIndex) => GetSkin(roleIndex, skinIndex) != null ? ContentTables.Nothing() : InnerLoadSkin(roleIndex, skinIndex);

    static Steps InnerLoadSkin(int roleIndex, int skinIndex)
    {
        var name = GetAssetKey(RoleKeyIndexDatabase.GetRoleKey(roleIndex), skinIndex);
        var bundle = GetSkinAssetBundleName(name);
        return ContentTables.Load<SkinVisualConfig>(bundle, name, skin =>
        {
            if (skin == null) Logger.Error($"读取 SkinVisualConfig AB包失败！！ {name} in Assetbundle {bundle} Failed!");
            else m_skinDict.TryAdd(GetKey(roleIndex, skinIndex), skin);
        });
    }
}
