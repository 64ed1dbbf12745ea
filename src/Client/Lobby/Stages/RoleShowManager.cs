namespace Skarn.Client;

/// <summary>The lobby's living heroes: one on the stage behind the windows, one on the stage of the cards that players share.</summary>
public static class RoleShowManager
{
    /// <summary>Degrees for a finger that moves by half of the screen's height, however fast the machine draws.</summary>
    const float kRotSpeed = 180;

    static readonly RoleDisplay s_show = new("show_stage", LoadRoleShowPrefab), s_share = new("share_stage", LoadRoleShowSnapPrefab);

    /// <summary>By role key or by role key and skin; none for what could not be loaded.</summary>
    static readonly Dictionary<string, Node?> m_RoleShowPrefabs = [], m_RoleShowSnapPrefabs = [], m_RoleShowSkinPrefabs = [];

    static RoleShowManager() => Application.Ended += static () =>
    {
        Clear();
        s_show.Forget();
        s_share.Forget();
    };

    /// <summary>Once, before the first scene.</summary>
    public static void Init() => SceneLoadManager.sceneLoadStart += OnSceneLoadStart;

    static void OnSceneLoadStart(string sceneName) => Clear();

    static void Clear()
    {
        m_RoleShowPrefabs.Clear();
        m_RoleShowSnapPrefabs.Clear();
        m_RoleShowSkinPrefabs.Clear();
    }

    /// <summary>The former hero stays until the new one can take his place. Only a stage that was cleared can be entered by another entrance.</summary>
    public static void CreateShowRole(int roleIndex, int skinIndex, int entryId) => s_show.Create(roleIndex, skinIndex, entryId);

    public static void ClearShowRole() => s_show.Clear();

    /// <summary>Whether there is somebody on the stage by now.</summary>
    public static bool isShown => s_show.Role is not null;

    /// <summary>Who was asked for last: whoever borrows the stage gives it back with him.</summary>
    public static (int Role, int Skin, int Entry)? asked => s_show.Asked;

    public static void CreateShareRole(int roleIndex, int skinIndex, int entryId) => s_share.Create(roleIndex, skinIndex, entryId);

    public static void ClearShareRole() => s_share.Clear();

    public static void ClickRole() => s_show.Role?.Click();

    /// <summary>With how far a finger has moved to the right, in window pixels.</summary>
    public static void RotateRole(float delta) => s_show.Role?.Rotate(delta * kRotSpeed / (Screen.Height / 2f));

    /// <summary>Lets an action happen where the hero stands.</summary>
    public static void Play(string key)
    {
        if (s_show.Role is { } role) ActionManager.Play(key, role.curModel, null);
    }

    /// <summary>Hands over the hero's show; none when it cannot be had.</summary>
    static Steps LoadRoleShowPrefab(int roleIndex, Action<Node?> take) => Load(m_RoleShowPrefabs, "roleshows/", RoleKeyIndexDatabase.GetRoleKey(roleIndex), "_show", take);

    static Steps LoadRoleShowSnapPrefab(int roleIndex, Action<Node?> take) => Load(m_RoleShowSnapPrefabs, "roleshares/", RoleKeyIndexDatabase.GetRoleKey(roleIndex), "_share", take);

    /// <summary>Hands over a figure for the lobby; none for a skin that nobody has.</summary>
    public static Steps LoadRoleShowSkinPrefab(int roleIndex, int skinIndex, Action<Node?> take) =>
        Load(m_RoleShowSkinPrefabs, "roleshowskins/", $"{RoleKeyIndexDatabase.GetRoleKey(roleIndex)}_{skinIndex}", "_show", take);

    static Steps Load(Dictionary<string, Node?> loaded, string folder, string key, string ending, Action<Node?> take)
    {
        if (loaded.GetValueOrDefault(key) is null)
        {
            var asset = key + ending;
            yield return CoroutineHandler.StartStaticCoroutine(ContentTables.Load<Template>(folder + asset.ToLowerInvariant(), asset, template => loaded[key] = template?.Root));
        }
        take(loaded.GetValueOrDefault(key));
    }
}
