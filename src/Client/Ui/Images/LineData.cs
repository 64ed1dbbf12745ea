using System.Numerics;

namespace Skarn.Client;

/// <summary>One line of a <see cref="LineControl"/>. Its ends are shares of the rectangle, (0, 0) the lower left corner.</summary>
public readonly record struct LineData(Vector2 start, Vector2 end, float width, Color color);
