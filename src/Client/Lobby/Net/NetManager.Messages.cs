using Skarn.Net;

namespace Skarn.Client;

// How the services of the lobby talk with the server. All argument lists are released after the call: copy what is kept.
public sealed partial class NetManager
{
    readonly List<Func<VarList, bool>>[] mCustomCallbackes = [.. Enum.GetValues<ServerCustom>().Select(static _ => new List<Func<VarList, bool>>())];
    readonly Dictionary<long, Action<VarList>> mRpcWaitItems = [];
    long mRpcSerial;

    /// <summary>The handler says whether it has dealt with the message. False when it is registered already.</summary>
    public bool regCustomHandler(ServerCustom id, Func<VarList, bool> handler)
    {
        var handlers = mCustomCallbackes[(int)id];
        if (handlers.Contains(handler)) return false;
        handlers.Add(handler);
        return true;
    }

    public void unregCustomHandler(ServerCustom id, Func<VarList, bool> handler) => mCustomCallbackes[(int)id].Remove(handler);

    void OnReceiverCustom(object? sender, EventCustomArgs e)
    {
        if (e.customId >= mCustomCallbackes.Length) return;
        var handlers = mCustomCallbackes[e.customId];
        // Handlers come and go meanwhile: who goes hears nothing more, who comes hears the next message.
        foreach (var handler in handlers.ToArray())
            if (handlers.Contains(handler)) handler(e.args);
    }

    public void SendCustom(ClientCustom id, VarList args) => netClient.Sender.Custom((byte)id, args);

    public void SendCustom(ClientCustom id, params ReadOnlySpan<VarData> args)
    {
        var list = VarList.Of(args);
        SendCustom(id, list);
        list.Release();
    }

    /// <summary>Asks something. Outside the game nothing is sent, and the callback is never called.</summary>
    public void Rpc(ClientRpc id, VarList args, Action<VarList>? callback = null)
    {
        if (status != NetStatus.ingame) return;
        var serial = -1L;
        if (callback != null) mRpcWaitItems[serial = ++mRpcSerial] = callback;
        netClient.Sender.Rpc((short)id, serial, args);
    }

    public void Rpc(ClientRpc id, Action<VarList>? callback, params ReadOnlySpan<VarData> args)
    {
        var list = VarList.Of(args);
        Rpc(id, list, callback);
        list.Release();
    }

    void OnReceiverRpcResult(object? sender, EventRpcResultArgs e)
    {
        if (mRpcWaitItems.Remove(e.rpcSerial, out var callback)) callback(e.args);
    }

    public void SendBattleStepResult(int step, string result) => netClient.Sender.frameStepResult(step, result);

    public void SendBattleResult(string result) => netClient.Sender.frameResult(result);

    public void LeaveMatchByDifVersion() => Logger.Debug("战场版本不同，强制离开比赛");
}
