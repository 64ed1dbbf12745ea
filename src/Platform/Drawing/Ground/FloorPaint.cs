using SkiaSharp;

namespace Skarn.Platform;

/// <summary>The arena's floor: sponge tiles in two near tones, with spilled icing and sprinkles.</summary>
public sealed class FloorPaint : GroundPaint
{
    const float Tile = 200;
    static readonly string[] Sprinkles = ["#FF7FA6", "#6FD3E8", "#FFD23F", "#9BD86B", "#B48BEA"];

    /// <summary>Half its side.</summary>
    public float Extent { get; set; } = 1990;

    protected internal override int Order => 1;

    protected internal override void Paint(SKCanvas canvas, Random random)
    {
        using var floor = Square(random, Extent, 9, 0);
        canvas.DrawPath(floor, Soft(canvas, "#B9794A", 0.5f, 18));
        canvas.DrawPath(floor, Fill("#DDAE74"));
        canvas.Save();
        canvas.ClipPath(floor, antialias: true);
        PaintTiles(canvas);
        for (var i = 0; i < 16; i++)
        {
            using var spill = Blob(random, new(Between(random, -Extent, Extent), Between(random, -Extent, Extent)), new(Between(random, 60, 170), Between(random, 40, 110)), 0.5f, 9);
            canvas.DrawPath(spill, Fill("#FFB3C4", 0.42f));
            canvas.Save();
            canvas.ClipPath(spill, antialias: true);
            Shifted(canvas, -9, spill, Fill("#FFD3DC", 0.5f));
            canvas.Restore();
        }
        for (var i = 0; i < 520; i++)
        {
            float x = Between(random, -Extent, Extent), y = Between(random, -Extent, Extent);
            var (sine, cosine) = MathF.SinCos(Between(random, 0, MathF.Tau));
            float dx = cosine * 11, dy = sine * 11;
            canvas.DrawLine(x - dx, y - dy - 3, x + dx, y + dy - 3, Line("#B9794A", 8, 0.35f));
            canvas.DrawLine(x - dx, y - dy, x + dx, y + dy, Line(Sprinkles[i % Sprinkles.Length], 7, 0.85f));
        }
        canvas.Restore();
    }

    void PaintTiles(SKCanvas canvas)
    {
        var count = (int)MathF.Ceiling(Extent / Tile) + 1;
        for (var column = -count; column < count; column++)
        {
            for (var row = -count; row < count; row++)
            {
                float x = column * Tile, y = row * Tile;
                var odd = (column + row) % 2 == 0;
                canvas.DrawRoundRect(x + 4, y + 4, Tile - 8, Tile - 8, 26, 26, Fill(odd ? "#F3CB95" : "#ECBE84"));
                canvas.DrawRoundRect(x + 12, y + 18, Tile - 24, Tile - 28, 22, 22, Fill("#FFDDAE", odd ? 0.42f : 0.25f));
            }
        }
    }
}
