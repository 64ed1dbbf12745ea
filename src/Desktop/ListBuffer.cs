using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>Room for the triangles of one canvas.</summary>
sealed unsafe class ListBuffer
{
    readonly uint _array = Rlgl.LoadVertexArray();
    uint _vertices, _indices;
    int _vertexRoom, _indexRoom;

    public void Fill(DrawList2D list)
    {
        Rlgl.EnableVertexArray(_array);
        if (list.Vertices.Count > _vertexRoom)
        {
            if (_vertices != 0) Rlgl.UnloadVertexBuffer(_vertices);
            _vertexRoom = (int)BitOperations.RoundUpToPowerOf2((uint)list.Vertices.Count);
            _vertices = Rlgl.LoadVertexBuffer(null, _vertexRoom * sizeof(Vertex2D), true);
            Attribute(0, 2, 0x1406, 0);
            Attribute(1, 2, 0x1406, 8);
            Attribute(2, 4, 0x1401, 16);
        }
        if (list.Indices.Count > _indexRoom)
        {
            if (_indices != 0) Rlgl.UnloadVertexBuffer(_indices);
            _indexRoom = (int)BitOperations.RoundUpToPowerOf2((uint)list.Indices.Count);
            _indices = Rlgl.LoadVertexBufferElement(null, _indexRoom * sizeof(ushort), true);
        }
        fixed (Vertex2D* first = CollectionsMarshal.AsSpan(list.Vertices)) Rlgl.UpdateVertexBuffer(_vertices, first, list.Vertices.Count * sizeof(Vertex2D), 0);
        fixed (ushort* first = CollectionsMarshal.AsSpan(list.Indices)) Rlgl.UpdateVertexBufferElements(_indices, first, list.Indices.Count * sizeof(ushort), 0);
    }

    static void Attribute(uint location, int count, int type, int offset)
    {
        Rlgl.SetVertexAttribute(location, count, type, type == 0x1401, sizeof(Vertex2D), offset);
        Rlgl.EnableVertexAttribute(location);
    }
}
