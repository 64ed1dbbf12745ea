namespace Skarn.Client;

/// <summary>Lets something happen once, some seconds after it wakes. Never without a time.</summary>
public sealed class TimeEvent : Component
{
    public float time = 1;
    public EventList timeOutEvent = new();

    protected override void OnStarted()
    {
        if (time > 0) StartRoutine(CountDown());
    }

    Steps CountDown()
    {
        for (var elapsed = 0f; elapsed < time;)
        {
            elapsed += Time.Delta;
            yield return null;
        }
        timeOutEvent.Raise();
    }
}
