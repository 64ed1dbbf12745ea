/*
 * Keeps an indicator on the big boss and drives the count-down bar. BossVisualManage opens and
 * closes the window and calls OnUpdate, which compares the boss remembered here with the one in
 * BossRuntimeData and lets SetBoss adjust the indicator when they differ.
 */
namespace Skarn.Client;

/// <summary>Shows where the big boss is and, towards the end, how soon it wins.</summary>
public sealed class BossMapWindow : Window
{
    int m_bossIndicatorId = IndicatorManager.ERROR_ID;
    ClientObject? m_boss;

    public BossTimeCountdown m_timeCountdown = null!;

    protected override void OnInit() => m_timeCountdown.visible = false;

    /// <summary>
    /// Takes the indicator away with the window; with no boss remembered, the next opening adds it
    /// anew.
    /// </summary>
    protected override void OnClose() => SetBoss(null);

    /// <summary>In each step of the battle.</summary>
    public void OnUpdate()
    {
        if (m_boss != BossRuntimeData.bossClientObject) SetBoss(BossRuntimeData.bossClientObject);
        if (m_boss == null) return;
        var elapsed = MatchTime.currentTime - BossRuntimeData.startTime;
        if (IndicatorManager.current is { } indicators)
        {
            // Nobody hunts his own people.
            indicators.SetVisible(m_bossIndicatorId, !BossRuntimeData.isTeammate);
            indicators.SetPosition(m_bossIndicatorId, BossRuntimeData.bossPosition);
            indicators.SetProgress(m_bossIndicatorId, BossTimeCountdown.Share(elapsed, BossRuntimeData.winTime));
        }
        // With a notice time of 40 and a win time of 60, the bar appears at 40 and at 45 is filled
        // to 5 / 20, while the indicator already shows 45 / 60.
        m_timeCountdown.visible = elapsed >= BossRuntimeData.noticeTime;
        m_timeCountdown.UpdateTime(elapsed - BossRuntimeData.noticeTime, BossRuntimeData.winTime - BossRuntimeData.noticeTime);
    }

    void SetBoss(ClientObject? boss)
    {
        // When the title passes straight from one player to another the indicator stays; adding a
        // second would lose the id of the first, which could then not be removed.
        if (boss == null) IndicatorManager.current?.Remove(m_bossIndicatorId);
        else if (m_boss == null) m_bossIndicatorId = IndicatorManager.current?.Add("boss") ?? IndicatorManager.ERROR_ID;
        m_boss = boss;
        m_timeCountdown.visible = false;
        if (boss == null) return;
        m_timeCountdown.icon = BossRuntimeData.bossPlayerIcon;
        PlayEffect();
    }

    public void PlayEffect() => IndicatorManager.current?.PlayEffect(m_bossIndicatorId, "ui_damowang");
}
