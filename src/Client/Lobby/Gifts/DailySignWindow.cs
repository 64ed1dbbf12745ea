using Skarn.Net;

namespace Skarn.Client;

/// <summary>A present to open. It shakes until the server has said what is in it; then the window makes room for that.</summary>
public sealed class DailySignWindow : Window
{
    /// <summary>In seconds: how often it looks whether the present has come.</summary>
    const float Pause = 0.5f;

    readonly PlayerWatch m_Player;
    float startTime, endTime, countDown;
    bool isReceiveDayAward, canEnd;

    public Button signBtn = null!;
    public Label? daySignCountText;
    public Director? satrtSignPlayable, endSignPlayable;
    [TextKey] public string daySignCountFrame = "签到天数:{0}";
    public EventList StartSignEvent = new(), EndSignEvent = new();

    public DailySignWindow() => m_Player = new(OnPlayerChanged, PlayerAttr.isDayAward, PlayerAttr.dayAwardCount);

    protected override void OnInit()
    {
        signBtn.onClick += Sign;
        startTime = (float)(satrtSignPlayable?.Duration ?? 0);
        endTime = (float)(endSignPlayable?.Duration ?? Pause);
    }

    protected override bool OnPreShow()
    {
        NetManager.Instance.SendGetDayBigAward();
        return true;
    }

    protected override void OnShow()
    {
        canEnd = false;
        // All gifts are shown when this window has made room for them.
        ReceiveShowWindow.isHeld = true;
        NetDailySignInfo.Instance.GetDailyBigAwardEvent += OnBigAward;
        m_Player.Begin();
    }

    protected override void OnClose()
    {
        m_Player.End();
        NetDailySignInfo.Instance?.GetDailyBigAwardEvent -= OnBigAward;
        ReceiveShowWindow.isHeld = false;
    }

    static void OnBigAward(string itemId, int amount) => ReceiveShowWindow.Show([new ReceiveRewardItemData(itemId, amount)], null);

    void OnPlayerChanged(QxObject player)
    {
        daySignCountText?.text = TextManager.GetText(daySignCountFrame, (int)player.QueryAttr(PlayerAttr.dayAwardCount));
        if ((bool)player.QueryAttr(PlayerAttr.isDayAward)) OnDelayedDisplay("DailySign");
    }

    void Sign()
    {
        if (!DailySignManager.CanDailySign() || canEnd)
        {
            PopInfoWindow.ShowInfo(TextManager.GetText("DailySigned"));
            return;
        }
        if (!NetDailySignInfo.Instance.SendDayAward()) return;
        StartSignEvent.Raise();
        (canEnd, isReceiveDayAward, countDown) = (true, false, startTime);
        satrtSignPlayable?.Play();
        StartRoutine(WaitForAward());
    }

    /// <summary>The key "DailySign" says that the present has come.</summary>
    public void OnDelayedDisplay(string key)
    {
        if (key == "DailySign") isReceiveDayAward = true;
    }

    Steps WaitForAward()
    {
        while (!isReceiveDayAward || countDown > 0)
        {
            countDown -= Pause;
            yield return Wait.Seconds(Pause);
        }
        EndSignEvent.Raise();
        satrtSignPlayable?.Stop();
        endSignPlayable?.Play();
        yield return Wait.Seconds(endTime);
        TryClose();
    }
}
