namespace Skarn.Sim;

/// <summary>A configured rule.</summary>
public abstract class RuleTrigger;
