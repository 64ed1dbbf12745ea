/*
 * Each press starts one routine that waits, then raises the begin event, the repeated event while
 * the press lasts, and the end event.
 */
namespace Skarn.Client;

/// <summary>A button that, held down, acts again and again. A press that did so is no click.</summary>
public sealed class RepeatButton : Button
{
    Routine? mCoroutine;
    /// <summary>
    /// Cleared by the next press, not by the release, so a click that ends a hold still finds it
    /// set.
    /// </summary>
    bool continueTrigger;

    /// <summary>Seconds.</summary>
    public float triggerStartTime = 0.8f, triggerInterval = 0.1f;
    public EventList onBeginContinueClick = new(), onContinueClick = new(), onEndContinueClick = new();

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        // Otherwise, after two quick presses, the first routine would wake, find the button
        // pressed and repeat alongside the second.
        mCoroutine?.Stop();
        mCoroutine = StartRoutine(Repeat());
    }

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (!continueTrigger) base.OnPointerClick(pointer);
    }

    Steps Repeat()
    {
        continueTrigger = false;
        yield return Wait.Seconds(triggerStartTime);
        if (!isPressed) yield break;
        continueTrigger = true;
        onBeginContinueClick.Raise();
        while (isPressed)
        {
            yield return Wait.Seconds(triggerInterval);
            onContinueClick.Raise();
        }
        onEndContinueClick.Raise();
    }
}
