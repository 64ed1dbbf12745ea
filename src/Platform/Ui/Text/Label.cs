using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// A text. Tags in it: color=#RRGGBB, sprite name= or index=, br, space=2em, align=flush, link=id; each in angle brackets.
/// What is too long for its rectangle is drawn smaller, or ends in dots if <see cref="cut"/> says so.
/// </summary>
public partial class Label : Graphic, ISized
{
    const float LineStep = 1.4f;
    /// <summary>From the middle of the capitals down to their baseline.</summary>
    const float Baseline = Face.CapHeight / 2;

    readonly TextLayout _layout = new();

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
    /// <summary>Shows one line, and dots in place of what it has no room for.</summary>
    public bool cut;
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

    /// <summary>It will not be seen for a while.</summary>
    internal void Forget() => _layout.Forget();

    /// <summary>Breaks the text for the rectangle; returns the font size that lets it fit.</summary>
    float Fit(Area area)
    {
        var layout = Read();
        if (cut)
        {
            layout.Cut(area.Width / size + 0.001f);
            return size;
        }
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

    /// <summary>The link of the text that is drawn at this point of the rectangle. In a spread line letters stand elsewhere: keep links out of those.</summary>
    public TextLink? LinkAt(Vector2 point)
    {
        var fitting = Fit(rect.area);
        for (var line = 0; line < _layout.Lines.Count; line++)
        {
            var start = LineStart(rect.area, fitting, line);
            if (MathF.Abs(point.Y - start.Y) <= lineStep * fitting / 2) return _layout.LinkAt(line, (point.X - start.X) / fitting);
        }
        return null;
    }

    internal int Step(int character, int direction) => Read().Step(character, direction);
}
