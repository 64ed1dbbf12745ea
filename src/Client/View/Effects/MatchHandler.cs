namespace Skarn.Client;

/// <summary>Lets a scene do something when the battle in it begins and ends.</summary>
public sealed class MatchHandler : Component
{
    public EventList onMatchStart = new();
    public EventList onMatchStop = new();

    protected override void OnCreated()
    {
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStart += onMatchStart.Raise;
        battle.onStop += onMatchStop.Raise;
    }
}
