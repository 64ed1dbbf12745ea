/*
 * Asks the player to confirm a battle that was found, and shows how many have done so and the time
 * left. The button only sends the confirmation; count and own state are redrawn when NetQueueInfo
 * raises its events. The countdown runs locally from the value read in OnShow, and its end
 * triggers nothing here.
 */
namespace Skarn.Client;

/// <summary>A battle was found: who does not confirm it in time loses the place.</summary>
public sealed class EnrollReadyWindow : Window
{
    float leftTime;
    int m_shownSeconds;

    public EnrollPlayerItem playerItem = null!;
    public Label playerCountText = null!, leftTimeText = null!, confirmText = null!;
    public Button confirmButton = null!;

    static NetQueueInfo Queue => NetQueueInfo.Instance;

    protected override void OnInit() => confirmButton.onClick += static () =>
    {
        AnalyticsReporter.ReportEvent(ReportEvent.EnrollConfirm, NetManager.Instance.AccUid);
        Queue.ConfirmQueueBattle();
    };

    protected override void OnShow()
    {
        AnalyticsReporter.ReportEvent(ReportEvent.EnrollReady, NetManager.Instance.AccUid);
        Queue.onReadyChanged += RefreshPlayerCount;
        Queue.onSelfReadyChanged += RefreshSelf;
        // Reset on each opening, because RefreshSelf leaves the button alone while the player's
        // info is missing.
        confirmButton.interactable = true;
        leftTime = Queue.queueConfirmLeftTime;
        // No rounded time is negative, so the first frame is sure to write the text.
        m_shownSeconds = -1;
        RefreshPlayerCount();
        RefreshSelf();
        // Whoever started the program with a hero is asked nothing on the way into the battle.
        if (SelectWindow.startHero != null) Queue.ConfirmQueueBattle();
    }

    protected override void OnClose()
    {
        Queue.onReadyChanged -= RefreshPlayerCount;
        Queue.onSelfReadyChanged -= RefreshSelf;
    }

    void RefreshPlayerCount() => playerCountText.text = TextManager.GetText("EnrollReadyTextCount", Queue.readyCount, Queue.playerCount);

    void RefreshSelf()
    {
        if (NetAttentionPlayerInfo.Instance.GetPlayerInfo(NetManager.Instance.AccUid) is not { } self) return;
        playerItem.nameText.text = TextManager.WithoutTags(self.name);
        playerItem.iconImage.sprite = PlayerIconDatabase.GetIcon(self.icon);
        playerItem.levelText.text = $"{self.level}";
        playerItem.Ready = Queue.selfReady;
        // Follows the queue's state and not the click, so the button closes only once selfReady is
        // set.
        confirmButton.interactable = !Queue.selfReady;
        confirmText.text = TextManager.GetText(Queue.selfReady ? "EnrollReadyReady" : "EnrollReadyNoReady");
    }

    protected override void OnFrame()
    {
        // Stops at zero, so that a late answer brings no negative time.
        leftTime = Math.Max(0, leftTime - Time.Delta);
        // The text is made anew only when the whole second changes: 4.6 and 5.3 both show 5, and
        // from 0.5 down it shows 0.
        var seconds = (int)MathF.Round(leftTime);
        if (seconds == m_shownSeconds) return;
        m_shownSeconds = seconds;
        leftTimeText.text = TextManager.GetText("EnrollReadyCountdown", seconds);
    }
}
