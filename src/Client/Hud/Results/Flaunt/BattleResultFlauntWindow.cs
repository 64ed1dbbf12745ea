namespace Skarn.Client;

/// <summary>What a battle has brought the player. The result of all players follows it.</summary>
public sealed class BattleResultFlauntWindow : FlauntWindow
{
    protected override FlauntWindowData CreateData() => new BattleResultFlauntWindowData(this);

    protected override bool OnPreShow()
    {
        if (BattleEndManager.result?.GetPlayerItem() != null) return true;
        // The next one says what is missing.
        WindowDatabase.ShowWindow<BattleResultWindow>();
        return false;
    }
}
