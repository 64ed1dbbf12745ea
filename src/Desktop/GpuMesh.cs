using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>A mesh in the graphics device's memory.</summary>
sealed unsafe class GpuMesh
{
    const int Float = 0x1406, Byte = 0x1401;

    readonly GpuTrash _trash;
    readonly uint _array, _vertices, _indices;
    readonly int _count;

    public GpuMesh(Mesh mesh, GpuTrash trash)
    {
        _trash = trash;
        _count = mesh.Indices.Length;
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        fixed (Mesh.Vertex* vertices = mesh.Vertices) _vertices = Rlgl.LoadVertexBuffer(vertices, mesh.Vertices.Length * sizeof(Mesh.Vertex), false);
        fixed (ushort* indices = mesh.Indices) _indices = Rlgl.LoadVertexBufferElement(indices, _count * sizeof(ushort), false);
        Attribute(0, 3, Float, nameof(Mesh.Vertex.Position));
        Attribute(1, 3, Float, nameof(Mesh.Vertex.Normal));
        Attribute(2, 3, Float, nameof(Mesh.Vertex.SmoothNormal));
        Attribute(3, 4, Byte, nameof(Mesh.Vertex.Color));
        Attribute(4, 4, Byte, nameof(Mesh.Vertex.Surface));
        Attribute(5, 1, Float, nameof(Mesh.Vertex.Joint));
        Rlgl.DisableVertexArray();
    }

    ~GpuMesh() => _trash.AddMesh(_array, _vertices, _indices);

    static void Attribute(uint location, int count, int type, string field)
    {
        Rlgl.SetVertexAttribute(location, count, type, type == Byte, sizeof(Mesh.Vertex), (int)Marshal.OffsetOf<Mesh.Vertex>(field));
        Rlgl.EnableVertexAttribute(location);
    }

    public void Draw(int copies)
    {
        Rlgl.EnableVertexArray(_array);
        if (copies == 1) Rlgl.DrawVertexArrayElements(0, _count, null);
        else Rlgl.DrawVertexArrayElementsInstanced(0, _count, null, copies);
    }
}
