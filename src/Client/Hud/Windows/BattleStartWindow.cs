namespace Skarn.Client;

/// <summary>The word with which a battle begins.</summary>
public sealed class BattleStartWindow : TimelineWindow
{
    /// <summary>Seconds of the timeline before "go". Where the battle is further already, it begins later.</summary>
    public float countDown;

    protected override void OnPostShow()
    {
        director?.InitialTime = Math.Max(countDown - (MatchTime.waitTime - MatchTime.currentTime), 0);
        base.OnPostShow();
    }
}
