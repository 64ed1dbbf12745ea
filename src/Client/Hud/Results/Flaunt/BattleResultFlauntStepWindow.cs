namespace Skarn.Client;

/// <summary>How the escape mode ended for the player, and what it brought. It leads home or into the next battle.</summary>
public sealed class BattleResultFlauntStepWindow : FlauntWindow
{
    protected override FlauntWindowData CreateData() => new BattleResultFlauntStepWindowData(this);

    protected override bool OnPreShow()
    {
        if (SimClientManager.stepResult?.playerInfo != null) return true;
        ResultExit.Return(this);
        return false;
    }
}
