namespace Skarn.Client;

/// <summary>The battle's clock. Its last seconds are red and bring in an image that counts them.</summary>
public sealed class MatchTimeControl : Component
{
    const int Hour = 3600;

    /// <summary>A pure one could not be read on the dark ground.</summary>
    static readonly Color Red = new(1, 0.35f, 0.35f);

    int m_shownSeconds = -1;

    /// <summary>A text into which the time is put; none shows the time alone.</summary>
    public string m_formatString = "";
    public Label? text;
    public SwitchImage? switchImage;

    /// <summary>The last seconds that are red.</summary>
    public int changeTime = 5;

    protected override void OnStarted()
    {
        text?.touchable = false;
        switchImage?.Enabled = false;
    }

    protected override void OnFixedStep() => RefreshTime(MatchTime.showTime);

    public void RefreshTime(float time)
    {
        if (!text) return;
        var seconds = (int)Math.Min(time, MatchTime.maxShowTime);
        if (seconds == m_shownSeconds) return;
        m_shownSeconds = seconds;
        // There is no place for hours.
        var shown = seconds % Hour;
        var clock = $"{shown / 60}:{shown % 60:00}";
        text.text = "<sprite name=timeIcon>" + (m_formatString == "" ? " " + clock : TextManager.GetText(m_formatString, clock));
        var isLast = seconds < 60 && seconds <= changeTime;
        text.color = isLast ? Red : Color.White;
        if (!isLast || !switchImage || switchImage.Enabled) return;
        switchImage.Enabled = true;
        switchImage.Value = seconds;
    }
}
