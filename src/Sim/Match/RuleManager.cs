namespace Skarn.Sim;

/// <summary>Starts and ends rules that are made of conditions and actions.</summary>
public sealed class RuleManager : ISimLogic
{
    // Not built yet: configured rules. No battle has any.
}
