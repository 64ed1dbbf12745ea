using Skarn.Net;

namespace Skarn.Client;

/// <summary>Whether players can watch an advert now, and the request for what it brings.</summary>
public sealed class NetAdInfo
{
    int m_adCountDownTime;

    static NetAdInfo() => Application.Ended += static () => Instance = null!;

    public NetAdInfo() => Instance = this;

    public static NetAdInfo Instance { get; private set; } = null!;

    /// <summary>Seconds from one advert to the next, for the advert service.</summary>
    public int SetCountDown { set => m_adCountDownTime = value; }

    public void UseAdCapital(CapitalType type)
    {
        if (GameManager.Instance.curState != GameState.Lobby || NetQueueInfo.Instance.queueState != QueueState.none)
            PopInfoWindow.ShowInfo(TextManager.GetText("seeAdStateError"));
    }

    public void SendAdDrawAward(CapitalType type)
    {
        if (!NetCustomCountDownManager.HalfSecondsCountDown("SendADAward") || NetManager.Instance.netMainPlayer is not { } player) return;
        if ((long)player.QueryAttr(CapitalName.Get(type)) <= 0)
        {
            Logger.Debug($"send AdDrawAward fail: no capital {type}");
            return;
        }
        Logger.Debug($"send AdDrawAward :{type}");
        NetManager.Instance.SendCustom(ClientCustom.adervice, $"{type}");
    }
}
