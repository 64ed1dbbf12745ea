namespace Skarn.Sim;

/// <summary>The big boss: who has the title, its buffer and its count-down.</summary>
public sealed class BossManage : ISimLogic
{
    /// <summary>Milliseconds that a camp must keep the title to win.</summary>
    public int BigBossCountTime { get; set; } = -1;

    public void StartBigBoss()
    {
        // Not built yet: the big boss of the last minutes.
    }

    public void EndBigBoss()
    {
        // Not built yet: the big boss of the last minutes.
    }
}
