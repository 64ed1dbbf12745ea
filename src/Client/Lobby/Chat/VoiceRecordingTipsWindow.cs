/*
 * Moves a slider from 0 to 60 in fixed time steps, beginning whenever the component is enabled;
 * the value is the seconds gone by, and the routine ends after the minute.
 */
namespace Skarn.Client;

/// <summary>How much of the longest recording is used up.</summary>
public sealed class VoiceRecordingTipsWindow : Component
{
    const float Longest = 60;       // seconds

    public Slider tickdownSlider = null!;

    protected override void OnEnabled() => StartRoutine(Count());

    Steps Count()
    {
        (tickdownSlider.minValue, tickdownSlider.maxValue) = (0, Longest);
        for (var elapsed = 0f; elapsed < Longest;)
        {
            yield return Wait.FixedStep;
            tickdownSlider.value = elapsed += Time.FixedDelta;
        }
    }
}
