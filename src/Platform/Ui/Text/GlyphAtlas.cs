using SkiaSharp;

namespace Skarn.Platform;

/// <summary>
/// Letters as white pixels, made when they are first shown, in exactly the size in which the window shows them.
/// </summary>
static class GlyphAtlas
{
    const int PageSize = 1024, Gap = 1, UsualPages = 6;

    /// <summary>Sizes are told apart by quarters of a pixel, as are places between two pixels.</summary>
    readonly record struct Key(Face Face, int Letter, int Size, int Pen, int Phase);

    static readonly Dictionary<Key, GlyphImage?> Known = [];
    static readonly List<Texture> Textures = [];
    static int _page, _x, _y, _lineHeight;
    static int _pages = UsualPages, _tidied;

    /// <summary>Changes when all images have become worthless.</summary>
    public static int Version { get; private set; }

    /// <summary>The image of a letter, with its line thickened by an outline; none for a blank.</summary>
    public static GlyphImage? Get(Face face, int letter, float size, float outline, int phase)
    {
        var key = new Key(face, letter, (int)MathF.Round(size * 4), (int)MathF.Round(outline * 4), phase);
        if (!Known.TryGetValue(key, out var image)) Known[key] = image = Draw(key);
        return image;
    }

    /// <summary>Starts afresh when there is too much. Only between frames: what was drawn in one still needs its letters.</summary>
    public static void Tidy()
    {
        if (_page < _pages) return;
        // A single frame has filled them all: with no more room every frame would make all its letters anew.
        if (Time.Frame - _tidied <= 1) _pages = Textures.Count + UsualPages;
        _tidied = Time.Frame;
        Known.Clear();
        Textures.RemoveRange(UsualPages, Textures.Count - UsualPages);
        foreach (var texture in Textures)
        {
            Array.Clear(texture.Pixels!);
            texture.MarkChanged();
        }
        _page = _x = _y = _lineHeight = 0;
        Version++;
    }

    static GlyphImage? Draw(Key key)
    {
        float size = key.Size / 4f, outline = key.Pen / 4f;
        using var shape = key.Face.Shape(key.Letter, size);
        if (shape is null || shape.IsEmpty) return null;
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = SKColors.White,
            Style = key.Face.Filled ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Stroke,
            StrokeWidth = key.Face.Weight(outline > 0) * size + 2 * outline,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };

        var bounds = shape.Bounds;
        bounds.Inflate(paint.StrokeWidth / 2 + 1, paint.StrokeWidth / 2 + 1);
        int left = (int)MathF.Floor(bounds.Left), top = (int)MathF.Floor(bounds.Top);
        int width = (int)MathF.Ceiling(bounds.Right + 1) - left, height = (int)MathF.Ceiling(bounds.Bottom) - top;
        if (width > PageSize || height > PageSize) return null;

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(key.Phase / 4f - left, -top);
            canvas.DrawPath(shape, paint);
        }
        var (texture, x, y) = Place(width, height);
        Copy(bitmap.GetPixelSpan(), bitmap.RowBytes, texture, x, y, width, height);
        var scale = 1f / PageSize;
        return new(texture, new(x * scale, y * scale, width * scale, height * scale), left, top, width, height);
    }

    static (Texture Texture, int X, int Y) Place(int width, int height)
    {
        if (_x + width > PageSize) (_x, _y, _lineHeight) = (0, _y + _lineHeight + Gap, 0);
        if (_y + height > PageSize) (_page, _x, _y, _lineHeight) = (_page + 1, 0, 0, 0);
        if (_page == Textures.Count) Textures.Add(new(PageSize, PageSize, new byte[PageSize * PageSize * 4]) { Name = $"Letters {_page}" });
        var place = (Textures[_page], _x, _y);
        _x += width + Gap;
        _lineHeight = Math.Max(_lineHeight, height);
        return place;
    }

    static void Copy(ReadOnlySpan<byte> pixels, int rowBytes, Texture texture, int x, int y, int width, int height)
    {
        for (var row = 0; row < height; row++)
            pixels.Slice(row * rowBytes, width * 4).CopyTo(texture.Pixels.AsSpan(((y + row) * PageSize + x) * 4));
        texture.MarkChanged(y, y + height);
    }
}
