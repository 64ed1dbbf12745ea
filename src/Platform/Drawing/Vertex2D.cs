using System.Numerics;
using System.Runtime.InteropServices;

namespace Skarn.Platform;

/// <summary>A corner of something flat. The colour is premultiplied: alpha 0 adds light, 1 covers.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex2D(Vector2 position, Vector2 uv, uint color)
{
    public Vector2 Position = position;
    public Vector2 Uv = uv;
    public uint Color = color;
}
