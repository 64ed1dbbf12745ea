using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Skarn.ContentBuilder;

/// <summary>
/// Draws canvases into a picture without a window, pixel by pixel as a graphics device would: for looking at templates and for
/// tests that compare pictures.
/// </summary>
public sealed class Painter(int width, int height)
{
    readonly Vector4[] _pixels = new Vector4[width * height];
    readonly ConditionalWeakTable<Texture, MipMap> _textures = [];

    /// <summary>The canvases on the screen as they stand now, the lowest first.</summary>
    public void DrawScreen()
    {
        foreach (var canvas in SceneView.Current.Canvases.Where(canvas => canvas.World is null).OrderBy(canvas => canvas.Camera is null).ThenBy(canvas => canvas.SortingLayer).ThenBy(canvas => canvas.SortingOrder).ToList())
            Draw(canvas.List, new Vector2(width, height) / Screen.CanvasSize);
    }

    public void Clear(Color color) => Array.Fill(_pixels, new(color.R * color.A, color.G * color.A, color.B * color.A, color.A));

    public void Draw(DrawList2D list, Vector2 scale)
    {
        foreach (var run in list.Runs)
        {
            var texture = _textures.GetValue(run.Texture, texture => new(texture));
            texture.Follow();
            var clip = run.Clip is { } area
                ? new Area(area.X * scale.X, area.Y * scale.Y, area.Width * scale.X, area.Height * scale.Y).Intersect(new(0, 0, width, height))
                : new(0, 0, width, height);
            for (var i = run.FirstIndex; i < run.FirstIndex + run.IndexCount; i += 3)
                Fill(list.Vertices[list.Indices[i]], list.Vertices[list.Indices[i + 1]], list.Vertices[list.Indices[i + 2]], scale, clip, texture, run.Effect);
        }
    }

    void Fill(Vertex2D a, Vertex2D b, Vertex2D c, Vector2 scale, Area clip, MipMap texture, FlatEffect effect)
    {
        Vector2 pa = a.Position * scale, pb = b.Position * scale, pc = c.Position * scale;
        var area = Cross(pb - pa, pc - pa);
        if (area == 0) return;
        if (area < 0)
        {
            (b, c, pb, pc, area) = (c, b, pc, pb, -area);
        }
        int left = (int)MathF.Max(clip.X, MathF.Floor(MathF.Min(pa.X, MathF.Min(pb.X, pc.X)))), right = (int)MathF.Min(MathF.Ceiling(clip.Right), MathF.Ceiling(MathF.Max(pa.X, MathF.Max(pb.X, pc.X))));
        int low = (int)MathF.Max(clip.Y, MathF.Floor(MathF.Min(pa.Y, MathF.Min(pb.Y, pc.Y)))), high = (int)MathF.Min(MathF.Ceiling(clip.Top), MathF.Ceiling(MathF.Max(pa.Y, MathF.Max(pb.Y, pc.Y))));
        Vector4 colorA = Unpack(a.Color), colorB = Unpack(b.Color), colorC = Unpack(c.Color);
        // Texture pixels passed with each step to the right and up: the larger one says how coarsely to look.
        Vector2 ab = (b.Uv - a.Uv) * texture.Size / area, ac = (c.Uv - a.Uv) * texture.Size / area;
        var texels = MathF.Max((ab * (pc - pa).Y - ac * (pb - pa).Y).Length(), (ac * (pb - pa).X - ab * (pc - pa).X).Length());
        bool ownA = OwnsEdge(pc - pb), ownB = OwnsEdge(pa - pc), ownC = OwnsEdge(pb - pa);
        for (var y = low; y < high; y++)
        {
            for (var x = left; x < right; x++)
            {
                var point = new Vector2(x + 0.5f, y + 0.5f);
                if (!clip.Contains(point)) continue;
                float wa = Side(pb, pc, point), wb = Side(pc, pa, point), wc = Side(pa, pb, point);
                if (wa < 0 || wb < 0 || wc < 0 || wa == 0 && !ownA || wb == 0 && !ownB || wc == 0 && !ownC) continue;
                (wa, wb, wc) = (wa / area, wb / area, wc / area);
                var color = texture.Sample(a.Uv * wa + b.Uv * wb + c.Uv * wc, texels) * (colorA * wa + colorB * wb + colorC * wc);
                if (effect == FlatEffect.Gray) color = new(new Vector3(Vector3.Dot(color.AsVector3(), new(0.299f, 0.587f, 0.114f))), color.W);
                ref var pixel = ref _pixels[(height - 1 - y) * width + x];
                pixel = color + pixel * (1 - color.W);
            }
        }
    }

    /// <summary>Pixels on an edge that two triangles share belong to one of them.</summary>
    static bool OwnsEdge(Vector2 edge) => edge.Y > 0 || edge.Y == 0 && edge.X < 0;

    /// <summary>
    /// Left of the edge above 0, right of it below. Neighbours go along their edge in opposite directions: both reckon from the
    /// same end, else rounding lets a pixel on it fall to neither.
    /// </summary>
    static float Side(Vector2 from, Vector2 to, Vector2 point) =>
        from.X < to.X || from.X == to.X && from.Y < to.Y ? Cross(to - from, point - from) : -Cross(from - to, point - to);

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    static Vector4 Unpack(uint color) => new Vector4(color & 0xFF, color >> 8 & 0xFF, color >> 16 & 0xFF, color >> 24) / 255;

    public Color this[int x, int y] => _pixels[y * width + x] is var pixel ? new(pixel.X, pixel.Y, pixel.Z, pixel.W) : default;

    public void Save(string path)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var bytes = bitmap.GetPixelSpan();
        for (var i = 0; i < _pixels.Length; i++)
        {
            var packed = new Color(_pixels[i].X, _pixels[i].Y, _pixels[i].Z, _pixels[i].W).Packed;
            BitConverter.TryWriteBytes(bytes[(i * 4)..], packed);
        }
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    /// <summary>A texture and, if it wants them, its smaller copies.</summary>
    sealed class MipMap(Texture texture)
    {
        readonly List<(int Width, int Height, Vector4[] Pixels)> _levels = [];
        int _version;

        public Vector2 Size => new(texture.Width, texture.Height);

        public void Follow()
        {
            if (_version == texture.Version) return;
            _version = texture.Version;
            _levels.Clear();
            var bytes = texture.Pixels ?? new byte[texture.Width * texture.Height * 4];
            var pixels = new Vector4[texture.Width * texture.Height];
            for (var i = 0; i < pixels.Length; i++) pixels[i] = Unpack(BitConverter.ToUInt32(bytes, i * 4));
            _levels.Add((texture.Width, texture.Height, pixels));
            while (texture.Mipmaps && _levels[^1] is { Width: > 1, Height: > 1 }) _levels.Add(Half(_levels[^1]));
        }

        static (int Width, int Height, Vector4[] Pixels) Half((int Width, int Height, Vector4[] Pixels) from)
        {
            int width = from.Width / 2, height = from.Height / 2;
            var pixels = new Vector4[width * height];
            for (var y = 0; y < height; y++)
            {
                for (var x = 0; x < width; x++)
                {
                    var first = y * 2 * from.Width + x * 2;
                    pixels[y * width + x] = (from.Pixels[first] + from.Pixels[first + 1] + from.Pixels[first + from.Width] + from.Pixels[first + from.Width + 1]) / 4;
                }
            }
            return (width, height, pixels);
        }

        /// <summary>Between four pixels of the two levels whose pixels are nearest in size to the picture's.</summary>
        public Vector4 Sample(Vector2 uv, float texels)
        {
            var level = Math.Clamp(MathF.Log2(MathF.Max(texels, 1e-6f)), 0, _levels.Count - 1);
            var lower = (int)level;
            var color = Sample(_levels[lower], uv);
            return level == lower ? color : Vector4.Lerp(color, Sample(_levels[lower + 1], uv), level - lower);
        }

        Vector4 Sample((int Width, int Height, Vector4[] Pixels) level, Vector2 uv)
        {
            if (!texture.Smooth) return At((int)MathF.Floor(uv.X * level.Width), (int)MathF.Floor(uv.Y * level.Height));
            float x = uv.X * level.Width - 0.5f, y = uv.Y * level.Height - 0.5f;
            int left = (int)MathF.Floor(x), top = (int)MathF.Floor(y);
            return Vector4.Lerp(Vector4.Lerp(At(left, top), At(left + 1, top), x - left), Vector4.Lerp(At(left, top + 1), At(left + 1, top + 1), x - left), y - top);

            Vector4 At(int column, int row) => level.Pixels[Wrap(row, level.Height) * level.Width + Wrap(column, level.Width)];
        }

        int Wrap(int index, int size) => texture.Repeat ? (index % size + size) % size : Math.Clamp(index, 0, size - 1);
    }
}
