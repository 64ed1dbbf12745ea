using System.Numerics;
using System.Runtime.InteropServices;

namespace Skarn.Platform;

/// <summary>
/// Collects flat pictures for one camera and hands them to the graphics device in as few draws as their textures allow.
/// </summary>
public sealed class FlatBatch
{
    const int MostVertices = 65_532;
    static readonly Area Whole = new(0, 0, 1, 1);

    readonly List<Vertex3D> _vertices = [];
    readonly Vector4[] _view = new Vector4[4];
    IGraphics _graphics = null!;
    DrawState _state;
    Texture _texture = Texture.White;
    Material? _special, _usual;
    Vector4 _tint;
    Vector2 _offset;
    Area _uv = Whole;

    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }
    public Vector3 Forward { get; private set; }

    /// <summary>What has no shader of its own is painted with that of the usual material.</summary>
    internal void Begin(IGraphics graphics, Camera camera, ReadOnlySpan<Vector4> view, DrawState state, Material? usual = null)
    {
        _special = _usual = usual;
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
        var special = material?.Shader is null ? _usual : material;
        if (texture != _texture || special != _special) Flush();
        _texture = texture;
        _special = special;
        var tint = material?.Tint ?? Color.White;
        var cover = tint.A * (material?.Alpha ?? 1);
        _tint = new(tint.R * cover, tint.G * cover, tint.B * cover, cover * (1 - (material?.Glow ?? 0)));
        _offset = material?.TextureOffset ?? default;
    }

    /// <summary>A sprite for the next pictures; without one, a soft spot.</summary>
    public void Use(Sprite? sprite, Material? material = null)
    {
        Use(sprite?.Texture ?? Texture.Glow, material);
        _uv = sprite?.Uv ?? Whole;
    }

    /// <summary>Turned towards the camera.</summary>
    public void Face(Vector3 middle, float width, float height, float angle, Color color)
    {
        var (sine, cosine) = MathF.SinCos(angle * MathF.PI / 180);
        Plane(middle, (Right * cosine + Up * sine) * (width / 2), (Up * cosine - Right * sine) * (height / 2), color);
    }

    /// <summary>In the xy plane of something turned by three angles.</summary>
    public void Turned(Vector3 middle, Vector3 angles, float size, Color color)
    {
        var rotation = Angles.ToRotation(angles);
        Plane(middle, Vector3.Transform(Vector3.UnitX, rotation) * (size / 2), Vector3.Transform(Vector3.UnitY, rotation) * (size / 2), color);
    }

    /// <summary>Standing straight, and as broad as the camera can see it.</summary>
    public void Upright(Vector3 middle, float size, Color color) => Plane(middle, Right * (size / 2), Vector3.UnitY * (size / 2), color);

    public void Plane(Vector3 middle, Vector3 right, Vector3 up, Color color) =>
        Quad(middle - right - up, middle - right + up, middle + right + up, middle + right - up, _uv, color, color);

    /// <summary>From one point to another, showing its broad side; the sprite's left end lies at the first.</summary>
    public void Along(Vector3 from, Vector3 to, float width, Color fromColor, Color toColor)
    {
        var side = Side(to - from) * (width / 2);
        Quad(from - side, from + side, to + side, to - side, _uv, fromColor, toColor);
    }

    /// <summary>Along a path, showing its broad side, or lying on the ground. The sprite is stretched over all of it.</summary>
    public void Strip(ReadOnlySpan<Vector3> path, float startWidth, float endWidth, Gradient colors, bool onGround = false)
    {
        var last = path.Length - 1;
        Vector3 left = default, right = default;
        var former = colors.At(0);
        for (var i = 0; i <= last; i++)
        {
            var along = path[Math.Min(i + 1, last)] - path[Math.Max(i - 1, 0)];
            float share = i / (float)last, step = _uv.Width / last;
            var side = (onGround ? Direction(Vector3.Cross(along, Vector3.UnitY)) : Side(along)) * (float.Lerp(startWidth, endWidth, share) / 2);
            Vector3 nextLeft = path[i] + side, nextRight = path[i] - side;
            var color = colors.At(share);
            if (i > 0) Quad(right, left, nextLeft, nextRight, new(_uv.X + (i - 1) * step, _uv.Y, step, _uv.Height), former, color);
            (left, right, former) = (nextLeft, nextRight, color);
        }
    }

    Vector3 Side(Vector3 along) => Direction(Vector3.Cross(along, Forward));

    static Vector3 Direction(Vector3 vector) => vector.LengthSquared() > 1e-6f ? Vector3.Normalize(vector) : Vector3.Zero;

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
