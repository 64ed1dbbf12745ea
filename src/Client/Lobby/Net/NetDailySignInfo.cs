using Skarn.Net;

namespace Skarn.Client;

/// <summary>The surprise of the day.</summary>
public sealed class NetDailySignInfo
{
    /// <summary>Why the server gives none.</summary>
    public enum DailySignError { HasSigned, DrawProbabilityError, AddItemError }

    static NetDailySignInfo() => Application.Ended += static () => Instance = null!;

    public NetDailySignInfo()
    {
        Instance = this;
        NetManager.Instance.regCustomHandler(ServerCustom.GetDayBigAward, OnGetDayBigAward);
    }

    public static NetDailySignInfo Instance { get; private set; } = null!;

    /// <summary>What the day of the week has brought: an item and its amount.</summary>
    public event Action<string, int>? GetDailyBigAwardEvent;

    /// <summary>False when it has just been asked for.</summary>
    public bool SendDayAward()
    {
        if (!NetCustomCountDownManager.SecondsCountDown("SendDayAward")) return false;
        NetManager.Instance.SendCustom(ClientCustom.dayAward);
        return true;
    }

    bool OnGetDayBigAward(VarList args)
    {
        GetDailyBigAwardEvent?.Invoke(args.GetString(0), args.GetInt32(1));
        return true;
    }
}
