using Skarn.Net;

namespace Skarn.Client;

/// <summary>Does what the server asks this client for, and reports back. The player is not asked.</summary>
public sealed class NetClientRpcProvider
{
    static NetClientRpcProvider() => Application.Ended += static () => Instance = null!;

    public NetClientRpcProvider()
    {
        Instance = this;
        NetManager.Instance.regCustomHandler(ServerCustom.rpc, OnCustomRpc);
    }

    public static NetClientRpcProvider Instance { get; private set; } = null!;

    static bool OnCustomRpc(VarList args)
    {
        // Not built yet: who helps players gets their log, and can let their client play a battle again.
        if (args.GetString(1) == "querySysInfo") NetManager.Instance.SendCustom(ClientCustom.rpcResult, args.GetInt64(0), true, Utils.GetSysInfo());
        return true;
    }
}
