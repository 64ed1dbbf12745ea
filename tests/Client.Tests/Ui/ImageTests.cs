/*
 * Checks the custom graphics by the vertices they put on a canvas, and the sprite and sheet
 * players by the picture they show. Add places a graphic on the shared canvas, and Drawn runs the
 * layout and turns the vertices into a short text that a test can compare. Positions are given
 * from the middle of the window, so the expected numbers follow from the size of the graphic, 100
 * by 100 unless a test asks for another width.
 */
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class ImageTests : IDisposable
{
    readonly TestClient _client = new();
    /// <summary>
    /// Field initialisers run from top to bottom, so the client exists before this canvas is made.
    /// </summary>
    readonly Canvas _canvas = new Node("Canvas").Add<Canvas>();

    public void Dispose() => _client.Dispose();

    T Add<T>(T image, float width = 100) where T : Graphic
    {
        new Node("Image", _canvas.Node).Add(image).rect.size = new(width, 100);
        return image;
    }

    /// <summary>From left to right what is drawn, about the middle of the window, with the part of the picture that it shows.</summary>
    string Drawn()
    {
        // Without this the vertices would not yet reflect the latest change. Each four of them are
        // one quad, whose corners 0 and 2 lie opposite each other.
        Layout.Run();
        return string.Join(' ', ((ICanvas)_canvas).List.Vertices.Chunk(4).Select(quad =>
            $"{quad[0].Position.X - 640:0}..{quad[2].Position.X - 640:0}:{quad[2].Uv.X - quad[0].Uv.X:0.##}"));
    }

    static Sprite Picture(string name = "") => new() { Name = name, Texture = new(100, 100), Source = new(0, 0, 100, 100), Size = new(100) };

    [Theory]
    [InlineData(3, "-150..-50:1 -50..50:1 50..150:1")]
    [InlineData(2, "-100..0:1 0..100:1")]
    [InlineData(0, "")]
    public void Copies_stand_in_a_row_about_the_middle(int copies, string expected)
    {
        Add(new SliderImage { sprite = Picture(), Value = copies });
        Assert.Equal(expected, Drawn());
    }

    /// <summary>
    /// A tile is the width divided by the value: 100 / 2.5 = 40, and the half tile takes 20 with
    /// half the picture. A cut tile stands one unit further left, from 29 and not 30.
    /// </summary>
    [Theory]
    [InlineData(2.5f, "-50..-10:1 -10..30:1 29..49:0.5")]
    [InlineData(2, "-50..0:1 0..50:1")]
    [InlineData(0.5f, "-51..49:0.5")]
    public void Tiles_fill_the_rectangle_and_the_last_is_cut(float tiles, string expected)
    {
        Add(new TiledImage { sprite = Picture(), Value = tiles });
        Assert.Equal(expected, Drawn());
    }

    [Fact]
    public void A_step_picture_shows_the_sprite_of_its_value()
    {
        List<Sprite?> sprites = [Picture("a"), Picture("b"), Picture("c"), Picture("d")];
        var numbers = Add(new SwitchImage { spriteList = sprites, startValue = 1 });
        // Values count from the start value, so 0 shows no sprite, and 9 stays at the last one.
        Assert.Equal("-abcdd", string.Concat(new[] { 0, 1, 2, 3, 4, 9 }.Select(value => Name(() => numbers.Value = value, numbers))));
        var progress = Add(new ProgressImage { spriteList = sprites });
        // Progress times four picks the sprite: 0.3 gives 1.2 and so "b". Results outside the list
        // are held at its ends.
        Assert.Equal("aabcdda", string.Concat(new[] { 0, 0.24f, 0.3f, 0.5f, 0.75f, 1, -1 }.Select(value => Name(() => progress.Progress = value, progress))));

        static string Name(Action change, Image image)
        {
            change();
            return image.sprite?.Name ?? "-";
        }
    }

    [Fact]
    public void A_sheet_plays_row_by_row_from_the_top_and_tells_its_end()
    {
        var image = Add(new RawImage());
        var player = image.Node.Add(new RawImagePlayer { size = new(2, 2), length = 1, loop = false });
        var stopped = 0;
        player.Stopped += _ => stopped++;
        List<string> frames = [];
        for (var time = 0f; time < 1.2f; time += 0.02f)
        {
            _client.Step();
            var shown = $"{image.uvRect.X},{image.uvRect.Y}";
            // A frame stays for several steps, so only changes are kept. Rows start at 0.5 because
            // the sheet's upper half comes first.
            if (image.Enabled && frames.LastOrDefault() != shown) frames.Add(shown);
        }
        // The last picture belongs to the very end.
        Assert.Equal(["0,0.5", "0.5,0.5", "0,0"], frames[..3]);
        Assert.Equal((1, false, false), (stopped, player.isPlaying, image.Enabled));
    }

    [Theory]
    [InlineData(0, 1, "-50..50:1")]
    [InlineData(10, 1, "-40..40:0.5 -50..-40:0.25 40..50:0.25")]
    [InlineData(10, 0.1f, "-48..-43:0.5 -50..-48:0.25 -43..-40:0.25")]
    public void Lines_keep_the_ends_of_their_sprite(float border, float length, string expected)
    {
        var sprite = new Sprite { Texture = new(40, 40), Source = new(0, 0, 40, 40), Size = new(40), Border = new(border, 0, border, 0) };
        var lines = Add(new LineControl { sprite = sprite });
        Assert.Equal(0, lines.AddLine(default, new(length, 0), 4, Color.White));
        Assert.Equal(expected, Drawn());
        // Centred on the lower edge.
        Assert.Equal((308, 312), (Heights().Min(), Heights().Max()));
        // A line without length adds nothing to the drawing.
        lines.AddLine(new(0.5f, 0.5f), new(0.5f, 0.5f), 4, Color.White);
        Assert.Equal(expected, Drawn());
        lines.Clear();
        Assert.Equal("", Drawn());

        IEnumerable<float> Heights() => ((ICanvas)_canvas).List.Vertices.Select(corner => corner.Position.Y);
    }

    [Fact]
    public void A_chart_has_a_corner_for_each_value_and_carries_names_at_its_tips()
    {
        var chart = Add(new RadarShape { angleCount = 4, valueArray = [1, 0.5f, 0, 2] });
        var name = new Node("name", chart.Node).Add<Platform.Rect>();
        chart.SetBindTransform(1, name);
        // The centre comes first, then the corners from the top counterclockwise at value times
        // the radius of 50. The value 2 reaches out to 100 until UpdateVertices holds it at 1.
        Assert.Equal("0,0 0,50 -25,0 0,0 100,0", Corners());
        chart.UpdateVertices();
        Assert.Equal("0,0 0,50 -25,0 0,0 50,0", Corners());
        _client.Step();
        // The name stands at the full radius in its corner's direction, although the value there
        // is only 0.5.
        Assert.Equal(-50, name.anchoredPosition.X, 0.01f);
        // Three corners are the least; the value at index 2, formerly 0, then reads as 1.
        chart.SetAngleCount(2);
        Assert.Equal((3, 120, 1), (chart.angleCount, chart.stepAngle, chart.GetValue(2)));

        string Corners()
        {
            Layout.Run();
            // Adding 0 turns a negative zero into a plain one, which would otherwise be printed as
            // "-0".
            return string.Join(' ', ((ICanvas)_canvas).List.Vertices.Select(corner => $"{MathF.Round(corner.Position.X - 640) + 0:0},{MathF.Round(corner.Position.Y - 360) + 0:0}"));
        }
    }
}
