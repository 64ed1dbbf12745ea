using Skarn.Sim;

namespace Skarn.Client;

/// <summary>The seconds until the dead local player is back.</summary>
public sealed class ReliveCountDownWindow : Window
{
    const float Step = 0.5f;

    Routine? m_CountDownCoroutie;

    public Label m_timeText = null!;

    /// <summary>Milliseconds; below 0 once it should have happened.</summary>
    public int reliveCountDown => (int)(SimClient.Instance?.mainPlayer?.QueryAttr(Attr.reliveTime) ?? VarData.Null) - SimClientNetManager.Instance.simTick;

    protected override void OnShow()
    {
        if (SimClient.Instance is not { } client) return;
        if (client.mainPlayer != null) Begin();
        else SimClientNetManager.Instance.OnSimClientObjCreate += OnObjectCreated;
    }

    protected override void OnClose()
    {
        if (Application.IsRunning) SimClientNetManager.Instance.OnSimClientObjCreate -= OnObjectCreated;
    }

    void OnObjectCreated(ClientObject obj)
    {
        if (obj == SimClient.Instance?.mainPlayer) Begin();
    }

    void Begin()
    {
        m_CountDownCoroutie?.Stop();
        m_CountDownCoroutie = StartRoutine(CountDown());
    }

    Steps CountDown()
    {
        m_timeText.text = "0";
        while (ISimEngine.Instance != null && IsShow)
        {
            var left = reliveCountDown;
            if (left >= 0) m_timeText.text = (left / 1000 + 1).ToString();
            // The player is heard to be dead a little before the time of the return.
            yield return left < 0 ? null : Wait.Seconds(Step);
        }
        Close();
    }
}
