using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// A text. Tags in it: color=#RRGGBB, sprite name= or index=, br, space=2em, align=flush; each in angle brackets.
/// What is too long for its rectangle is drawn smaller, never cut.
/// </summary>
public class Label : Graphic, ISized
{
    const float LineStep = 1.4f;
    /// <summary>From the middle of the capitals down to their baseline.</summary>
    const float Baseline = Face.CapHeight / 2;

    readonly TextLayout _layout = new();
    (int Version, int Atlas, float Size, float Outline) _drawn;

    public string text = "";
    public Font? font;
    public float size = 18;
    public Color? lowColor;
    public float outline;
    public Color outlineColor = Color.Black;
    public float drop;
    public Align align = Align.Left;
    public bool wrap;
    /// <summary>Draws a text that is too long smaller.</summary>
    public bool shrink = true;
    /// <summary>Whether tags mean something.</summary>
    public bool rich = true;
    public SpriteSheet? sprites;
    public float lineStep = LineStep;
    /// <summary>Outline of a text on something switched off.</summary>
    public Color? disabledOutlineColor;
    /// <summary>Moves the text inside its rectangle.</summary>
    public Vector2 scroll;

    /// <summary>Black, and no obstacle to touches.</summary>
    public Label()
    {
        color = Color.Black;
        touchable = false;
    }

    /// <summary>Takes over a whole look; what a template writes after it changes single parts.</summary>
    [Shorthand]
    public TextStyle? style
    {
        get;
        set
        {
            field = value;
            if (value is null) return;
            (font, size, color, lowColor) = (value.font, value.size, value.color, value.lowColor);
            (outline, outlineColor, drop) = (value.outline, value.outlineColor, value.drop);
        }
    }

    public float PreferredWidth => Read().NaturalWidth * size;

    public float PreferredHeight(float width)
    {
        var layout = Read();
        // A rounding error less room must not break a line that was measured to fit.
        layout.Break(wrap ? width / size + 0.001f : float.MaxValue);
        return layout.Lines.Count * lineStep * size;
    }

    TextLayout Read()
    {
        _layout.Read(text ?? "", font ?? Font.Running, sprites, rich, outline > 0);
        return _layout;
    }

    /// <summary>Breaks the text for the rectangle; returns the font size that lets it fit.</summary>
    float Fit(Area area)
    {
        var layout = Read();
        if (!wrap)
        {
            layout.Break(float.MaxValue);
            var width = layout.NaturalWidth * size;
            return shrink && width > area.Width && area.Width > 0 ? size * area.Width / width : size;
        }
        var fitting = size;
        PreferredHeight(area.Width);
        while (shrink && fitting > size / 3 && layout.Lines.Count * lineStep * fitting > area.Height + 0.5f)
        {
            fitting *= 0.95f;
            layout.Break(area.Width / fitting + 0.001f);
        }
        return fitting;
    }

    // ---- places in the text

    /// <summary>Where a caret before this character of the source stands, at the middle of its line.</summary>
    internal Vector2 CaretAt(int character)
    {
        var fitting = Fit(rect.area);
        var (line, x) = _layout.CaretAt(character);
        return LineStart(rect.area, fitting, line) + new Vector2(x * fitting, 0);
    }

    internal int CharacterAt(Vector2 point)
    {
        var fitting = Fit(rect.area);
        var line = 0;
        while (line + 1 < _layout.Lines.Count && point.Y < LineStart(rect.area, fitting, line).Y - lineStep * fitting / 2) line++;
        return _layout.CharacterAt(line, (point.X - LineStart(rect.area, fitting, line).X) / fitting);
    }

    internal int Step(int character, int direction) => Read().Step(character, direction);

    // ---- drawing

    protected internal override void Build(UiMesh mesh)
    {
        var area = rect.area;
        var fitting = Fit(area);
        if (_layout.Count == 0) return;

        var grid = new PixelGrid(mesh);
        Prepare(grid.Density * fitting);
        if (outline > 0)
        {
            var edge = mesh.Disabled && disabledOutlineColor is { } pale ? pale : outlineColor;
            edge = edge.WithAlpha(edge.A * color.A);
            if (drop > 0) Draw(mesh, grid, area, fitting, drop * fitting, edge);
            Draw(mesh, grid, area, fitting, 0, edge);
        }
        Draw(mesh, grid, area, fitting, 0, null);
    }

    /// <summary>Letters as pixels in the size that the window shows.</summary>
    void Prepare(float pixelSize)
    {
        var wanted = (_layout.Version, GlyphAtlas.Version, pixelSize, outline);
        if (_drawn == wanted) return;
        _drawn = wanted;
        foreach (ref var item in _layout.Items)
        {
            if (item.Face is not { } face) continue;
            var phase = Quarters(item.X * pixelSize) & 3;
            item.Image = GlyphAtlas.Get(face, item.Letter, pixelSize, 0, phase);
            item.Edge = outline > 0 ? GlyphAtlas.Get(face, item.Letter, pixelSize, outline * pixelSize, phase) : null;
        }
    }

    static int Quarters(float pixels) => (int)MathF.Floor(pixels * 4 + 0.5f);

    /// <summary>Draws all letters: their outlines when an edge colour is given, else their insides and the pictures.</summary>
    void Draw(UiMesh mesh, in PixelGrid grid, Area area, float fitting, float down, Color? edge)
    {
        for (var i = 0; i < _layout.Lines.Count; i++)
        {
            var line = _layout.Lines[i];
            var origin = LineStart(area, fitting, i) - new Vector2(0, Baseline * fitting);
            DrawLine(mesh, grid, line, grid.Snap(origin) - new Vector2(0, down), fitting, line.Flush ? area.Width - line.Width * fitting : 0, edge);
        }
    }

    /// <summary>The left end of a line at the middle of its capitals.</summary>
    Vector2 LineStart(Area area, float fitting, int index)
    {
        var (step, line) = (lineStep * fitting, _layout.Lines[index]);
        var top = area.Top - (area.Height - _layout.Lines.Count * step) * align.Down();
        var left = line.Flush ? 0 : (area.Width - line.Width * fitting) * align.Across();
        return new Vector2(area.X + left, top - (index + 0.5f) * step) + scroll;
    }

    void DrawLine(UiMesh mesh, in PixelGrid grid, TextLayout.Line line, Vector2 origin, float fitting, float spread, Color? edge)
    {
        var items = _layout.Items[line.First..line.End];
        var gaps = spread > 0 ? Gaps(items) : default;
        var passed = 0;
        foreach (ref readonly var item in items)
        {
            var shift = gaps.Count > 0 ? MathF.Round(spread * passed / gaps.Count * grid.Density) / grid.Density : 0;
            if (item.Letter == ' ' || !gaps.OnlyBlanks) passed++;
            if (item.Sprite is { } sprite && edge is null)
            {
                var height = TextLayout.PictureSize * fitting;
                mesh.Texture = sprite.Texture;
                mesh.Quad(new(origin.X + shift + item.X * fitting, origin.Y + Baseline * fitting - height / 2, item.Advance * fitting, height),
                    sprite.Uv, mesh.Pack(Color.White.WithAlpha(color.A)));
            }
            if ((edge is null ? item.Image : item.Edge) is not { } image) continue;

            var x = origin.X + shift + ((Quarters(item.X * fitting * grid.Density) >> 2) + image.Left) / grid.Density;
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
        return blanks > 0 ? (blanks, true) : (items.Length - 1, false);
    }

    /// <summary>One colour above, the other below, and a short change around the middle of the capitals.</summary>
    static void DrawTwoTone(UiMesh mesh, Area target, Area uv, float baseline, float fitting, uint top, uint low)
    {
        float upper = baseline + 0.58f * Face.CapHeight * fitting, lower = baseline + 0.42f * Face.CapHeight * fitting;
        Strip(target.Top, upper, top, top);
        Strip(upper, lower, top, low);
        Strip(lower, target.Y, low, low);

        void Strip(float from, float to, uint fromColor, uint toColor)
        {
            (from, to) = (MathF.Min(from, target.Top), MathF.Max(to, target.Y));
            if (from <= to) return;
            float fromUv = uv.Y + (target.Top - from) / target.Height * uv.Height, toUv = uv.Y + (target.Top - to) / target.Height * uv.Height;
            mesh.Quad(new(new(target.X, to), new(uv.X, toUv), toColor), new(new(target.X, from), new(uv.X, fromUv), fromColor),
                new(new(target.Right, from), new(uv.Right, fromUv), fromColor), new(new(target.Right, to), new(uv.Right, toUv), toColor));
        }
    }
}
