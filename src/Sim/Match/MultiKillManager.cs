namespace Skarn.Sim;

/// <summary>Counts kills and streaks of kills.</summary>
public sealed class MultiKillManager : ISimLogic
{
    // Not built yet: kill counts and the notices of streaks.
}
