using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// The console of game masters: sends commands to the server and keeps its answers. Each node below <see cref="root"/> is a word, written as in
/// <see cref="GMParameter"/>; the way down to one without children is a command. Who is no game master never sees it, and the server would not listen.
/// </summary>
[FindsControls]
public sealed class GMClient : Component
{
    const int MostInfos = 25;

    static GMClient? m_Current;

    public Canvas canvas = null!;
    public Node root = null!;
    /// <summary>The commands that ask anew for the room and for the table that are shown.</summary>
    public Node SendRoomPlayerList = null!, SendRecord = null!;
    /// <summary>Opens the window.</summary>
    public Button showButton = null!;
    public Node? m_GMWindow;
    public EventList OnShow = new(), OnClose = new();

    static GMClient() => Application.Ended += static () => m_Current = null;

    public static GMClient? current => m_Current ? m_Current : null;

    public event Action? onSelected, onReceived;

    // ---- what the window shows, also when it is opened again

    public Node selectNode { get; private set; } = null!;
    /// <summary>Lines of the server, the oldest first.</summary>
    public Queue<string> recevedInfos { get; } = [];
    /// <summary>Names and values in turn, after a title. Empty until the server has told any.</summary>
    public string[] curRecevedDataRoom { get; private set; } = [];
    public string curRecevedDataInfoCustom { get; private set; } = "Null";
    public string curRecordName { get; private set; } = "Null";
    /// <summary>Cells in a row.</summary>
    public int curRecordMaxCol { get; private set; } = 5;
    public string[] curRecord { get; private set; } = ["A", "B", "C", "X", "A"];
    /// <summary>How many answers nobody has seen yet: lines, rooms, tables.</summary>
    public int[] dataTypeBarState { get; } = new int[3];

    protected override void OnCreated()
    {
        if (current)
        {
            Node.Destroy();
            return;
        }
        m_Current = this;
        Node.KeepAcrossScenes();
        canvas.camera = WindowDatabase.uiCamera;
        showButton.onClick += () => WindowDatabase.ShowWindow<GMInputWindow>();
    }

    protected override void OnStarted()
    {
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
        Refresh();
    }

    protected override void OnDestroyed()
    {
        // At the end of the program the connection may have gone before.
        if (Application.IsRunning) NetManager.Instance.onNetStatusChanged -= OnNetStatusChanged;
    }

    protected override void OnEnabled() => showButton.Node.Active = true;

    protected override void OnDisabled()
    {
        showButton.Node.Active = false;
        if (Application.IsRunning) WindowDatabase.CloseWindow<GMInputWindow>();
    }

    // ---- who sees it

    public void Refresh()
    {
        Enabled = false;
        selectNode = root;
        RefreshEnabled(NetManager.Instance.status);
    }

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus) => RefreshEnabled(newStatus);

    /// <summary>Overlay and buttons stay while the connection comes back.</summary>
    public void RefreshEnabled(NetStatus status)
    {
        var lobby = NetManager.Instance;
        if (status != NetStatus.ingame)
        {
            lobby.unregCustomHandler(ServerCustom.GM_helpInfos, On_GM_helpInfos);
            lobby.unregCustomHandler(ServerCustom.GM_Record, On_GM_Record);
            Enabled = false;
            return;
        }
        var shown = lobby.isGameMaster;
        if (shown)
        {
            lobby.regCustomHandler(ServerCustom.GM_helpInfos, On_GM_helpInfos);
            lobby.regCustomHandler(ServerCustom.GM_Record, On_GM_Record);
        }
        Enabled = shown;
        ShowFPS.current.Visible = shown;
        m_GMWindow?.Active = shown;
    }

    // ---- commands

    public void Select(Node node)
    {
        selectNode = node;
        onSelected?.Invoke();
    }

    /// <summary>From the root down to the node.</summary>
    public List<Node> PathTo(Node node)
    {
        var path = new List<Node> { node };
        while (path[0] != root) path.Insert(0, path[0].Parent!);
        return path;
    }

    /// <summary>False when a value is not of its type. Then nothing is sent.</summary>
    public bool SendbyNode(Node node)
    {
        var command = new VarList();
        try
        {
            foreach (var word in PathTo(node).Skip(1).Select(static node => new GMParameter(node.Name)))
                if (word.type != "string" || word.value != "GMInput") command.Add(word.Read());
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            Logger.Exception(e);
            return false;
        }
        NetManager.Instance.SendCustom(ClientCustom.GMInput, command);
        return true;
    }

    // ---- answers

    static string Now(string key) => DateTime.Now.ToString(TextManager.GetText(key));

    bool On_GM_helpInfos(VarList list)
    {
        dataTypeBarState[0]++;
        recevedInfos.Enqueue(Now("GMTime") + string.Concat(TextsOf(list, 0).Select(static text => text + "/")));
        while (recevedInfos.Count > MostInfos) recevedInfos.Dequeue();
        onReceived?.Invoke();
        return true;
    }

    /// <summary>Of a room come names and values, of a table its width and the cells.</summary>
    bool On_GM_Record(VarList list)
    {
        if (list.GetString(0) == "room")
        {
            dataTypeBarState[1]++;
            curRecevedDataRoom = TextsOf(list, 0);
            curRecevedDataInfoCustom = Now("GMRefreshed");
        }
        else
        {
            dataTypeBarState[2]++;
            curRecordName = list.GetString(0) + Now("GMUpdated");
            curRecordMaxCol = Math.Max(1, list.GetInt32(1));
            curRecord = TextsOf(list, 2);
        }
        onReceived?.Invoke();
        return true;
    }

    static string[] TextsOf(VarList list, int start) => [.. Enumerable.Range(start, list.Count - start).Select(list.GetString)];
}
