namespace Skarn.Client;

/// <summary>Two whole numbers: a cell, or a place in a grid.</summary>
public record struct Int2(int x, int y);
