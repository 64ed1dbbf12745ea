namespace Skarn.Client;

/// <summary>What the player steers the battle with: the stick and the skill buttons.</summary>
public sealed class RockerWindow : Window
{
    public JoyStickControl moveBtn = null!;

    /// <summary>Covers the controls until the battle begins.</summary>
    public Rect? mask;

    protected override void OnShow()
    {
        if (!mask) return;
        mask.Node.Active = MatchTime.currentTime <= MatchTime.waitTime;
        if (mask.Node.Active) StartRoutine(HideMask());
    }

    Steps HideMask()
    {
        while (MatchTime.currentTime <= MatchTime.waitTime) yield return null;
        mask!.Node.Active = false;
    }
}
