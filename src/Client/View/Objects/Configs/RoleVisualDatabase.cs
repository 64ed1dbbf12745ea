namespace Skarn.Client;

/// <summary>The looks of the heroes that a battle needs, until the next scene.</summary>
public static class RoleVisualDatabase
{
    const string RolePath = "visual/roles/";

    static readonly Dictionary<int, RoleVisualConfig> m_roleDict = [];

    static RoleVisualDatabase() => Application.Ended += Clear;

    /// <summary>Once, before the first scene.</summary>
    public static void Init() => SceneLoadManager.sceneLoadStart += OnSceneLoadStart;

    static void OnSceneLoadStart(string sceneName) => Clear();

    static void Clear() => m_roleDict.Clear();

    public static RoleVisualConfig? GetRole(int roleIndex) => m_roleDict.GetValueOrDefault(roleIndex);

    /// <summary>Loads a hero's looks unless they are there, and makes everything ready that players see of them.</summary>
    public static Steps PreloadRole(int roleIndex)
    {
        for (var load = LoadRole(roleIndex); load.MoveNext();) yield return load.Current;
        if (GetRole(roleIndex) is not { } role) yield break;
        role.OnAdd();
        for (var preload = role.Preload(); preload.MoveNext();) yield return preload.Current;
    }

    public static Steps LoadRole(int roleIndex) => GetRole(roleIndex) != null ? ContentTables.Nothing() : InnerLoadRole(roleIndex);

    static Steps InnerLoadRole(int roleIndex)
    {
        var name = RoleKeyIndexDatabase.GetRoleKey(roleIndex);
        var bundle = GetRoleAssetBundleName(name);
        return ContentTables.Load<RoleVisualConfig>(bundle, name, role =>
        {
            if (role == null) Logger.Error($"读取 RoleVisualConfig AB包失败！！ {name} in Assetbundle {bundle} Failed!");
            else m_roleDict.TryAdd(roleIndex, role);
        });
    }

    public static string GetRoleAssetBundleName(string name) => RolePath + name.ToLowerInvariant();

    /// <summary>The key of something that belongs to a skin; without a key of its own that of the skin's model.</summary>
    public static string GetRoleKey(string roleKey, int skinIndex, string key) => key == "" ? $"{roleKey}_{skinIndex}" : $"{roleKey}_{skinIndex}_{key}";

    /// <summary>The key of something that all skins share.</summary>
    public static string GetRoleKey(string roleKey, string key) => roleKey + "_" + key;
}
