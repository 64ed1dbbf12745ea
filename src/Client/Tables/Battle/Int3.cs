namespace Skarn.Client;

/// <summary>A place in the scene in whole units.</summary>
public record struct Int3(int x, int y, int z);
