namespace Skarn.Sim;

/// <summary>The big boss: who has the title, its buffer and its count-down.</summary>
public sealed class BossManage : ISimLogic
{
    // Not built yet: the big boss of the last minutes.
}
