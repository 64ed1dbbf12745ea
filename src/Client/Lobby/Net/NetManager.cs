using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// The one connection to the lobby, for the whole run. This file holds its state; the others how it begins (<c>Entry</c>), ends and
/// comes back (<c>Reconnect</c>), what the server tells the player (<c>Notices</c>), and how the services talk through it (<c>Messages</c>).
/// </summary>
public sealed partial class NetManager : Singleton<NetManager>
{
    /// <summary>
    /// What talks with the server for the windows. In this order they hear of changes.
    /// </summary>
    static readonly Action[] Services =
    [
        static () => _ = new NetClientRpcProvider(),
        static () => _ = new NetLetterInfo(),
        static () => _ = new NetAttentionPlayerInfo(),
        static () => _ = new NetSociality(),
        static () => _ = new NetRankInfo(),
        static () => _ = new NetTrainInfo(),
        static () => _ = new NetAdventure(),
        static () => _ = new NetTaskInfo(),
        static () => _ = new NetBattleInfo(),
        static () => _ = new NetBattleManager(),
        static () => _ = new NetQueueInfo(),
        static () => _ = new NetTeamInfo(),
        static () => _ = new NetChatInfo(),
        static () => _ = new NetHeroInfo(),
        static () => _ = new NetOnlineStore(),
        static () => _ = new NetJewelInfo(),
        static () => _ = new NetObtainNoticeInfo(),
        static () => _ = new NetPraise(),
        static () => _ = new NetDailySignInfo(),
        static () => _ = new NetAdInfo(),
        static () => _ = new NetCapitalInfo(),
        static () => _ = new NetAntiIndulgence(),
        static () => _ = new NetPubInfo(),
    ];

    // The pause watchdog writes it too.
    volatile NetStatus mStatus;
    WaitingBox? mWaitingBox;
    bool mIsDisconnected;
    EventErrorArgs? mError;

    public event Action<NetStatus, NetStatus>? onNetStatusChanged;

    public NetStatus status => mStatus;

    public NetClient netClient { get; private set; } = null!;

    /// <summary>The player's own object as the server keeps it. None before the lobby is entered.</summary>
    public QxObject? netMainPlayer => netClient.Receiver.GetGameObj(AccUid);

    /// <summary>Whether the server takes commands of game masters from this player.</summary>
    public bool isGameMaster => (int)(netMainPlayer?.QueryAttr(PlayerAttr.accType) ?? 0) >= 1;

    public DateTime serverTime => netClient.Receiver.serverTime;

    public int GetPing() => netClient.ping;

    protected override void Init()
    {
        Logger.Debug("NetManager.Init");
        var game = GameManager.Instance;
        game.OnAppQuit += OnAppQuit;
        game.OnAppPause += OnAppPause;
        game.OnAppResume += OnAppResume;

        netClient = new();
        netClient.OnConnected += OnConnected;
        netClient.OnConnectFailed += OnConnectFailed;
        netClient.OnError += (_, e) => mError = e;
        netClient.OnDisconnected += (_, _) => mIsDisconnected = true;
        var receiver = netClient.Receiver;
        receiver.OnIdle += OnReceiverIdle;
        receiver.OnFirstShake += OnReceiverFirstShake;
        receiver.OnEntryGame += OnReceiverEntryGame;
        receiver.OnDialog += OnReceiverDialog;
        receiver.OnError += OnReceiverError;
        receiver.OnCustom += OnReceiverCustom;
        receiver.OnInfo += OnReceiverInfo;
        receiver.OnRpcResult += OnReceiverRpcResult;
        regCustomHandler(ServerCustom.resVersionError, OnResVersionError);
        TimeUtility.ServerTime = () => serverTime;
        CoroutineHandler.StartStaticCoroutine(UpdateNetTimer());

        foreach (var make in Services) make();
    }

    protected override void Shut()
    {
        StopPauseWatchdog();
        netClient.Leave();
    }

    Steps UpdateNetTimer()
    {
        while (true)
        {
            Update();
            yield return Wait.FixedStep;
        }
    }

    /// <summary>Hears what has arrived. It runs once a fixed step.</summary>
    public void Update()
    {
        netClient.Update();
        if (status == NetStatus.ingame) ShowSilence();
        // Only now: the server's last words may say why it ends, and one that lets the player in would else seem to come from a line that stands.
        if (mError is { } error)
        {
            mError = null;
            OnError(this, error);
        }
        if (!mIsDisconnected) return;
        mIsDisconnected = false;
        OnDisconnected();
    }

    void ChangeStatus(NetStatus value)
    {
        if (value == mStatus) return;
        var old = mStatus;
        mStatus = value;
        switch (value)
        {
            case NetStatus.unknown when IsReconnecting:
                // Within a second it is tried again.
                break;
            case NetStatus.unknown or NetStatus.ingame or NetStatus.disconnecting:
                CloseWaitingBox();
                break;
            case NetStatus.connecting or NetStatus.login:
                ShowWaitingBox();
                break;
        }
        Listeners.Call(onNetStatusChanged, listener => listener(old, value));
    }

    /// <summary>A battle stands still while nothing comes from the server: players see why.</summary>
    void ShowSilence()
    {
        if (netClient.isSilent) ShowWaitingBox();
        else CloseWaitingBox();
    }

    void ShowWaitingBox()
    {
        if (!mWaitingBox) mWaitingBox = WaitingBox.Show(IsInLobbyOrBattle ? TextManager.GetText("WaitingForServer") : "");
    }

    void CloseWaitingBox()
    {
        if (mWaitingBox) mWaitingBox.Close();
        mWaitingBox = null;
    }
}
