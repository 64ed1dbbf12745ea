/*
 * Fills a loading bar from one of three sources: the player's progress in the room,
 * continueProcess after a rejoin, or the local sceneProgress once the battle runs. OnFixedStep
 * chooses through FollowRoom, then Animate moves the shown m_oldProcess towards the target
 * m_process. Once m_continueServer or m_allReady is set, the room is not asked again.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Shows the progress that the room knows of.</summary>
public sealed class VantriLoadingWindow : BattleLoadingWindow
{
    // The number shown follows its target within a second.
    float m_process, m_oldProcess, p, t;
    bool m_allReady, m_continueServer, first = true;

    public Label text = null!;
    public Slider? bar;

    protected override string Tips => "CampLoading";

    protected override void OnShow()
    {
        base.OnShow();
        ShowProcess();
    }

    protected override void OnClose()
    {
        if (m_continueServer) SimClientNetManager.Instance.continueProcess -= SetProcess;
        base.OnClose();
    }

    /// <summary>Never back.</summary>
    public void SetProcess(float process) => m_process = Math.Max(m_process, Math.Min(process, 1));

    protected override void OnFixedStep()
    {
        if (!IsShow) return;
        if (!m_continueServer && !m_allReady && FollowRoom()) return;
        // Set directly, so the target may drop; the shown number does not, because Animate only
        // moves upwards.
        if (NetBattleInfo.Instance.battleState == BattleState.running && !m_continueServer) m_process = GameManager.Instance.sceneProgress;
        Animate();
        CloseWhenPlaying();
    }

    /// <summary>True when the player has come back into a battle that is on its way: what counts then is how far the battle here is behind.</summary>
    bool FollowRoom()
    {
        var room = NetBattleInfo.Instance;
        if (room.battleRoomInfo == null) return false;
        var self = room.selfPlayerItemInRoom;
        if (first && self is { finish: true })
        {
            // Leaves first true, so the next step checks again.
            if (!SimClientNetManager.Instance.continueServer) return false;
            m_continueServer = true;
            SimClientNetManager.Instance.continueProcess += SetProcess;
            (m_oldProcess, m_process, p, t) = (0, 0, 0, 0);
            return true;
        }
        first = false;
        if (self is { finish: false })
        {
            SetProcess(self.progress / 100f);
            return false;
        }
        m_process = 1;
        m_allReady = true;
        loadingEnd.Raise();
        return false;
    }

    void Animate()
    {
        if (m_process > m_oldProcess)
        {
            // With p 0.2, target 0.6 and t 0.5 this gives 0.4. The cap makes it land exactly on
            // the target, and the other branch then starts the next move from there.
            m_oldProcess = float.Lerp(p, m_process, Math.Min(t, 1));
            t += Time.FixedDelta;
            ShowProcess();
        }
        else
        {
            (t, p) = (0, m_oldProcess);
        }
    }

    void ShowProcess()
    {
        text.text = ((int)(m_oldProcess * 100)).ToString();
        bar?.value = m_oldProcess;
    }
}
