using System.Numerics;
using System.Runtime.InteropServices;

namespace Skarn.Platform;

/// <summary>Triangles with colours of their own. Below 65,536 vertices; outward faces wind clockwise by the cross-product rule.</summary>
public sealed class Mesh : Asset
{
    [StructLayout(LayoutKind.Sequential)]
    public struct Vertex
    {
        public Vector3 Position;
        public Vector3 Normal;
        /// <summary>For the outline: the same at all corners that share a place.</summary>
        public Vector3 SmoothNormal;
        public uint Color;
        /// <summary>Occlusion, gloss, glow, outline width: 0 to 255 each.</summary>
        public uint Surface;
        public float Joint;
    }

    public required Vertex[] Vertices { get; init; }
    public required ushort[] Indices { get; init; }

    /// <summary>A ball that holds all vertices.</summary>
    public (Vector3 Center, float Radius) Bounds => _bounds ??= FindBounds();
    (Vector3, float)? _bounds;

    (Vector3, float) FindBounds()
    {
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (var vertex in Vertices) (low, high) = (Vector3.Min(low, vertex.Position), Vector3.Max(high, vertex.Position));
        var center = (low + high) / 2;
        return (center, Vertices.Length == 0 ? 0 : Vertices.Max(vertex => (vertex.Position - center).Length()));
    }

    public object? Handle { get; set; }
}
