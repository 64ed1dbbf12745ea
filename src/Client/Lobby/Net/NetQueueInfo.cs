using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The way to a battle: queue for one of its kinds, wait, confirm the match that was found.</summary>
public sealed class NetQueueInfo
{
    static NetQueueInfo() => Application.Ended += static () => Instance = null!;

    public delegate void QueueStateChangedEvent(QueueState state);

    public NetQueueInfo()
    {
        Instance = this;
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
        GameManager.Instance.OnGameStateChanged += OnGameStateChanged;
    }

    public static NetQueueInfo Instance { get; private set; } = null!;

    public event QueueStateChangedEvent? onQueueStateChanged;

    /// <summary>Somebody in the match has confirmed it.</summary>
    public event Action? onReadyChanged;
    public event Action? onSelfReadyChanged;

    /// <summary>When each kind of battle is open. Nobody tells it yet: all are, always.</summary>
    public readonly Dictionary<BattleType, List<OpenTime>> battleOpenDic = [];

    // ---- what the server says

    static QxObject? Player => NetManager.Instance.netMainPlayer;

    static VarData Query(string attribute) => Player?.QueryAttr(attribute) ?? VarData.Null;

    public QueueState queueState => (QueueState)(byte)Query(PlayerAttr.queueState);

    /// <summary>In seconds since 1970.</summary>
    public long queueStartTime => (long)Query(PlayerAttr.queueStartTime);

    public int queueConfirmLeftTime => (int)Query(PlayerAttr.queueConfirmLeftTime);

    public bool selfReady
    {
        get
        {
            var row = Player?.FindRecordRow(PlayerRec.queue_confirm_rec, (int)RecQueueConfirmColumn.uid, NetManager.Instance.AccUid) ?? -1;
            return row >= 0 && (bool)Player!.QueryRecordGridValue(PlayerRec.queue_confirm_rec, row, (int)RecQueueConfirmColumn.ready);
        }
    }

    public int readyCount => Player?.QueryRecordColValues(PlayerRec.queue_confirm_rec, (int)RecQueueConfirmColumn.ready)?.Count(static ready => (bool)ready) ?? 0;

    public int playerCount => Player?.GetRecordRows(PlayerRec.queue_confirm_rec) ?? 0;

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame)
        {
            Player?.AddRecordCallback(PlayerRec.queue_confirm_rec, QueueConfirmRecCallback);
            Player?.AddAttrCallback(PlayerAttr.queueState, QueueStateCallback);
            // The lobby may be open, and who comes back has lost his place.
            OnQueueStateChanged(queueState);
        }
        else if (oldStatus == NetStatus.ingame)
        {
            Player?.RemoveRecordCallback(PlayerRec.queue_confirm_rec, QueueConfirmRecCallback);
            Player?.RemoveAttrCallback(PlayerAttr.queueState, QueueStateCallback);
        }
    }

    void QueueStateCallback(AttrCallbackPara para) => OnQueueStateChanged((QueueState)(byte)para.newValue);

    void OnQueueStateChanged(QueueState state)
    {
        if (GameManager.Instance.curState == GameState.Lobby) RefreshWindow(state);
        onQueueStateChanged?.Invoke(state);
    }

    void QueueConfirmRecCallback(RecordOpPara para)
    {
        if (para is not RecordUpdateGridCallbackPara cell) return;
        if (cell.col == (int)RecQueueConfirmColumn.ready) onReadyChanged?.Invoke();
        var uid = Player?.QueryRecordGridValue(PlayerRec.queue_confirm_rec, cell.row, (int)RecQueueConfirmColumn.uid);
        if (uid == NetManager.Instance.AccUid) onSelfReadyChanged?.Invoke();
    }

    // ---- the windows of the queue

    void OnGameStateChanged(GameState oldState, GameState newState)
    {
        if (newState == GameState.Lobby) RefreshWindow(queueState);
        else CloseAllQueueWindow();
    }

    public void RefreshWindow(QueueState state)
    {
        CloseAllQueueWindow();
        if (state == QueueState.confirm) WindowDatabase.ShowWindow<EnrollReadyWindow>();
        else if (state == QueueState.matching) WindowDatabase.ShowWindow<MatchTimeWindow>(window => window.queueTime = queueStartTime);
        // The queue does not need its window, but without one nobody knows that he is still in a team.
        else NetTeamInfo.Instance.CheckInTeam();
    }

    public void CloseAllQueueWindow()
    {
        WindowDatabase.CloseWindow<MatchTimeWindow>();
        WindowDatabase.CloseWindow<EnrollReadyWindow>();
    }

    // ---- what the player wants

    public void QueueBattle(string battle_type)
    {
        if (NetCustomCountDownManager.SecondsCountDown("QueueBattle")) NetManager.Instance.SendCustom(ClientCustom.queue, "queue", battle_type);
    }

    public void CancelQueue()
    {
        if (NetCustomCountDownManager.HalfSecondsCountDown("CancelQueue")) NetManager.Instance.SendCustom(ClientCustom.queue, "cancel");
    }

    public void ConfirmQueueBattle() => NetManager.Instance.SendCustom(ClientCustom.queue, "confirm");

    /// <summary>Whether the player may queue for that kind. If not, he is told why.</summary>
    public bool CheckStartQueue(string battleType)
    {
        if (GameManager.Instance.curState != GameState.Lobby || Player is not { } player) return false;
        if (NetBattleInfo.Instance.GetBattleItem(battleType) is not { } item) return false;
        if (item.needLevel == NetBattleInfo.Item.NotOpenYet)
        {
            PopInfoWindow.ShowInfo(TextManager.GetText("comingsoontips"));
            return false;
        }
        if (item.needLevel < 1 || (int)player.QueryAttr(PlayerAttr.level) >= item.needLevel) return true;
        PopInfoWindow.ShowInfo(TextManager.GetText("queueLevelLimit", item.needLevel, TextManager.GetText(battleType)));
        return false;
    }

    /// <summary>Whether somebody of that level could queue.</summary>
    public bool CheckCanOpenBattle(BattleType matchType, int level) =>
        NetBattleInfo.Instance.GetBattleItem(matchType.ToString()) is { } item && level >= item.needLevel;

    /// <summary>For another battle of the kind that was played last.</summary>
    public bool QueueBattleAgain()
    {
        var battleType = GameManager.Instance.matchType.ToString();
        if (!CheckStartQueue(battleType)) return false;
        var item = NetBattleInfo.Instance.GetBattleItem(battleType)!;
        if (item.groups < 2 || item.groupPlayers <= 1) QueueBattle(battleType);
        // The server leads those who fought together into one team again.
        else if (!NetTeamInfo.Instance.InTeam()) NetTeamInfo.Instance.CreateTeam(battleType);
        return true;
    }
}
