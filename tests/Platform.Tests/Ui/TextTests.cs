/*
 * Checks how labels turn text into letters on the canvas: tags, line breaks, cutting, shrinking,
 * links, sharpness and the cost of drawing. Two ways of looking are used. Drawn and its like run
 * the layout and read the vertices of the canvas list, in canvas units, while DrawnBounds looks at
 * painted pixels. Expected places are seldom written as numbers; a text is compared with a plainer
 * one that must give the same vertices.
 */
using System.Numerics;

namespace Skarn.Platform.Tests;

public sealed class TextTests : IDisposable
{
    static readonly Texture Plain = new(1, 1, [255, 255, 255, 255]);

    readonly TestScreen _screen = new();

    public void Dispose() => _screen.Dispose();

    /// <summary>
    /// The left edge is at 100 and the letter size is 20; the tests below count on both.
    /// </summary>
    Label Add(string text, float width = 400, float height = 100) =>
        (Label)_screen.Add("text", new(100, 100, width, height)).Add(new Label { text = text, size = 20 });

    /// <summary>Where every letter and picture of a text stands.</summary>
    Vector2[] Drawn(string text, float width = 0)
    {
        // Without a width the label gets 1000 units and no wrapping, so only line breaks in the
        // text itself begin new lines. Shrinking is off because it would move the letters.
        var label = Add(text, width > 0 ? width : 1000);
        // The order gives the index: "smile" is 0 and "12" is 1. A name made of digits shows that
        // name=12 is looked up as a name and not as an index.
        label.sprites = new() { sprites = [Picture("smile"), Picture("12")] };
        label.wrap = width > 0;
        label.shrink = false;
        Layout.Run();
        Vector2[] places = [.. ((ICanvas)_screen.Canvas).List.Vertices.Select(vertex => vertex.Position)];
        // All labels share one canvas list, so this one has to vanish before the next text is
        // measured.
        label.Node.Active = false;
        return places;
    }

    static Sprite Picture(string name) => new() { Name = name, Texture = Plain, Source = new(0, 0, 1, 1), Size = new(10) };

    [Fact]
    public void A_cut_text_ends_in_dots_until_it_has_room()
    {
        var label = Add("Who plays a round with me?");
        label.cut = true;
        // Widest puts a second label at the same left edge and hides it again before Right
        // measures the first. The last comparison shows that cutting did not change the text for
        // good.
        Assert.Equal(Widest("Who plays a round with me?"), Right(400));
        Assert.InRange(Right(100), 60, 100);
        Assert.Equal(Widest("Who plays a round with me?"), Right(400));

        float Right(float width)
        {
            label.rect.width = width;
            Layout.Run();
            // Taking off the left edge of 100 leaves the distance from there to the end of the
            // last letter or dot.
            return ((ICanvas)_screen.Canvas).List.Vertices.Max(static vertex => vertex.Position.X) - 100;
        }

        float Widest(string text) => Drawn(text).Max(static place => place.X) - 100;
    }

    [Theory]
    [InlineData("a<color=#FF0000>b</color>c", "abc")]
    [InlineData("a<color=#FF0000>b", "ab")]
    [InlineData("a<br>b\r\nc", "a\nb\nc")]
    [InlineData("<sprite name=12><sprite name=\"smile\">", "<sprite index=1><sprite=0>")]
    public void Tags_leave_the_letters_where_they_would_stand(string text, string same) => Assert.Equal(Drawn(same), Drawn(text));

    [Theory]
    [InlineData("1 < 2 <b> 3")]
    [InlineData("<sprite name=none>")]
    [InlineData("<color=red>")]
    public void What_is_no_tag_is_text(string text)
    {
        var label = Add(text);
        var width = label.PreferredWidth;
        // With rich off no tag is read, so an equal width means that the signs were already taken
        // as letters.
        label.rich = false;
        Assert.Equal(width, label.PreferredWidth);
    }

    [Fact]
    public void Lines_stand_where_a_tag_says_or_fill_the_width()
    {
        var label = Add("mm<br><align=right>mm</align><br><align=flush>mm</align>");
        // Room for three lines of 28 units, so that the label need not shrink.
        label.rect.height = 84;
        Assert.True(_screen.DrawnBounds() is { X: < 103, Right: > 497 });
        // The right-aligned line alone would have reached the right edge above. A single flush
        // line proves that the two letters are spread over the 400 units.
        label.text = "<align=flush>mm</align>";
        Assert.True(_screen.DrawnBounds().Width > 395);
        label.text = "mm";
        Assert.True(_screen.DrawnBounds().Width < 50);
    }

    /// <summary>
    /// The letter lies beyond 16 bits, so the string holds it as a pair of surrogates that must be
    /// taken as one.
    /// </summary>
    [Fact]
    public void A_letter_that_no_font_has_is_seen_all_the_same() => Assert.NotEmpty(Drawn("\U0003FFF0"));

    [Fact]
    public void Tags_colour_letters_and_keep_room()
    {
        var label = Add("<color=#FF0000>■</color>");
        Assert.Contains(Color.Parse("#FF0000").Packed, ((ICanvas)_screen.Canvas).List.Vertices.Select(vertex => vertex.Color));
        label.text = "a";
        var width = label.PreferredWidth;
        label.text = "<space=2em>a";
        // Two em at size 20 are 40 units.
        Assert.Equal(width + 40, label.PreferredWidth, 0.01f);
    }

    [Theory]
    [InlineData(2, 0, null)]
    [InlineData(5, 0, "0 chest wide")]
    [InlineData(5, 1, null)]
    [InlineData(1, 2, "1 team mm")]
    [InlineData(50, 2, null)]
    public void Links_are_found_where_their_letters_stand(float letter, int line, string? expected)
    {
        // The colour tag inside the first link must neither split it nor show up in its text.
        var label = Add("mmmm<link=chest><color=#FF0000>wi</color>de</link><br>mmmmmmm<br><link=team>mm</link>");
        label.align = Align.TopLeft;
        Layout.Run();
        var link = label.LinkAt(new(label.rect.area.X + letter * label.size * 0.9f, label.rect.area.Top - (line + 0.5f) * 28));
        Assert.Equal(expected, link is { } found ? $"{found.Index} {found.Id} {found.Text}" : null);
    }

    /// <summary>
    /// The blank stays at the end of the line it closes, and a word wider than the label is broken
    /// inside. In the third row six signs of 20 units fit into 128, but the comma would then begin
    /// the next line, so the sign before it moves down as well.
    /// </summary>
    [Theory]
    [InlineData("one two three", 95, "one two \nthree")]
    [InlineData("incomprehensibility", 100, "incompre\nhensibility")]
    [InlineData("对局马上就要，准备好了", 128, "对局马上就\n要，准备好了")]
    [InlineData("打开 chest 吧", 65, "打开 \nchest \n吧")]
    public void Lines_break_at_blanks_and_between_chinese_signs_but_never_before_a_comma(string text, float width, string lines) =>
        Assert.Equal(Drawn(lines), Drawn(text, width));

    [Fact]
    public void A_text_that_is_too_long_is_drawn_smaller()
    {
        var label = Add("The quick brown fox jumps over the lazy dog", width: 150);
        var drawn = _screen.DrawnBounds();
        // The label reaches from 100 to 250; one pixel on each side is left for soft edges.
        Assert.True(drawn.X >= 99 && drawn.Right <= 251, drawn.ToString());

        label.shrink = false;
        Assert.True(_screen.DrawnBounds().Right > 300);
    }

    [Theory]
    [InlineData(1280)]
    [InlineData(960)]
    [InlineData(2560)]
    public void Letters_lie_exactly_on_the_pixels_of_any_window(int width)
    {
        Screen.Resize(width, width * 9 / 16);
        // The broken position and the outline would put the corners between pixels if they were
        // not rounded. The widths give scales of 1, 0.75 and 2, so rounding in canvas units would
        // not do.
        var label = Add("Sharp 清晰");
        (label.outline, label.rect.x) = (0.1f, 33.37f);
        _screen.Loop.Step();
        var list = ((ICanvas)_screen.Canvas).List;
        Assert.NotEmpty(list.Vertices);
        foreach (var vertex in list.Vertices)
        {
            var pixel = vertex.Position * Screen.CanvasScale;
            Assert.True(Vector2.Distance(pixel, new(MathF.Round(pixel.X), MathF.Round(pixel.Y))) < 0.01f, pixel.ToString());
        }
    }

    [Fact]
    public void A_canvas_that_does_not_change_allocates_nothing()
    {
        var row = _screen.Add("row", new(0, 0, 400, 100));
        row.Add(new Row { widths = LayoutGroup.Sizing.Fit });
        for (var i = 0; i < 5; i++) new Node("text", row).Add(new Label { text = "Zucker 糖 <color=#FF0000>red</color>", outline = 0.1f, wrap = true });
        _screen.Add("button", new(0, 0, 100, 100)).Add<Image>().Node.Add<Button>();
        // The first rounds may allocate, as letters are made and lists grow. Only the rounds after
        // them are counted, and only on this thread.
        for (var i = 0; i < 3; i++) Draw();

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++) Draw();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Draw()
        {
            Layout.Run();
            _ = ((ICanvas)_screen.Canvas).List;
        }
    }

    [Fact]
    public void Letters_that_fill_a_large_window_are_made_once()
    {
        Screen.Resize(3840, 2160);
        // Four of them take a whole texture.
        Add("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz", 12000, 1000).size = 200;
        // The scale is 3 here, so letters of size 200 take 600 pixels, and 52 of them need many
        // textures at once. After three frames all must be there; a version that still changes
        // would mean that letters push each other out and are made anew.
        for (var i = 0; i < 3; i++) Versions();

        Assert.Equal(Versions(), Versions());

        int[] Versions()
        {
            _screen.Loop.Step();
            return [.. ((ICanvas)_screen.Canvas).List.Runs.Select(run => run.Texture.Version)];
        }
    }

    [Fact]
    public void The_display_font_has_all_of_latin_1()
    {
        // The content folder lies beside "artifacts", in which the tests are built, so the path is
        // cut off there.
        var folder = Path.Combine(AppContext.BaseDirectory[..AppContext.BaseDirectory.IndexOf("artifacts", StringComparison.Ordinal)], "content");
        var strokes = File.ReadAllText(Path.Combine(folder, "fonts/display.font.txt"));
        // The first sign of each line names the letter that the line describes.
        var letters = strokes.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line[0]).ToHashSet();
        // Left out are the control characters from 7F on, the no-break space and the soft hyphen,
        // which have no shape to draw.
        var wanted = Enumerable.Range('!', 'ÿ' - '!' + 1).Select(letter => (char)letter).Where(letter => letter is not (>= '\x7F' and < '\xA1' or '\xAD'));
        Assert.Equal("", string.Concat(wanted.Except(letters)));

        var label = Add("");
        label.font = new(strokes);
        foreach (var letter in letters)
        {
            label.text = letter.ToString();
            Assert.True(((ICanvas)_screen.Canvas).List.Vertices.Count > 0, $"'{letter}' has no shape");
        }
    }
}
