namespace Skarn.Client;

/// <summary>
/// Opens, closes and finds windows, each by its class. Every game state has its own windows; when the state changes, those of
/// all others go.
/// </summary>
public static partial class WindowDatabase
{
    /// <summary>What belongs to one game state.</summary>
    sealed class StateWindows(Node root)
    {
        public readonly Node Root = root;
        public readonly WindowScreen Screen = new();
        public readonly List<Window> Windows = [];
        public readonly List<Canvas> Canvases = [];
        public readonly Dictionary<string, Window> Prefabs = [];
    }

    static readonly Dictionary<GameState, StateWindows> m_States = [];
    static Node? m_Root;
    static GameManager? m_followed;

    static WindowDatabase() => Application.Ended += Forget;

    /// <summary>None before there is a game manager.</summary>
    public static GameState gameState
    {
        get
        {
            if (!GameManager.HasInstance()) return GameState.None;
            if (m_followed != GameManager.Instance)
            {
                m_followed = GameManager.Instance;
                m_followed.OnGameStateChanged += OnGameStateChanged;
            }
            return m_followed.curState;
        }
    }

    /// <summary>Where windows belong that are still being loaded: who enters a battle asks already for those that he will see in it.</summary>
    static GameState Place => gameState == GameState.EnterBattle ? GameState.InBattle : gameState;

    static StateWindows Current => Of(gameState);

    static StateWindows Of(GameState state)
    {
        if (m_States.TryGetValue(state, out var windows)) return windows;
        if (m_Root == null)
        {
            m_Root = new("UI");
            m_Root.KeepAcrossScenes();
        }
        return m_States[state] = new(new(state.ToString(), m_Root));
    }

    public static Node GetRoot() => Current.Root;
    public static WindowScreen GetScreen() => Current.Screen;
    public static WindowScreen GetScreen(GameState state) => Of(state).Screen;
    /// <summary>In the order in which they came. Destroyed ones may still be among them.</summary>
    public static List<Window> GetWindowList() => Current.Windows;
    public static List<Window> GetWindowList(GameState state) => Of(state).Windows;
    public static List<Canvas> GetCanvasList() => Current.Canvases;
    public static List<Canvas> GetCanvasList(GameState state) => Of(state).Canvases;
    public static Dictionary<string, Window> GetPrefabList(GameState state) => Of(state).Prefabs;

    /// <summary>Windows call this themselves.</summary>
    public static void Add(Window window)
    {
        var windows = Current.Windows;
        windows.RemoveAll(static known => !known);
        if (!windows.Contains(window)) windows.Add(window);
    }

    public static void Remove(Window window) => Current.Windows.RemoveAll(known => !known || known == window);

    static void OnGameStateChanged(GameState oldState, GameState newState)
    {
        foreach (var state in Enum.GetValues<GameState>())
        {
            if (state == newState || !m_States.TryGetValue(state, out var its)) continue;
            its.Screen.PopAll();
            // From a copy: closing a window may close or open others.
            foreach (var window in its.Windows.ToArray())
            {
                if (!window) continue;
                window.Close();
                window.Node.Destroy();
            }
            its.Windows.Clear();
            foreach (var canvas in its.Canvases)
                if (canvas) canvas.Node.Destroy();
            its.Canvases.Clear();
            its.Prefabs.Clear();
        }
        m_showRequestDict.RemoveWhere(static request => request.Place != Place);
    }

    static void Forget()
    {
        m_States.Clear();
        m_showRequestDict.Clear();
        (m_Root, m_UICamera, m_followed) = (null, null, null);
    }
}
