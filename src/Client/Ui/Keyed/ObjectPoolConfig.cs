namespace Skarn.Client;

/// <summary>A template under its key, and how many of it are made ahead where somebody does so.</summary>
public record struct ObjectPoolConfig(string key, Node? prefab, int count);
