using System.Numerics;
using System.Runtime.InteropServices;

namespace Skarn.Platform;

/// <summary>
/// What a <see cref="Graphic"/> draws with. Positions are in its rectangle's space, UVs run over the texture from its top left.
/// One mesh serves all graphics in turn: it is empty when a graphic is asked, and what it then holds is taken at once.
/// </summary>
public sealed class UiMesh
{
    readonly List<Vertex2D> _vertices = [];
    readonly List<ushort> _indices = [];

    /// <summary>Whether the control around it is switched off.</summary>
    public bool Disabled { get; internal set; }
    /// <summary>Fades and tints of the nodes above, in every colour that <see cref="Pack"/> makes.</summary>
    internal Color Tint { get; set; } = Color.White;
    /// <summary>From the rectangle's space to the canvas.</summary>
    internal Matrix3x2 ToCanvas { get; set; }
    /// <summary>Window pixels for each canvas unit.</summary>
    public float PixelScale { get; internal set; } = 1;
    internal DrawList2D Target { get; set; } = null!;
    internal FlatEffect Effect { get; set; }

    /// <summary>The texture of what is added next; changing it keeps what was added before.</summary>
    public Texture Texture
    {
        get;
        set
        {
            if (field == value) return;
            if (_indices.Count > 0) Flush();
            field = value;
        }
    } = White;

    /// <summary>One white point, for plain colours.</summary>
    public static Texture White { get; } = new(1, 1, [255, 255, 255, 255]) { Name = "White" };

    /// <summary>The corners so far with the current texture: a class that changes another's shape edits them here.</summary>
    public List<Vertex2D> Vertices => _vertices;
    /// <summary>Three for each triangle.</summary>
    public List<ushort> Indices => _indices;

    /// <summary>Takes away what the current texture was to draw.</summary>
    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
    }

    /// <summary>A colour as vertices carry it: faded with the nodes above and premultiplied. Additive colours only add light.</summary>
    public uint Pack(Color color, bool additive = false)
    {
        color *= Tint;
        var alpha = color.A;
        return new Color(color.R * alpha, color.G * alpha, color.B * alpha, additive ? 0 : alpha).Packed;
    }

    public void Quad(Area target, Area uv, uint color)
    {
        Quad(new(new(target.X, target.Y), new(uv.X, uv.Top), color), new(new(target.X, target.Top), new(uv.X, uv.Y), color),
            new(new(target.Right, target.Top), new(uv.Right, uv.Y), color), new(new(target.Right, target.Y), new(uv.Right, uv.Top), color));
    }

    /// <summary>Corners in turn.</summary>
    public void Quad(Vertex2D a, Vertex2D b, Vertex2D c, Vertex2D d)
    {
        var first = _vertices.Count;
        _vertices.Add(a);
        _vertices.Add(b);
        _vertices.Add(c);
        _vertices.Add(d);
        Triangle(first, first + 1, first + 2);
        Triangle(first, first + 2, first + 3);
    }

    public void Triangle(int a, int b, int c)
    {
        _indices.Add((ushort)a);
        _indices.Add((ushort)b);
        _indices.Add((ushort)c);
    }

    /// <summary>Hands what was added to the canvas.</summary>
    internal void Flush()
    {
        // 16-bit indices: a canvas that full shows more than anyone can read.
        if (_indices.Count > 0 && Target.Vertices.Count + _vertices.Count <= ushort.MaxValue)
        {
            var vertices = CollectionsMarshal.AsSpan(_vertices);
            foreach (ref var vertex in vertices) vertex.Position = Vector2.Transform(vertex.Position, ToCanvas);
            Target.Triangles(Texture, vertices, CollectionsMarshal.AsSpan(_indices), Effect);
        }
        Clear();
    }
}
