namespace Skarn.Client;

/// <summary>Lets templates react to its node being shown and hidden.</summary>
public sealed class ActiveBehaviour : Component
{
    public EventList enableActions = new(), disableActions = new();

    protected override void OnEnabled() => enableActions.Raise();
    protected override void OnDisabled() => disableActions.Raise();
}
