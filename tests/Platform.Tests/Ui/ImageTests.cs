/*
 * Checks how Image draws and where it takes touches, by painting a test screen and by asking
 * Pointer. A test places an image through Add, with a sprite from Draw where it needs one, and
 * then measures painted alpha with Covered. Covered paints anew at each call, so a test can change
 * the image and measure again. xUnit makes a new instance for each test, so no test sees another's
 * screen.
 */
namespace Skarn.Platform.Tests;

public sealed class ImageTests : IDisposable
{
    readonly TestScreen _screen = new();

    public void Dispose() => _screen.Dispose();

    /// <summary>Four by four pixels, each with the alpha of its number in the text: 0 clear to 9 opaque.</summary>
    static Sprite Draw(string alphas, float border = 0)
    {
        var pixels = new byte[64];
        // Colour and alpha get the same value, white multiplied by its alpha: '4' gives 4 * 255 /
        // 9 = 113, about 0.44. The text starts with the top row.
        for (var i = 0; i < 16; i++) pixels.AsSpan(i * 4, 4).Fill((byte)((alphas[i] - '0') * 255 / 9));
        // Four pixels over a size of 40 make 10 units a pixel, so a border of 10 is one pixel
        // wide.
        return new() { Texture = new(4, 4, pixels) { Smooth = false }, Source = new(0, 0, 4, 4), Size = new(40), Border = new(border) };
    }

    Image Add(Area place, Image image) => (Image)_screen.Add("image", place).Add(image);

    /// <summary>The share of a place that is covered.</summary>
    float Covered(Area place)
    {
        var painter = _screen.Paint();
        var covered = 0f;
        // Places count y upwards and the painter counts rows downwards, hence the flip.
        for (var y = (int)place.Y; y < place.Top; y++)
            for (var x = (int)place.X; x < place.Right; x++) covered += painter[x, Screen.Height - 1 - y].A;
        return covered / place.Width / place.Height;
    }

    [Theory]
    [InlineData(Image.Fill.FromLeft, 0.3f, 100, 100, 30, 100)]
    [InlineData(Image.Fill.FromRight, 0.3f, 170, 100, 30, 100)]
    [InlineData(Image.Fill.FromTop, 0.25f, 100, 175, 100, 25)]
    [InlineData(Image.Fill.Clockwise, 0.25f, 150, 150, 50, 50)]
    [InlineData(Image.Fill.CounterClockwise, 0.5f, 100, 100, 50, 100)]
    public void A_filled_image_shows_its_share(Image.Fill fill, float amount, float x, float y, float width, float height)
    {
        Add(new(100, 100, 100, 100), new() { kind = Image.Kind.Filled, fill = fill, fillAmount = amount });
        Assert.Equal(1, Covered(new(x, y, width, height)), 0.02f);
        // The line before proves the expected part is full; this total proves that nothing is
        // drawn outside it.
        Assert.Equal(amount, Covered(new(100, 100, 100, 100)), 0.02f);
    }

    [Fact]
    public void Corners_of_a_sliced_image_keep_their_size()
    {
        // No kind is set, so the default has to respect the border. Stretched whole, the opaque
        // corners would be 75 x 50 and reach into the middle that is measured last.
        Add(new(100, 100, 300, 200), new() { sprite = Draw("9009000000009009", border: 10) });
        Assert.Equal(1, Covered(new(102, 102, 6, 6)), 0.1f);
        Assert.Equal(1, Covered(new(392, 292, 6, 6)), 0.1f);
        Assert.Equal(0, Covered(new(120, 120, 260, 160)), 0.02f);
    }

    [Fact]
    public void A_sprite_can_keep_its_proportions_or_repeat()
    {
        var image = Add(new(0, 0, 200, 100), new() { sprite = Draw("9999999999999999"), preserveAspect = true });
        Assert.Equal(new(50, 0, 100, 100), _screen.DrawnBounds());

        (image.sprite, image.preserveAspect, image.kind) = (Draw("9900990099009900"), false, Image.Kind.Tiled);
        // The pattern repeats every 40 units, 20 opaque and 20 clear: 45 to 55 lies in the opaque
        // half of the second tile, 65 to 75 in its clear half.
        Assert.Equal(1, Covered(new(45, 0, 10, 100)), 0.1f);
        Assert.Equal(0, Covered(new(65, 0, 10, 100)), 0.1f);
    }

    [Theory]
    [InlineData(Image.Kind.Plain)]
    [InlineData(Image.Kind.Sliced)]
    public void Touches_pass_where_the_sprite_is_clear(Image.Kind kind)
    {
        Add(new(0, 0, 400, 400), new() { sprite = Draw("9900990044004400", border: 10), kind = kind, touchAlpha = 0.5f });
        Assert.True(Pointer.IsOverUi(new(20, 380)));
        Assert.False(Pointer.IsOverUi(new(380, 380)));
        Assert.False(Pointer.IsOverUi(new(20, 20)));
    }

    [Fact]
    public void Fades_and_switched_off_controls_show_in_everything_below()
    {
        var image = Add(new(0, 0, 100, 100), new() { sprite = Draw("9999999999999999") });
        image.Node.Add(new Fade { alpha = 0.5f });
        Assert.Equal(0.5f, Covered(new(0, 0, 100, 100)), 0.01f);

        image.disabledSprite = Draw("4444444444444444");
        image.Node.Add(new Button { interactable = false });
        // The fade still applies to the disabled sprite: 0.44 * 0.5 = 0.22.
        Assert.Equal(0.22f, Covered(new(0, 0, 100, 100)), 0.01f);
    }

    [Fact]
    public void A_canvas_before_a_camera_shows_only_the_cameras_layers()
    {
        var camera = new Node("Camera").Add(new Camera { Layers = LayerMask.Of(Layer.TopUI) });
        (_screen.Canvas.mode, _screen.Canvas.camera) = (Canvas.Mode.Camera, (Camera)camera);
        var image = Add(new(0, 0, 100, 100), new());
        Assert.Equal(0, Covered(new(0, 0, 100, 100)));
        Assert.False(Pointer.IsOverUi(new(50, 50)));
        image.Node.Layer = Layer.TopUI;
        Assert.Equal(1, Covered(new(0, 0, 100, 100)));
        Assert.True(Pointer.IsOverUi(new(50, 50)));
    }
}
