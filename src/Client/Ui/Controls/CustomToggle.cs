namespace Skarn.Client;

/// <summary>A toggle that lets templates react to on and off apart.</summary>
public sealed class CustomToggle : Toggle
{
    public EventList onIsOn = new(), onIsOff = new();

    protected override void OnStarted()
    {
        onChanged += Tell;
        Tell(isOn);
    }

    void Tell(bool on) => (on ? onIsOn : onIsOff).Raise();
}
