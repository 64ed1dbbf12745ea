using System.Numerics;
using System.Runtime.InteropServices;

namespace Skarn.Platform;

/// <summary>A corner of a sprite, ribbon or particle in the world. The colour is premultiplied: alpha 0 adds light, 1 covers.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex3D(Vector3 position, Vector2 uv, uint color)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;
    public uint Color = color;
}
