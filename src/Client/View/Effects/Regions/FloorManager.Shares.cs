/*
 * Works out what share of the floors the blue camp holds and tells the camp window when it crosses
 * a limit. BeginShares takes the totals from a new scene; after that OnFixedStep compares blue's
 * count with m_curBlueCount and hands a change to CalculationFloor, which turns it into percent
 * and decides on reminder, danger and relief. CheckFinalBattle comes before this in a step,
 * because m_FinalBattle silences danger and relief. The window arrives through a callback, so the
 * code allows for its absence.
 */
using Skarn.Sim;

namespace Skarn.Client;

public sealed partial class FloorManager
{
    CampFloorWindow? m_campFloorWindow;

    int m_allFloorCount, m_curBlueCount;

    /// <summary>Of the blue camp, as shown.</summary>
    int m_CurPercent = 50;

    /// <summary>Seconds before the end.</summary>
    int m_finalTime;

    /// <summary>When players last heard of danger or relief, in seconds of the battle.</summary>
    float m_EnterRemindTime = -1;

    /// <summary>The final battle is on; players have been told of it.</summary>
    bool m_FinalBattle, m_IsFinalEvent;

    /// <summary>Players have heard just now who falls behind.</summary>
    bool m_RemindCd;

    /// <summary>
    /// Blue's count is taken over here so that the next step does not mistake it for floors
    /// changing hands. Refresh is repeated for a window that opened before the scene and has an
    /// older total.
    /// </summary>
    void BeginShares(ClientObject scene, MatchFightConfig rules)
    {
        (m_finalTime, m_allFloorCount) = (rules.finalTime, rules.allFloorCount);
        m_curBlueCount = (int)scene.QueryAttr(Attr.floorOccupyCountCamp_0);
        if (m_campFloorWindow) Refresh(m_campFloorWindow);
    }

    void ShowWindow()
    {
        WindowDatabase.ShowWindow<CampFloorWindow>(window =>
        {
            m_campFloorWindow = window;
            Refresh(window);
        });
    }

    void Refresh(CampFloorWindow window)
    {
        window.allFloorCount = m_allFloorCount;
        window.RefreshFloorData();
    }

    static void CloseWindow() => WindowDatabase.CloseWindow<CampFloorWindow>();

    void BlueWillWinAttrCallback(AttrCallbackPara change) => m_campFloorWindow?.FinalShow(CampType.Blue, (bool)change.newValue);

    void RedWillWinAttrCallback(AttrCallbackPara change) => m_campFloorWindow?.FinalShow(CampType.Red, (bool)change.newValue);

    protected override void OnFixedStep()
    {
        if (m_Scene == null) return;
        CheckFinalBattle();
        var blue = (int)m_Scene.QueryAttr(Attr.floorOccupyCountCamp_0);
        if (blue == m_curBlueCount) return;
        var grows = m_curBlueCount < blue;
        m_curBlueCount = blue;
        CalculationFloor(blue, grows);
    }

    void CheckFinalBattle()
    {
        var left = MatchTime.leftTime;
        if (m_IsFinalEvent || left == 0 || m_finalTime == 0 || left > m_finalTime) return;
        // Set before the wait below: from now on danger and relief no longer move
        // m_EnterRemindTime, so they cannot prolong it. With remindLeastTime 10 and danger told at
        // second 100, the window hears of the final battle at second 110 at the earliest.
        m_FinalBattle = true;
        // Two messages at once would not be read.
        if (MatchTime.currentTime - m_EnterRemindTime < database!.remindLeastTime) return;
        m_campFloorWindow?.FinalBattle = true;
        m_IsFinalEvent = true;
    }

    void CalculationFloor(int blueFloor, bool addChange)
    {
        if (m_allFloorCount == 0) return;
        var former = m_CurPercent;
        m_CurPercent = ShareOfBlue(blueFloor, (int)m_Scene!.QueryAttr(Attr.floorOccupyCountCamp_1), m_allFloorCount);
        if (m_campFloorWindow is not { } window) return;
        window.FloorChange(blueFloor, m_CurPercent);

        // What one camp wins the other loses.
        var (winner, loser) = addChange ? (former, 100 - former) : (100 - former, former);
        var (newWinner, newLoser) = addChange ? (m_CurPercent, 100 - m_CurPercent) : (100 - m_CurPercent, m_CurPercent);
        var remind = database!.floorPercentRemind;
        if (!m_RemindCd && FallsTo(remind.percent))
        {
            window.Remind = true;
            m_RemindCd = true;
            CoroutineHandler.StartStaticCoroutine(WaitRemind(remind.cd));
        }
        if (former == 0 || m_FinalBattle) return;
        var isRelief = winner < database.riskReliefPercent && newWinner >= database.riskReliefPercent;
        var isDanger = FallsTo(database.dangerPercent);
        if (isRelief) window.RiskRelief = true;
        if (isDanger) window.Danger = true;
        if (isRelief || isDanger) m_EnterRemindTime = MatchTime.currentTime;

        // True only in the step that crosses the limit: with 30, a fall from 31 to 29 counts, one
        // from 30 to 29 does not.
        bool FallsTo(int percent) => newLoser <= percent && loser > percent;
    }

    /// <summary>In percent. Half is shown only when both have the same; the larger share is rounded down.</summary>
    public static int ShareOfBlue(int blue, int red, int all)
    {
        var percent = blue * 100 / all;
        // Division rounds down, so a smaller share is taken as the rest of the larger. Of 300
        // floors, blue 149 and red 151 give 49, then 100 - 50 = 50, and the sign of 149 - 150
        // makes it 49.
        if (percent <= 49) percent = 100 - red * 100 / all;
        return percent != 50 ? percent : 50 + Math.Sign(blue - all / 2);
    }

    Steps WaitRemind(float seconds)
    {
        yield return Wait.Seconds(seconds);
        m_RemindCd = false;
    }
}
