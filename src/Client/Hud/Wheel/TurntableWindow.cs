namespace Skarn.Client;

/// <summary>A wheel of fortune for the start wait. It goes by the battle's clock, so whoever comes late sees the rest.</summary>
public sealed class TurntableWindow : Window
{
    /// <summary>Degrees of the last lap.</summary>
    const float LastLap = 360;

    float m_targetAngle;
    bool m_hasStopped;

    /// <summary>Its sectors lie clockwise from the top, as large as the buffers' shares.</summary>
    public Rect turntable = null!;
    public Label tipText = null!;

    /// <summary>The wheel has stopped.</summary>
    public EventList showEffect = new();

    // Seconds of the battle: at full speed, then slower and slower.
    public float turnAroundTime = 3, lastLapTime = 1;

    public void Turn(float targetAngle, string bufferId)
    {
        m_targetAngle = targetAngle;
        tipText.text = TextManager.GetText("turntableBuffer", TextManager.GetText(bufferId));
    }

    protected override void OnFrame()
    {
        var now = MatchTime.currentTime;
        var left = Math.Max(1 - (now - turnAroundTime) / lastLapTime, 0);
        // The last lap begins as fast as the wheel has turned until then.
        SetAngle(m_targetAngle + LastLap * (left > 1 ? 2 * left - 1 : left * left));
        if (left == 0 && !m_hasStopped)
        {
            m_hasStopped = true;
            showEffect.Raise();
        }
        if (now >= MatchTime.waitTime) Close();
    }

    void SetAngle(float angle) => turntable.Node.LocalAngles = new(0, 0, angle);
}
