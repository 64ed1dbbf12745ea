namespace Skarn.Client;

/// <summary>Runs what the template lists whenever the value changes.</summary>
public sealed class BindActionToTamricEvent : KeyBinder
{
    public EventList onAction = new();

    protected override bool PullsWhenBound => false;

    // Not when it wakes either.
    protected override void OnCreated() { }

    protected override void Pull(IBindableDataProvider provider) => onAction.Raise();
}
