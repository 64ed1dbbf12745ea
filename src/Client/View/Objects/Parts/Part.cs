namespace Skarn.Client;

/// <summary>Marks a piece of a model that can be shown and hidden by its node's name.</summary>
public sealed class Part : Component;
