using SkiaSharp;

namespace Skarn.ContentBuilder;

/// <summary>Several pictures in one texture, apart enough that none shines into another when they are shown smaller.</summary>
sealed class SpritePage(SKSizeI size) : IDisposable
{
    const int Gap = 8, Edge = 2, Width = 2048;

    readonly SKBitmap _pixels = new(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));

    /// <summary>Places in rows, the highest first. A single picture gets a page of its own size.</summary>
    public static List<SKPointI> Arrange(List<SKSizeI> pictures, out SKSizeI page)
    {
        page = pictures[0];
        if (pictures.Count == 1) return [default];

        var places = new SKPointI[pictures.Count];
        int x = Gap, y = Gap, rowHeight = 0, widest = 0;
        foreach (var (index, picture) in pictures.Index().OrderByDescending(entry => entry.Item.Height))
        {
            if (x > Gap && x + picture.Width + Gap > Width) (x, y, rowHeight) = (Gap, y + rowHeight + Gap, 0);
            places[index] = new(x, y);
            x += picture.Width + Gap;
            rowHeight = Math.Max(rowHeight, picture.Height);
            widest = Math.Max(widest, x);
        }
        page = new(widest, y + rowHeight + Gap);
        return [.. places];
    }

    /// <summary>The outermost pixels are repeated around it, as if nothing else were in the texture.</summary>
    public void Add(SKBitmap picture, SKPointI place)
    {
        for (var y = -Edge; y < picture.Height + Edge; y++)
        {
            for (var x = -Edge; x < picture.Width + Edge; x++)
                Set(place.X + x, place.Y + y, picture, Math.Clamp(x, 0, picture.Width - 1), Math.Clamp(y, 0, picture.Height - 1));
        }
    }

    void Set(int x, int y, SKBitmap picture, int fromX, int fromY)
    {
        if (x < 0 || y < 0 || x >= _pixels.Width || y >= _pixels.Height) return;
        picture.GetPixelSpan().Slice(fromY * picture.RowBytes + fromX * 4, 4).CopyTo(_pixels.GetPixelSpan()[(y * _pixels.RowBytes + x * 4)..]);
    }

    public byte[] ToPng()
    {
        using var image = SKImage.FromBitmap(_pixels);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Dispose() => _pixels.Dispose();
}
