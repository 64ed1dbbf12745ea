namespace Skarn.Client;

/// <summary>Lets templates react to the toggle beside it being on or off, also to how it is at first.</summary>
public sealed class ToggleUIBehaviour : Component
{
    public EventList isOnEvent = new(), isOffEvent = new();

    protected override void OnStarted()
    {
        if (Get<Toggle>() is not { } toggle) return;
        toggle.onChanged += TriggerEvent;
        TriggerEvent(toggle.isOn);
    }

    public void TriggerEvent(bool on) => (on ? isOnEvent : isOffEvent).Raise();
}
