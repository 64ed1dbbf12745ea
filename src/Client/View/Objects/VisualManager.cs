using System.Numerics;

namespace Skarn.Client;

/// <summary>
/// What the battle shows, by the numbers that the battle client gives its objects: the object, its model, and whether it may be seen.
/// This file keeps the register; <c>VisualManager.View.cs</c> says what lies in view.
/// </summary>
public static partial class VisualManager
{
    const int None = -1;

    static readonly Dictionary<int, ClientObject> m_VisualIDToClientObjects = [];

    /// <summary>None for a model that was destroyed.</summary>
    static readonly Dictionary<int, Node?> m_VisualIDToGameObjects = [];

    /// <summary>By the ids of nodes. They stay when their models are gone.</summary>
    static readonly Dictionary<int, int> m_InstanceIDToVisualIDs = [];
    static readonly Dictionary<int, Animator?> m_VisualIDToAnimators = [];
    static readonly Dictionary<int, VisibleData> m_ObjectVisibles = [];
    static readonly Dictionary<string, Node?> m_PrefabsDict = [];

    static VisualManager() => Application.Ended += static () =>
    {
        Clear();
        LocalPlayerGameObject = null;
        localPlayerInstanceID = None;
        viewRange = DefaultViewRange;
    };

    sealed class VisibleData
    {
        /// <summary>What the battle wants.</summary>
        public bool logicVisible = true;

        /// <summary>What the model was told last.</summary>
        public bool lastVisible = true;
    }

    // Raised before the change is registered: handlers still find what was there.

    public static event Action<int, Node?>? onSetPlayerGameObject;
    public static event Action<int, Node?>? onSetNpcGameObject;
    public static event Action<int, Node?>? onSetItemGameObject;
    public static event Action<int, Node?>? onSetCallGameObject;
    public static event Action<int, Animator?>? onSetAnimator;

    public static int localPlayerID { get; private set; } = None;
    public static Vector3 localPlayerBornPos { get; private set; }

    /// <summary>The id of the local player's node.</summary>
    public static int localPlayerInstanceID { get; private set; } = None;
    /// <summary>None while the player has no model.</summary>
    public static Node? LocalPlayerGameObject { get => field ? field : null; private set; }
    public static Vector3 localPlayerPosition => LocalPlayerGameObject?.Position ?? Vector3.Zero;

    /// <summary>Once, before the first scene.</summary>
    public static void Init() => SceneLoadManager.sceneLoadStart += OnSceneLoadStart;

    /// <summary>A battle stays to be seen until its scene goes, which then clears this.</summary>
    static void OnSceneLoadStart(string sceneName)
    {
        if (!SimClientManager.HasInstance()) Clear();
    }

    /// <summary>Between battles.</summary>
    public static void Clear()
    {
        localPlayerID = None;
        localPlayerBornPos = Vector3.Zero;
        m_VisualIDToGameObjects.Clear();
        m_InstanceIDToVisualIDs.Clear();
        m_VisualIDToClientObjects.Clear();
        m_ObjectVisibles.Clear();
        m_VisualIDToAnimators.Clear();
        m_ViewerIDs.Clear();
        m_PrefabsDict.Clear();
        // At the end of the program they are gone.
        if (!Application.IsRunning) return;
        SimMoveSender.Instance.ClearSingletonMemberData();
        SimRotateSender.Instance.ClearSingletonMemberData();
        if (ComplexPublicData.HasInstance()) ComplexPublicData.Instance.ClearSingletonMemberData();
    }

    public static void AddClientObject(ClientObject obj) => m_VisualIDToClientObjects[obj.visualID] = obj;

    public static void RemoveClientObject(ClientObject obj) => m_VisualIDToClientObjects.Remove(obj.visualID);

    public static ClientObject? GetClientObject(int id) => m_VisualIDToClientObjects.GetValueOrDefault(id);

    public static ClientObject? GetClientObject(Node? model) => model is null ? null : GetClientObject(GetVisualID(model.Id));

    /// <summary>The player at this machine, who sees the battle from where he is.</summary>
    public static void SetLocalPlayer(int id, Vector3 bornPos)
    {
        localPlayerID = id;
        localPlayerBornPos = bornPos;
        CameraController.SetStartPosition(bornPos);
        AddViewer(id);
    }

    public static void SetPlayerGameObject(int id, Node? model) => SetGameObject(id, model, onSetPlayerGameObject);
    public static void SetNpcGameObject(int id, Node? model) => SetGameObject(id, model, onSetNpcGameObject);
    public static void SetItemGameObject(int id, Node? model) => SetGameObject(id, model, onSetItemGameObject);
    public static void SetCallGameObject(int id, Node? model) => SetGameObject(id, model, onSetCallGameObject);

    static void SetGameObject(int id, Node? model, Action<int, Node?>? told)
    {
        Listeners.Call(told, listener => listener(id, model));
        m_VisualIDToGameObjects[id] = model;
        if (model is not null) m_InstanceIDToVisualIDs[model.Id] = id;
        if (id != localPlayerID) return;
        LocalPlayerGameObject = model;
        if (model is not null) localPlayerInstanceID = model.Id;
    }

    public static Node? GetGameObject(int id) => m_VisualIDToGameObjects.GetValueOrDefault(id);

    /// <summary>The number whose model the node is or was; -1 for other nodes.</summary>
    public static int GetVisualID(int instanceId) => m_InstanceIDToVisualIDs.GetValueOrDefault(instanceId, None);

    public static void SetAnimator(int id, Animator? animator)
    {
        Listeners.Call(onSetAnimator, listener => listener(id, animator));
        m_VisualIDToAnimators[id] = animator;
    }

    public static Animator? GetAnimator(int id) => m_VisualIDToAnimators.GetValueOrDefault(id);

    public static string GetAssetBundleName(string key) => "visuals/" + key;

    /// <summary>Hands over a template of the view: at once when it is loaded already, and none when there is no such thing.</summary>
    public static void LoadPrefab(string key, Action<Node?> callback)
    {
        if (m_PrefabsDict.TryGetValue(key, out var loaded))
        {
            callback(loaded);
            return;
        }
        var bundle = GetAssetBundleName(key);
        CoroutineHandler.StartStaticCoroutine(ContentTables.Load<Template>(bundle, key, found =>
        {
            if (found == null) Logger.Error($"读取 VisualManager Prefab AB包失败！！ {key} in Assetbundle {bundle} Failed!");
            callback(m_PrefabsDict[key] = found?.Root);
        }));
    }
}
