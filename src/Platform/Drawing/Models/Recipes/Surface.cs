using System.Numerics;

namespace Skarn.Platform;

/// <summary>The skin of one part while it is built. Triangles may wind either way: the normals say which side is out.</summary>
sealed class Surface(float detail)
{
    public List<(Vector3 Position, Vector3 Normal)> Points { get; } = [];
    public List<int> Indices { get; } = [];
    public float Detail => detail;

    /// <summary>How many pieces a round thing of that radius is cut into.</summary>
    public int Segments(float radius, int least) => Math.Max(least, (int)(MathF.Sqrt(radius) * 3.4f * detail) + least / 2);

    public int Add(Vector3 position, Vector3 normal)
    {
        Points.Add((position, normal));
        return Points.Count - 1;
    }

    public void Triangle(int a, int b, int c) => Indices.AddRange([a, b, c]);

    public void Quad(int a, int b, int c, int d) => Indices.AddRange([a, b, c, a, c, d]);

    /// <summary>A net of columns and rows; both ends of each belong to it.</summary>
    public void Grid(int columns, int rows, Func<int, int, (Vector3 Position, Vector3 Normal)> at)
    {
        var first = Points.Count;
        for (var row = 0; row <= rows; row++)
            for (var column = 0; column <= columns; column++) Points.Add(at(column, row));
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                var corner = first + row * (columns + 1) + column;
                Quad(corner, corner + 1, corner + columns + 2, corner + columns + 1);
            }
        }
    }
}
