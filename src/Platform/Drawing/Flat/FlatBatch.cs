using System.Numerics;
using System.Runtime.InteropServices;

namespace Skarn.Platform;

/// <summary>
/// Collects flat pictures for one camera and hands them to the graphics device in as few draws as their textures allow.
/// </summary>
public sealed class FlatBatch
{
    const int MostVertices = 65_536;

    readonly List<Vertex3D> _vertices = [];
    readonly Vector4[] _view = new Vector4[4];
    IGraphics _graphics = null!;
    DrawState _state;
    Texture _texture = Texture.White;
    Material? _special;
    Vector4 _tint;
    Vector2 _offset;

    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }
    public Vector3 Forward { get; private set; }

    internal void Begin(IGraphics graphics, Camera camera, ReadOnlySpan<Vector4> view, DrawState state)
    {
        _graphics = graphics;
        view.CopyTo(_view);
        _state = state;
        var rotation = camera.Node.Rotation;
        Right = Vector3.Transform(Vector3.UnitX, rotation);
        Up = Vector3.Transform(Vector3.UnitY, rotation);
        Forward = Vector3.Transform(Vector3.UnitZ, rotation);
    }

    /// <summary>What the next quads are painted with. The material's texture, tint, offset and glow are worked into them.</summary>
    public void Use(Texture texture, Material? material = null)
    {
        texture = material?.Texture ?? texture;
        var special = material?.Shader is null ? null : material;
        if (texture != _texture || special != _special) Flush();
        _texture = texture;
        _special = special;
        var tint = material?.Tint ?? Color.White;
        var cover = tint.A * (material?.Alpha ?? 1);
        _tint = new(tint.R * cover, tint.G * cover, tint.B * cover, cover * (1 - (material?.Glow ?? 0)));
        _offset = material?.TextureOffset ?? default;
    }

    /// <summary>Corners in turn: lower left, upper left, upper right, lower right. Colours are not premultiplied yet.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Area uv, Color color) => Quad(a, b, c, d, uv, color, color);

    /// <summary>Left and right side in colours of their own.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Area uv, Color left, Color right)
    {
        if (_vertices.Count + 4 > MostVertices) Flush();
        uint from = Pack(left), to = Pack(right);
        float x = uv.X + _offset.X, y = uv.Y + _offset.Y;
        _vertices.Add(new(a, new(x, y + uv.Height), from));
        _vertices.Add(new(b, new(x, y), from));
        _vertices.Add(new(c, new(x + uv.Width, y), to));
        _vertices.Add(new(d, new(x + uv.Width, y + uv.Height), to));
    }

    uint Pack(Color color) =>
        new Color(color.R * color.A * _tint.X, color.G * color.A * _tint.Y, color.B * color.A * _tint.Z, color.A * _tint.W).Packed;

    internal void Flush()
    {
        if (_vertices.Count == 0) return;
        var shader = _special?.Shader ?? FlatShaders.Plain;
        _graphics.Use(shader, _state);
        _graphics.Set(Inputs.View, _view);
        _graphics.Set(Inputs.Picture, _texture);
        _special?.Apply(_graphics, shader);
        _graphics.DrawQuads(CollectionsMarshal.AsSpan(_vertices));
        _vertices.Clear();
    }
}
