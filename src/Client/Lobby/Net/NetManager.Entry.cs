using Skarn.Net;

namespace Skarn.Client;

// The way into the game: connect, agree on the version, log in, enter.
public sealed partial class NetManager
{
    Routine? mEntryRoutine;

    /// <summary>The server has met this player for the first time.</summary>
    public event Action? OnCreatePlayer;

    // ---- as the login gave them

    /// <summary>The account, which is also the id of the player's own object.</summary>
    public string AccUid { get; private set; } = "";
    /// <summary>Proves that the account is the player's: never to be logged.</summary>
    public string Token { get; private set; } = "";
    public string ServerId { get; private set; } = "";
    public string ServerName { get; private set; } = "";
    public string OuterAddress { get; private set; } = "";
    public int OuterPort { get; private set; } = -1;
    /// <summary>"udp" for reliable UDP, all else is TCP.</summary>
    public string OuterNetType { get; private set; } = "";
    public bool Encrypt { get; private set; }

    /// <summary>False while there is a connection. Otherwise the callback hears how it went, with a text key if that says why.</summary>
    public bool EntryGame(
        string serverId, string serverName, string accUid, string token, string address, int port, string netType, bool encrypt, Action<bool, string> onEntryGame)
    {
        if (status != NetStatus.unknown)
        {
            Logger.Error("Entry game failed, illegal status, " + status);
            return false;
        }
        Logger.Debug("NetManager.EntryGame:" + serverId);
        (ServerId, ServerName, AccUid, Token) = (serverId, serverName, accUid, token);
        (OuterAddress, OuterPort, OuterNetType, Encrypt) = (address, port, netType, encrypt);
        CoroutineHandler.StopStaticCoroutine(mEntryRoutine);
        mEntryRoutine = CoroutineHandler.StartStaticCoroutine(EntryGameRoutine(onEntryGame));
        return true;
    }

    Steps EntryGameRoutine(Action<bool, string> onEntryGame)
    {
        if (!Connect())
        {
            onEntryGame(false, "connectFailed");
            yield break;
        }
        do yield return Wait.Seconds(1);
        while (status is not (NetStatus.ingame or NetStatus.unknown));
        onEntryGame(status == NetStatus.ingame, "");
    }

    /// <summary>False when not even an attempt could begin.</summary>
    bool Connect()
    {
        ChangeStatus(NetStatus.connecting);
        netClient.NetType = OuterNetType.Equals("udp", StringComparison.OrdinalIgnoreCase) ? NetType.Udp : NetType.Tcp;
        netClient.Encrypt = Encrypt;
        // Nothing must go out before the first shake, which brings the key.
        netClient.needPing = false;
        try
        {
            if (netClient.Connect(OuterAddress, OuterPort)) return true;
        }
        catch (Exception e)
        {
            // An address that is none.
            Logger.Exception(e);
        }
        ChangeStatus(NetStatus.unknown);
        return false;
    }

    void OnConnected(object? sender, EventArgs e)
    {
        Logger.Debug("Receive.Net:__连接成功！！");
        ChangeStatus(NetStatus.connected);
    }

    void OnReceiverFirstShake(object? sender, EventFirstShakeArgs e)
    {
        ChangeStatus(NetStatus.login);
        Logger.Debug("Receive.Net:__FirstShake, NeedVersion:" + e.needVersion);
        var game = GameManager.Instance;
        var needVersion = e.needVersion.Trim(' ', '\t');
        var fits = needVersion == "" || needVersion == game.clientVersion;
        netClient.Sender.FirstShake(fits ? 1 : 0);
        if (!fits) Tell("Tips", TextManager.GetText("NeedVersionNotMatch", needVersion, game.clientVersion), () => GetNewClient(game.updateUrl));
        // Also with the wrong version: the server decides.
        netClient.Sender.Login(AccUid, Token, Utils.GetIdentifier(), game.channel, game.clientResVersion, game.clientVersion);
    }

    static void GetNewClient(string page)
    {
        if (page == "") GameManager.Quit();
        else Application.OpenPage(page);
    }

    void OnReceiverEntryGame(object? sender, EventEntryGameArgs e)
    {
        // Whatever was asked before the connection broke is never answered. Services may ask anew as soon as they hear that it is back.
        mRpcWaitItems.Clear();
        // The services find the player's object here, before any window of the lobby opens.
        ChangeStatus(NetStatus.ingame);
        Logger.Debug("Receive.Net__OnReceiverEntryGame");
        netClient.needPing = true;
        // What refused an earlier attempt says nothing about the end of this connection.
        mEndReason = null;
        if (e.newPlayer) Listeners.Call(OnCreatePlayer, static listener => listener());
        var wasInBattle = NetBattleManager.Instance.IsBattleOpen;
        GameManager.Instance.ChangeState(GameState.Lobby);
        if (wasInBattle) CoroutineHandler.StartStaticCoroutine(TellLostBattle());
    }

    /// <summary>The battle's room would have led away from the lobby by then.</summary>
    static Steps TellLostBattle()
    {
        do yield return null;
        while (!SceneLoadManager.IsDone);
        if (GameManager.Instance.curState == GameState.Lobby) PopInfoWindow.ShowInfo(TextManager.GetText("BattleEndedMeanwhile"));
    }
}
