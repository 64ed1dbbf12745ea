/*
 * Draws quads from one large vertex buffer that is filled like a ring. The constructor sets the
 * vertex layout and a fixed index pattern; Draw copies corners behind the last ones, draws them
 * and moves _used on. Corners must come in fours, since _used / 4 * 6 finds their indices.
 */
using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>Corners that change every frame. They are written one behind the other, so that the device need not wait.</summary>
sealed unsafe class QuadBuffer
{
    /// <summary>
    /// A multiple of 4, so that no quad is split, and small enough that the highest index, 65,531,
    /// fits a ushort.
    /// </summary>
    const int Most = 65_532;
    static readonly int[] Corners = [0, 1, 2, 0, 2, 3];

    readonly uint _array, _vertices;
    int _used;

    public QuadBuffer()
    {
        var indices = new ushort[Most / 4 * 6];
        // Index 8 belongs to quad 1: 8 / 6 * 4 + Corners[2] = 6.
        for (var i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / 6 * 4 + Corners[i % 6]);
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        _vertices = Rlgl.LoadVertexBuffer(null, Most * sizeof(Vertex3D), true);
        fixed (ushort* first = indices) Rlgl.LoadVertexBufferElement(first, indices.Length * sizeof(ushort), false);
        Attribute(0, 3, 0x1406, 0);
        Attribute(1, 2, 0x1406, 12);
        Attribute(2, 4, 0x1401, 20);
        Rlgl.DisableVertexArray();
    }

    static void Attribute(uint location, int count, int type, int offset)
    {
        Rlgl.SetVertexAttribute(location, count, type, type == 0x1401, sizeof(Vertex3D), offset);
        Rlgl.EnableVertexAttribute(location);
    }

    public void Draw(ReadOnlySpan<Vertex3D> corners)
    {
        while (corners.Length > 0)
        {
            var part = corners[..Math.Min(corners.Length, Most)];
            // A part that does not fit behind the rest starts over at 0: with 65,000 used, 600
            // more do.
            if (_used + part.Length > Most) _used = 0;
            fixed (Vertex3D* first = part) Rlgl.UpdateVertexBuffer(_vertices, first, part.Length * sizeof(Vertex3D), _used * sizeof(Vertex3D));
            Rlgl.EnableVertexArray(_array);
            Rlgl.DrawVertexArrayElements(_used / 4 * 6, part.Length / 4 * 6, null);
            _used += part.Length;
            corners = corners[part.Length..];
        }
    }
}
