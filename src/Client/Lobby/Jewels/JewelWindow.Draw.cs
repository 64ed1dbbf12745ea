using Skarn.Net;

namespace Skarn.Client;

// Draws, and the stage on which they are seen.
public sealed partial class JewelWindow
{
    const string kStage = "jewel_stage", DrawAction = "draw";

    /// <summary>Seconds after which nobody waits for an answer any more. The jewels are shown whenever it comes.</summary>
    const float LongestWait = 8;

    /// <summary>Seconds after the show of what was drawn. Who taps through it must not pay for another draw with one tap too many.</summary>
    const float Pause = 1.5f;

    List<(string JewelId, int Amount)>? mDrawedJewelItems;
    Routine? m_EnterStage, m_Wait;

    void EnterDraw()
    {
        m_jewelDrawUI.Show();
        m_EnterStage = StartRoutine(EnterStage());
    }

    /// <summary>Who leaves the page meanwhile does not come to the stage.</summary>
    Steps EnterStage()
    {
        yield return CoroutineHandler.StartStaticCoroutine(StageManager.LoadStage(kStage));
        if (StageManager.GetStage(kStage) == null) yield break;
        StageManager.EnterStage(kStage, 0);
        background.Active = false;
    }

    void LeaveDraw()
    {
        m_EnterStage?.Stop();
        m_Wait?.Stop();
        StopDraw();
        StageManager.ExitStage(kStage);
        background.Active = true;
    }

    void RequestDraw(JewelDrawType type)
    {
        m_Wait?.Stop();
        if (Net.DrawJewel(type, OnDrawn)) m_Wait = StartRoutine(StopWaiting(LongestWait));
        else m_jewelDrawUI.OnEndDraw();
    }

    Steps StopWaiting(float seconds)
    {
        yield return Wait.Seconds(seconds);
        m_jewelDrawUI.OnEndDraw();
    }

    void OnDrawn(bool isDone, List<(string JewelId, int Amount)>? jewels)
    {
        m_Wait?.Stop();
        mDrawedJewelItems = jewels;
        if (!isDone || StageManager.GetStage(kStage) is not { Node.Active: true })
        {
            EndDraw();
            return;
        }
        m_jewelDrawUI.ShowJumpBtnt();
        StageManager.PlayAction(kStage, DrawAction, OnActionStopped);
    }

    void StopDraw() => StageManager.StopAction(kStage, DrawAction);

    void OnActionStopped(Director? director)
    {
        director?.Stopped -= OnActionStopped;
        EndDraw();
    }

    /// <summary>The window may be closed by now; the jewels are the player's all the same.</summary>
    void EndDraw()
    {
        var jewels = mDrawedJewelItems;
        mDrawedJewelItems = null;
        if (jewels is not { Count: > 0 })
        {
            if (m_jewelDrawUI) m_jewelDrawUI.OnEndDraw();
            return;
        }
        if (m_jewelDrawUI) m_jewelDrawUI.jumpBtn.Node.Active = false;
        var box = new ReceiveRewardJewelBoxData();
        foreach (var (id, amount) in jewels) box.AddData(NetObtainNoticeInfo.GenReceiveRewardData(id, amount, VisualType.jewel) as ReceiveRewardJewelData);
        ReceiveShowWindow.Show([box], () =>
        {
            if (this && IsShow) m_Wait = StartRoutine(StopWaiting(Pause));
        });
    }
}
