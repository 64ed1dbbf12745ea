namespace Skarn.Client;

/// <summary>How far a battle room has come. The server decides.</summary>
public enum BattleState : byte
{
    /// <summary>There is no room.</summary>
    unknow = 0,
    selectHero = 1,
    selectSkin = 2,
    loading = 3,
    waitStart = 4,
    running = 5,
    waitStop = 6,
    close = 7,
}
