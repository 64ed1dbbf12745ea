using Skarn.Net;

namespace Skarn.Client;

// How the connection ends, and how it comes back.
public sealed partial class NetManager
{
    readonly ManualResetEventSlim mPauseWatchdogQuit = new();
    Thread? mPauseWatchdog;
    Routine? mReconnectRoutine;

    // The last thing that went wrong, for the moment in which reconnecting is given up.
    string mAutoReconnectReason = "";

    // Why the server ends the connection, if it says so.
    string? mEndReason;

    /// <summary>A lost connection is given up.</summary>
    public event Action? OnAfterDisconnected;

    bool IsReconnecting => mReconnectRoutine is { IsDone: false };

    static bool IsInLobbyOrBattle => GameManager.Instance.curState >= GameState.Lobby;

    /// <summary>Nothing without a connection that stands.</summary>
    public void Disconnect()
    {
        if (status is not (NetStatus.connected or NetStatus.login or NetStatus.ingame)) return;
        Logger.Debug("断开连接");
        ChangeStatus(NetStatus.disconnecting);
        netClient.Disconnect();
    }

    // ---- it ends

    void OnConnectFailed(object? sender, EventErrorArgs e)
    {
        Logger.Error("Receive.Net:__连接失败！！" + e);
        if (IsReconnecting) mAutoReconnectReason = e.Message;
        else Tell("Error", $"{TextManager.GetText("ConnectFailed")}\r\n{e.Message}");
        ChangeStatus(NetStatus.unknown);
    }

    void OnError(object? sender, EventErrorArgs e)
    {
        Logger.Error("Receive.Net:__网络错误！！" + e.Message);
        ChangeStatus(NetStatus.unknown);
        if (!IsInLobbyOrBattle) return;
        mAutoReconnectReason = e.Message;
        StartAutoReconnect();
    }

    /// <summary>For developers.</summary>
    public void TestError() => OnError(this, new(0, "测试错误"));

    void OnDisconnected()
    {
        Logger.Debug("OnDisconnected:网络连接断开！！");
        if (IsReconnecting)
        {
            ChangeStatus(NetStatus.unknown);
            Logger.Debug("OnDisconnected:重连中！！！");
            return;
        }
        switch (status)
        {
            case NetStatus.disconnecting:
                Logger.Debug("OnDisconnected:主动断开！！");
                AfterDisconnected();
                break;
            case NetStatus.login:
                Logger.Debug("OnDisconnected: status is login.");
                AfterDisconnected();
                break;
            case NetStatus.unknown:
                Logger.Debug("OnDisconnected: status is unknown.");
                break;
            default:
                GiveUp("");
                break;
        }
    }

    void GiveUp(string reason)
    {
        if (GameManager.Instance.inTrainScene)
        {
            AfterDisconnected();
            return;
        }
        Tell("Error", TextManager.GetText("Disconnected") + reason, () =>
        {
            // A pause may have brought another connection while the box stood there.
            if (netClient.Net == null) AfterDisconnected();
        });
    }

    void AfterDisconnected()
    {
        ChangeStatus(NetStatus.unknown);
        Listeners.Call(OnAfterDisconnected, static listener => listener());
        var game = GameManager.Instance;
        var isElsewhere = game.curState != GameState.Login;
        game.ChangeState(GameState.Login);
        // The box that told it has gone with the former state.
        if (isElsewhere && mEndReason is { } reason) Tell("Error", reason);
        mEndReason = null;
    }

    // ---- it comes back

    public void StartAutoReconnect()
    {
        if (IsReconnecting || status is NetStatus.connected or NetStatus.ingame) return;
        Logger.Debug("NetManager: StartAutoReconnect");
        // Who has come without the web API knows nothing better than the address.
        if (ServerId != "") WebGameApiManager.Instance.GetOuter(OnOuter, ServerId);
        // Meanwhile it is tried at the known place: mostly the server is still there, and no answer may come for a minute.
        mReconnectRoutine = CoroutineHandler.StartStaticCoroutine(AutoReconnect());
    }

    /// <summary>The server may have moved.</summary>
    void OnOuter(GetOuterResponse answer)
    {
        if (!IsReconnecting || answer is not { res: 0, outerAddress: not "" }) return;
        var hasMoved = (answer.outerAddress, answer.outerPort) != (OuterAddress, OuterPort);
        (OuterAddress, OuterPort, OuterNetType, Encrypt) = (answer.outerAddress, answer.outerPort, answer.netType, answer.encrypt);
        // An attempt at the former place can last as long as players wait.
        if (hasMoved && status == NetStatus.connecting) Connect();
    }

    Steps AutoReconnect()
    {
        var game = GameManager.Instance;
        var end = Time.Now + (game.curState == GameState.Lobby ? game.reconnectTimeInHall : game.reconnectTimeInBattle);
        while (status is not (NetStatus.connected or NetStatus.ingame) && IsInLobbyOrBattle)
        {
            if (status == NetStatus.unknown)
            {
                if (Time.Now > end)
                {
                    CloseWaitingBox();
                    GiveUp("\r\n" + mAutoReconnectReason);
                    yield break;
                }
                Connect();
            }
            yield return Wait.Seconds(1);
        }
        if (status == NetStatus.unknown) CloseWaitingBox();
    }

    // ---- the program pauses

    void OnAppPause()
    {
        Logger.Debug("NetManager: OnAppPause");
        if (!IsInLobbyOrBattle) return;
        StopPauseWatchdog();
        var patience = GameManager.Instance.disconnectAfterPauseTime;
        mPauseWatchdog = new(() => DisconnectAfterPause(patience)) { IsBackground = true, Name = "Pause watchdog" };
        mPauseWatchdog.Start();
    }

    /// <summary>On a thread of its own: many systems let the main one stand still during a pause.</summary>
    void DisconnectAfterPause(int seconds)
    {
        Logger.Debug("DisconnectAfterPauseThread start, timeout:" + seconds);
        if (mPauseWatchdogQuit.Wait(TimeSpan.FromSeconds(seconds))) return;
        Logger.Debug("DisconnectAfterPauseThread timeout, do disconnect.");
        // Nobody is told: then the end of the connection means nothing, and the resume begins another one.
        mStatus = NetStatus.unknown;
        netClient.Disconnect();
    }

    void StopPauseWatchdog()
    {
        mPauseWatchdogQuit.Set();
        mPauseWatchdog?.Join();
        mPauseWatchdog = null;
        mPauseWatchdogQuit.Reset();
    }

    void OnAppResume()
    {
        Logger.Debug("NetManager: OnAppResume");
        StopPauseWatchdog();
        if (IsInLobbyOrBattle) StartAutoReconnect();
    }

    void OnAppQuit()
    {
        Logger.Debug("NetManager: OnAppQuit");
        Disconnect();
    }
}
