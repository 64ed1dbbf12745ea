using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// The team with which the player goes into battle, as the server keeps it: who is in it, who leads it, who is ready. It opens the team's
/// window, and shows the invitations of others one after the other (<c>NetTeamInfo.Invitations.cs</c>).
/// </summary>
public sealed partial class NetTeamInfo
{
    static NetTeamInfo() => Application.Ended += static () => Instance = null!;

    public delegate void TeamEvent(string uid);
    public delegate void TeamCaptainChangedEvent(string newUid, string oldUid);
    public delegate void PlayerResponseInvite(string uid, bool accepted);

    public enum TeamType
    {
        mini, normal, count,
    }

    public sealed record Item(string uid, bool ready);

    /// <summary>What a window shows of a member.</summary>
    public sealed record ShowItem(
        string uid, bool ready, string name, string comment, int icon, int level, int rankLevel, int displayTitle, PlayerState state, DateTime logoutTime);

    /// <summary>The server says so before it breaks up the team: its window then stays until the battle's room is there.</summary>
    bool matchSuccess;

    public NetTeamInfo()
    {
        Instance = this;
        var net = NetManager.Instance;
        net.onNetStatusChanged += OnNetStatusChanged;
        net.regCustomHandler(ServerCustom.teamInvite, OnTeamInvite);
        net.regCustomHandler(ServerCustom.macthSuccess, OnMatchSuccess);
        net.regCustomHandler(ServerCustom.ResponseInvite, OnResponseInvite);
        net.regCustomHandler(ServerCustom.IgnoreInvite, OnIgnoreInvite);
        net.regCustomHandler(ServerCustom.lastTeamBreak, OnLastTeamBreak);
        GameManager.Instance.OnGameStateChanged += OnGameStateChanged;
        NetAttentionPlayerInfo.Instance.onItemChanged += OnPlayerInfoChanged;
    }

    public static NetTeamInfo Instance { get; private set; } = null!;

    public event TeamEvent? OnAdd;
    public event TeamEvent? OnRemove;
    public event TeamEvent? OnReadyChanged;
    public event Action? OnEnterTeam;
    public event Action? OnLeaveTeam;
    public event TeamCaptainChangedEvent? OnCaptainChanged;
    public event PlayerResponseInvite? OnPlayerResponseInvite;

    static QxObject? Player => NetManager.Instance.netMainPlayer;

    // ---- what the player wants

    public void CreateTeam(string battle_type)
    {
        if (NetCustomCountDownManager.SecondsCountDown("CreateTeam")) Send("create", battle_type);
    }

    public void LeaveTeam()
    {
        if (NetCustomCountDownManager.SecondsCountDown("LeaveTeam")) Send("leave");
    }

    public void KickMember(string uid)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("KickMember")) Send("kick", uid);
    }

    public void TeamReady(bool value)
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("TeamReady")) Send("ready", value);
    }

    static void Send(params ReadOnlySpan<VarData> args) => NetManager.Instance.SendCustom(ClientCustom.team, args);

    // ---- how things stand

    public bool InTeam() => Player is { } player && (string)player.QueryAttr(PlayerAttr.teamUid) != "";

    /// <summary>Who is in a team queues with it: the way there is its window.</summary>
    public bool CheckInTeam()
    {
        if (!InTeam()) return false;
        WindowDatabase.ShowWindow<TeamWindow>();
        return true;
    }

    public string GetTeamCaptain() => Player is { } player ? (string)player.QueryAttr(PlayerAttr.teamCaptain) : "";

    public bool IsTeamCaptain() => Player != null && NetManager.Instance.AccUid == GetTeamCaptain();

    /// <summary>The kind of battle for which the team was made.</summary>
    public string GetTeamBattleType() => Player is { } player ? (string)player.QueryAttr(PlayerAttr.teamBattleType) : "";

    public TeamType GetTeamType()
    {
        var battleType = GetTeamBattleType();
        switch (battleType)
        {
            case nameof(BattleType.VantriDouble):
                return TeamType.mini;
            case nameof(BattleType.VantriCamp):
                return TeamType.normal;
            default:
                Logger.Error("非法的组队战场类型:" + battleType);
                return TeamType.count;
        }
    }

    public bool IsReady() => GetItem(NetManager.Instance.AccUid) is { ready: true };

    /// <summary>The player's own word does not count: the captain begins when all others are ready.</summary>
    public bool IsAllReady() => Player?.ExistsRecord(PlayerRec.team_rec) == true && GetItems().TrueForAll(static item => item.ready || item.uid == NetManager.Instance.AccUid);

    public bool IsTeamMate(string uid) => FindRow(uid) >= 0;

    public List<Item> GetItems() => [.. Enumerable.Range(0, Player?.GetRecordRows(PlayerRec.team_rec) ?? 0).Select(ItemAt)];

    public Item? GetItem(string uid) => FindRow(uid) is >= 0 and var row ? ItemAt(row) : null;

    static Item ItemAt(int row) => new((string)Cell(row, TeamRecColumn.uid), (bool)Cell(row, TeamRecColumn.ready));

    static int FindRow(string uid) => Player?.FindRecordRow(PlayerRec.team_rec, (int)TeamRecColumn.uid, uid) ?? -1;

    static VarData Cell(int row, TeamRecColumn column) => Player!.QueryRecordGridValue(PlayerRec.team_rec, row, (int)column);

    /// <summary>What is known of a member, also when nobody watches him. None for all others.</summary>
    public static NetAttentionPlayerInfo.Item? GetPlayerInfo(string uid)
    {
        if (NetAttentionPlayerInfo.Instance.GetPlayerInfo(uid) is { } known) return known;
        if (FindRow(uid) is not (>= 0 and var row)) return null;
        return new(
            uid, (string)Cell(row, TeamRecColumn.name), "", (int)Cell(row, TeamRecColumn.icon), (int)Cell(row, TeamRecColumn.level),
            (int)Cell(row, TeamRecColumn.rankLevel), 0, (int)Cell(row, TeamRecColumn.displayTitle), PlayerState.inteam, TimeUtility.ServerTime());
    }

    /// <summary>What a window shows of a member; none for all others.</summary>
    public static ShowItem? GenShowData(string uid)
    {
        if (Instance.GetItem(uid) is not { } item) return null;
        var comment = NetSociality.Instance.GetItem(uid)?.comment ?? "";
        return GetPlayerInfo(uid) is { } info
            ? new(uid, item.ready, info.name, comment, info.icon, info.level, info.rankLevel, info.displayTitle, info.state, info.logoutTime)
            : new(uid, item.ready, "", comment, -1, 0, 0, 0, PlayerState.offline, TimeUtility.ServerTime());
    }

    // ---- what the server says

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame)
        {
            Player?.AddAttrCallback(PlayerAttr.teamUid, TeamUidCallback);
            Player?.AddAttrCallback(PlayerAttr.teamCaptain, TeamCaptainCallback);
            Player?.AddRecordCallback(PlayerRec.team_rec, TeamRecCallback);
            // Who comes back has lost his team.
            if (!InTeam()) Leave();
        }
        else if (oldStatus == NetStatus.ingame)
        {
            Player?.RemoveAttrCallback(PlayerAttr.teamUid, TeamUidCallback);
            Player?.RemoveAttrCallback(PlayerAttr.teamCaptain, TeamCaptainCallback);
            Player?.RemoveRecordCallback(PlayerRec.team_rec, TeamRecCallback);
        }
    }

    void TeamUidCallback(AttrCallbackPara para)
    {
        if ((string)para.newValue != "")
        {
            OnEnterTeam?.Invoke();
            NetChatInfo.Instance.ClearShowCategory(NetChatInfo.ShowCategoryType.team);
            WindowDatabase.ShowWindow<TeamWindow>();
            return;
        }
        Leave();
    }

    void Leave()
    {
        if (!matchSuccess) WindowDatabase.CloseWindow<TeamWindow>();
        matchSuccess = false;
        // Answers are for the team that is left, and do not come at all after a reconnect.
        inviteWaitInfoList.Clear();
        OnLeaveTeam?.Invoke();
    }

    void TeamCaptainCallback(AttrCallbackPara para) => OnCaptainChanged?.Invoke((string)para.newValue, (string)para.oldValue);

    void TeamRecCallback(RecordOpPara para)
    {
        switch (para)
        {
            case RecordAddRowCallbackPara added:
                OnAdd?.Invoke((string)Cell(added.row, TeamRecColumn.uid));
                break;
            case RecordRemoveRowCallbackPara removed:
                OnRemove?.Invoke(removed.oldValue.GetString((int)TeamRecColumn.uid));
                break;
            case RecordUpdateGridCallbackPara { col: (int)TeamRecColumn.ready } cell:
                OnReadyChanged?.Invoke((string)Cell(cell.row, TeamRecColumn.uid));
                break;
            case RecordClearCallbackPara:
                OnLeaveTeam?.Invoke();
                break;
        }
    }

    bool OnMatchSuccess(VarList args)
    {
        matchSuccess = true;
        return true;
    }

    static bool OnLastTeamBreak(VarList args)
    {
        PopInfoWindow.ShowInfo(TextManager.GetText("lastTeamBreak"));
        return true;
    }

    void OnGameStateChanged(GameState oldState, GameState newState)
    {
        if (newState == GameState.Lobby && InTeam()) WindowDatabase.ShowWindow<TeamWindow>();
        else WindowDatabase.CloseWindow<TeamWindow>();
    }
}
