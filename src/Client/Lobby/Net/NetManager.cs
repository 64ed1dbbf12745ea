using Skarn.Net;

namespace Skarn.Client;

/// <summary>The connection to the lobby.</summary>
// Not built yet: players meet nobody. Only what battles need of it stands here.
public sealed class NetManager : Singleton<NetManager>
{
    readonly List<(ServerCustom Id, Func<VarList, bool> Handler)> mCustomCallbackes = [];

    public NetClient netClient { get; private set; } = null!;
    public NetStatus status { get; private set; }

    /// <summary>The account, which is also the player's uid in battles.</summary>
    public string AccUid => "";

    /// <summary>The player's own object as the server keeps it. None before the lobby is entered.</summary>
    public QxObject? netMainPlayer { get; set; }

    protected override void Init()
    {
        netClient = new();
        netClient.Receiver.OnCustom += OnCustom;
        netClient.Receiver.OnEntryGame += (_, _) => status = NetStatus.ingame;
        _ = new NetBattleInfo();
        _ = new NetBattleManager();
    }

    void OnCustom(object? sender, EventCustomArgs e)
    {
        foreach (var (id, handler) in mCustomCallbackes.ToArray())
            if ((byte)id == e.customId) handler(e.args);
    }

    /// <summary>False when the handler is there already.</summary>
    public bool regCustomHandler(ServerCustom id, Func<VarList, bool> handler)
    {
        if (mCustomCallbackes.Contains((id, handler))) return false;
        mCustomCallbackes.Add((id, handler));
        return true;
    }

    public void unregCustomHandler(ServerCustom id, Func<VarList, bool> handler) => mCustomCallbackes.Remove((id, handler));

    public bool SendBattleStepResult(int step, string result) => netClient.Sender.frameStepResult(step, result);

    public bool SendBattleResult(string result) => netClient.Sender.frameResult(result);

    public void LeaveMatchByDifVersion() => Logger.Debug("战场版本不同，强制离开比赛");
}
