/*
 * Turns a label's laid-out text into textured quads, in units of the graphic with y up. Build lets
 * Fit break the text and choose the font size, Prepare then stores glyph images in the layout's
 * items, and Draw runs once for each layer, from the back to the front. Draw finds its lines with
 * LineStart, which the caret and link lookups also use, and DrawLine sets the letters. The stored
 * images outlive a build, and they match their places only while Prepare and DrawLine pass the
 * same pixel size to Quarters.
 */
using System.Numerics;

namespace Skarn.Platform;

partial class Label
{
    /// <summary>Pixels of the font size from which letters begin where pixels do: nobody sees the difference, and each place between costs an image.</summary>
    const float Large = 32;

    (int Version, int Atlas, float Size, float Outline) _drawn;

    protected internal override void Build(UiMesh mesh)
    {
        var area = rect.area;
        // Must precede the count: Fit reads the text into _layout, which is empty after Forget.
        var fitting = Fit(area);
        if (_layout.Count == 0) return;

        var grid = new PixelGrid(mesh);
        Prepare(grid.Density * fitting);
        if (outline > 0)
        {
            var edge = mesh.Disabled && disabledOutlineColor is { } pale ? pale : outlineColor;
            edge = edge.WithAlpha(edge.A * color.A);
            // Rounded to whole pixels so that the lowered copy stays on the grid: drop 0.06 at
            // size 20 and density 2 is 2.4 pixels, so 2 pixels or 1 unit. Whole layers follow each
            // other, so no outline covers a neighbour's inside.
            if (drop > 0) Draw(mesh, grid, area, fitting, MathF.Round(drop * fitting * grid.Density) / grid.Density, edge);
            Draw(mesh, grid, area, fitting, 0, edge);
        }
        Draw(mesh, grid, area, fitting, 0, null);
    }

    /// <summary>Letters as pixels in the size that the window shows.</summary>
    void Prepare(float pixelSize)
    {
        var wanted = (_layout.Version, GlyphAtlas.Version, pixelSize, outline);
        // The atlas version belongs here because Tidy empties the textures that the stored images
        // point into.
        if (_drawn == wanted) return;
        _drawn = wanted;
        foreach (ref var item in _layout.Items)
        {
            // Pictures, line breaks and space tags have no face.
            if (item.Face is not { } face) continue;
            var phase = Quarters(item.X, pixelSize) & 3;
            item.Image = GlyphAtlas.Get(face, item.Letter, pixelSize, 0, phase);
            item.Edge = outline > 0 ? GlyphAtlas.Get(face, item.Letter, pixelSize, outline * pixelSize, phase) : null;
        }
    }

    /// <summary>
    /// The place in quarter pixels: the low two bits choose the image's phase, the rest is the
    /// whole pixel. At size 20, x = 0.53 is 10.6 pixels, giving 42: pixel 10, phase 2. From Large
    /// on the phase is 0.
    /// </summary>
    static int Quarters(float x, float pixelSize) =>
        pixelSize < Large ? (int)MathF.Floor(x * pixelSize * 4 + 0.5f) : 4 * (int)MathF.Floor(x * pixelSize + 0.5f);

    /// <summary>Draws all letters: their outlines when an edge colour is given, else their insides and the pictures.</summary>
    void Draw(UiMesh mesh, in PixelGrid grid, Area area, float fitting, float down, Color? edge)
    {
        for (var i = 0; i < _layout.Lines.Count; i++)
        {
            var line = _layout.Lines[i];
            var origin = LineStart(area, fitting, i) - new Vector2(0, Baseline * fitting);
            DrawLine(mesh, grid, line, grid.Snap(origin) - new Vector2(0, down), fitting, line.Side == TextLayout.Side.Flush ? area.Width - line.Width * fitting : 0, edge);
        }
    }

    /// <summary>The left end of a line at the middle of its capitals.</summary>
    Vector2 LineStart(Area area, float fitting, int index)
    {
        var (step, line) = (lineStep * fitting, _layout.Lines[index]);
        // Room left over is shared out by align; when the lines are taller than the area it is
        // negative and they stick out.
        var top = area.Top - (area.Height - _layout.Lines.Count * step) * align.Down();
        var across = line.Side switch
        {
            TextLayout.Side.AsLabel => align.Across(),
            TextLayout.Side.Center => 0.5f,
            TextLayout.Side.Right => 1,
            _ => 0,
        };
        return new Vector2(area.X + (area.Width - line.Width * fitting) * across, top - (index + 0.5f) * step) + scroll;
    }

    void DrawLine(UiMesh mesh, in PixelGrid grid, TextLayout.Line line, Vector2 origin, float fitting, float spread, Color? edge)
    {
        var items = _layout.Items[line.First..line.End];
        var gaps = spread > 0 ? Gaps(items) : default;
        var passed = 0;
        foreach (ref readonly var item in items)
        {
            // Rounding the running total keeps errors from adding up: 10 pixels over 3 gaps shift
            // by 0, 3, 7, 10.
            var shift = gaps.Count > 0 ? MathF.Round(spread * passed / gaps.Count * grid.Density) / grid.Density : 0;
            // Counted before the skip below, since blanks have no image.
            if (item.Letter == ' ' || !gaps.OnlyBlanks) passed++;
            if (item.Sprite is { } sprite && edge is null)
            {
                var height = TextLayout.PictureSize * fitting;
                mesh.Texture = sprite.Texture;
                mesh.Quad(new(origin.X + shift + item.X * fitting, origin.Y + Baseline * fitting - height / 2, item.Advance * fitting, height),
                    sprite.Uv, mesh.Pack(Color.White.WithAlpha(color.A)));
            }
            if ((edge is null ? item.Image : item.Edge) is not { } image) continue;

            var x = origin.X + shift + ((Quarters(item.X, fitting * grid.Density) >> 2) + image.Left) / grid.Density;
            // Top counts downwards from the baseline, the mesh upwards: top -14 and height 15 put
            // the lower edge 1 pixel under the baseline.
            var y = origin.Y - (image.Top + image.Height) / grid.Density;
            Area target = new(x, y, image.Width / grid.Density, image.Height / grid.Density);
            mesh.Texture = image.Texture;
            if (edge is { } plain) mesh.Quad(target, image.Uv, mesh.Pack(plain));
            else if (item.Color is { } own) mesh.Quad(target, image.Uv, mesh.Pack(own.WithAlpha(own.A * color.A)));
            else if (lowColor is { } low) DrawTwoTone(mesh, target, image.Uv, origin.Y, fitting, mesh.Pack(color), mesh.Pack(low));
            else mesh.Quad(target, image.Uv, mesh.Pack(color));
        }
    }

    /// <summary>A spread line grows at its blanks, or between all letters when it has none.</summary>
    static (int Count, bool OnlyBlanks) Gaps(ReadOnlySpan<TextLayout.Item> items)
    {
        var blanks = 0;
        foreach (ref readonly var item in items)
            if (item.Letter == ' ') blanks++;
        // A single letter gives 0 gaps, which DrawLine takes as no shift, so it never divides by
        // zero.
        return blanks > 0 ? (blanks, true) : (items.Length - 1, false);
    }

    /// <summary>One colour above, the other below, and a short change around the middle of the capitals.</summary>
    static void DrawTwoTone(UiMesh mesh, Area target, Area uv, float baseline, float fitting, uint top, uint low)
    {
        // Measured from the line's baseline, not the letter's picture, so the change runs level
        // through the line.
        float upper = baseline + 0.58f * Face.CapHeight * fitting, lower = baseline + 0.42f * Face.CapHeight * fitting;
        Strip(target.Top, upper, top, top);
        Strip(upper, lower, top, low);
        Strip(lower, target.Y, low, low);

        void Strip(float from, float to, uint fromColor, uint toColor)
        {
            (from, to) = (MathF.Min(from, target.Top), MathF.Max(to, target.Y));
            // Clipping leaves nothing of a strip that lies outside the letter: a full stop under
            // the change gets only the lowest one.
            if (from <= to) return;
            float fromUv = uv.Y + (target.Top - from) / target.Height * uv.Height, toUv = uv.Y + (target.Top - to) / target.Height * uv.Height;
            mesh.Quad(new(new(target.X, to), new(uv.X, toUv), toColor), new(new(target.X, from), new(uv.X, fromUv), fromColor),
                new(new(target.Right, from), new(uv.Right, fromUv), fromColor), new(new(target.Right, to), new(uv.Right, toUv), toColor));
        }
    }
}
