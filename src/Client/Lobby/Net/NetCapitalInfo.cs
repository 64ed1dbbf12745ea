/*
 * Gives the player's amount of a currency, read from his attributes at each call, and its limit,
 * kept from the server's last message about limits. The constructor registers the handler for that
 * message, so NetManager's instance must exist before it.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>How much the player has of each currency, and can have.</summary>
public sealed class NetCapitalInfo
{
    static NetCapitalInfo() => Application.Ended += static () => Instance = null!;

    readonly Dictionary<CapitalType, long> capitalLimitDic = [];

    public NetCapitalInfo()
    {
        Instance = this;
        NetManager.Instance.regCustomHandler(ServerCustom.CapitalLimit, OnCapitalLimit);
    }

    public static NetCapitalInfo Instance { get; private set; } = null!;

    public long GetCapitalValue(CapitalType type) => NetManager.Instance.netMainPlayer is { } player ? (long)player.QueryAttr(CapitalName.Get(type)) : 0;

    public long GetCapitalMaxlimit(CapitalType type) => capitalLimitDic.GetValueOrDefault(type, long.MaxValue / 2);

    /// <summary>How many there are, then pairs of currency and limit.</summary>
    bool OnCapitalLimit(VarList args)
    {
        capitalLimitDic.Clear();
        // Takes the smaller of what is announced and what is there. Five values that announce 2
        // pairs give 3, so pairs at 1 and 3; with four values it is 2, and the cut pair is left
        // out.
        var end = Math.Min(args.Count - 2, 2L * args.GetInt32(0));
        for (var pair = 1; pair <= end; pair += 2) capitalLimitDic[(CapitalType)args.GetInt32(pair)] = args.GetInt64(pair + 1);
        return true;
    }
}
