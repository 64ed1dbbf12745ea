namespace Skarn.Sim;

/// <summary>What happens when a player enters or leaves the area of an item.</summary>
public sealed class ColliderTriggerManager : ISimLogic;
