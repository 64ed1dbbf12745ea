/*
 * Builds the game's real pieces into bundles and checks that they look and behave as written, and
 * that the SVG importer cuts sprites from a drawing. The Content fixture does the slow build once,
 * in a temporary folder that it deletes at the end. Tests of pieces open those bundles through
 * OpenPieces and clone templates onto a test screen of their own. The importer tests need no
 * fixture data: they pass SVG text to Import and read the resulting assets or the error.
 */
using System.Reflection;
using Skarn.ContentBuilder;

namespace Skarn.Platform.Tests;

public sealed class PieceTests(PieceTests.Content content) : IClassFixture<PieceTests.Content>
{
    /// <summary>The game's own pieces, built once.</summary>
    public sealed class Content : IDisposable
    {
        readonly string _folder = Directory.CreateTempSubdirectory("skarn-").FullName;

        public Content()
        {
            // Their close buttons know the client's windows.
            AssetTypes.AddFrom(Assembly.Load("Skarn.Client"));
            // The source tree is found by cutting the path of the running tests at "artifacts". A
            // path without that word makes the range throw, and the fixture fails.
            var content = Path.Combine(AppContext.BaseDirectory[..AppContext.BaseDirectory.IndexOf("artifacts", StringComparison.Ordinal)], "content");
            foreach (var bundle in (string[])["sprites", "fonts", "styles", "pieces"])
            {
                var copy = Directory.CreateDirectory(Path.Combine(_folder, "content", bundle)).FullName;
                // The groups of sprites also name pictures of models, which are not here.
                foreach (var file in Directory.GetFiles(Path.Combine(content, bundle)).Where(static file => Path.GetFileName(file) != "sprites.json"))
                    File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
            }
            // Comparing the errors as text puts their messages into the failure. A failed build
            // here fails the tests that use the fixture.
            Assert.Empty(new Builder(Path.Combine(_folder, "content"), Bundles).Run().Select(static error => error.ToString()));
        }

        string Bundles => Path.Combine(_folder, "bundles");

        public Bundle OpenPieces()
        {
            // A new set for each call keeps loaded assets from being shared between tests. All
            // bundles of the manifest are opened, not just the pieces, because pieces use assets
            // from the others.
            var set = new BundleSet();
            foreach (var name in BundleManifest.Load(Path.Combine(Bundles, PlatformName.Current))!.Names) set.Open(name, File.ReadAllBytes(Path.Combine(Bundles, name)));
            return set.Find("pieces")!;
        }

        public void Dispose() => Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData(960, 540)]
    [InlineData(1280, 720)]
    public void The_sheet_shows_every_piece_in_its_colours(int width, int height)
    {
        using var screen = new TestScreen(width, height);
        content.OpenPieces().Take<Template>("sheet")!.Clone(screen.Canvas.Node);
        screen.Loop.Step(60);
        var painter = screen.Paint();

        // Spots are given for 1280 x 720, with y from the top, and scaled to the size under test:
        // at 960 x 540, (40, 85) becomes (30, 63). Spots that are off are joined into one text, so
        // a failure names all of them with the colour found.
        Assert.Equal("", string.Concat(new (string What, int X, int Y, string Color)[]
        {
            ("gold button", 40, 85, "#FFC239"),
            ("sky button", 40, 160, "#3DB3F7"),
            ("disabled button", 400, 85, "#D8CDCC"),
            ("window header", 720, 60, "#8B6BF2"),
            ("window body", 672, 500, "#FFF6E3"),
            ("chosen tab", 700, 130, "#8B6BF2"),
            ("filled half of the slider", 900, 207, "#F2981F"),
            ("empty half of the slider", 1140, 207, "#4B2142"),
            ("toggle that is on", 1150, 349, "#2BA35A"),
            ("tooltip", 600, 690, "#4B2142"),
        }.Where(spot => Distance(painter[spot.X * width / 1280, spot.Y * height / 720], Color.Parse(spot.Color)) > 0.04f)
            .Select(spot => $"{spot.What} is {painter[spot.X * width / 1280, spot.Y * height / 720]}; ")));
    }

    /// <summary>
    /// The largest difference in one channel, without alpha. The limit of 0.04 is about 10 steps of
    /// 255.
    /// </summary>
    static float Distance(Color a, Color b) => MathF.Max(MathF.Abs(a.R - b.R), MathF.Max(MathF.Abs(a.G - b.G), MathF.Abs(a.B - b.B)));

    [Fact]
    public void Pieces_work_as_they_are_written()
    {
        using var screen = new TestScreen();
        var pieces = content.OpenPieces();
        var window = Clone("window");
        Assert.Equal(new(512, 276), window.Find("Content")!.Get<Rect>()!.size);

        var toggle = Clone("toggle");
        screen.Tap(640, 360);
        Assert.True(toggle.Get<Toggle>()!.isOn);
        Assert.Equal((true, false), (toggle.Find("On")!.Active, toggle.Find("Off")!.Active));
        // The next piece appears in the same place, so this one has to go. The frames after it
        // matter too: a tap soon after another on the same spot is dropped if something new has
        // come there.
        toggle.Active = false;
        screen.Loop.Step(25);

        var list = Clone("dropdown").Get<DropDown>()!;
        list.options = ["slow", "fast"];
        Assert.Equal(-1, list.selectedIndex);
        screen.Tap(640, 360);
        // The first tap opened the list; this one, at y 264, has to land on the second option,
        // index 1.
        screen.Tap(640, 360 - 24 - 4 - 6 - 40 - 2 - 20);
        Assert.Equal((1, "fast", false), (list.selectedIndex, list.label!.text, list.list!.Active));
        list.Node.Active = false;
        screen.Loop.Step(25);

        var input = Clone("input");
        screen.Tap(640, 360);
        screen.Type("Zoë 糖");
        Assert.Equal("Zoë 糖", input.GetBelow<Label>()!.text);
        Assert.False(input.Find("Hint")!.Active);

        Node Clone(string name)
        {
            var node = pieces.Take<Template>(name)!.Clone(screen.Canvas.Node);
            // One frame lets layout run before a test reads sizes or taps.
            screen.Loop.Step();
            return node;
        }
    }

    [Fact]
    public void One_drawing_gives_sprites_in_many_colours_and_parts()
    {
        var sprites = Import("""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10"><metadata><sprites border="1 2 3 4">
              <sprite name="plain" />
              <sprite name="swapped" swap="#FF0000:#0000FF #0000FF:#FF0000" />
              <sprite name="right" crop="10 0 10 10" hide="left" border="0 0 0 0" density="1" />
            </sprites></metadata>
            <path id="left" fill="#FF0000" d="M0 0H10V10H0Z"/><path fill="#0000FF" d="M10 0H20V10H10Z"/></svg>
            """);
        Assert.Equal(["drawing Texture", "plain Sprite", "swapped Sprite", "right Sprite"], sprites.Select(asset => $"{asset.Name} {asset.Type.Name}"));

        var set = new BundleSet();
        // Written and opened as a real bundle, so the sprites also pass through the file format.
        var bundle = set.Open("sprites", BundleFile.Write([.. sprites.Select(asset => new BundleEntry(asset.Name, asset.Type.Name, asset.Payload))]))!;
        Assert.Equal(("#FF0000", "#0000FF"), ColorsOf(bundle.Take<Sprite>("plain")!));
        // Both swaps apply to the colours of the drawing. Done one after the other, red would turn
        // blue and then red again, and both halves would end up red.
        Assert.Equal(("#0000FF", "#FF0000"), ColorsOf(bundle.Take<Sprite>("swapped")!));
        var right = bundle.Take<Sprite>("right")!;
        Assert.Equal((new(10, 10), new(0, 0, 0, 0)), (right.Size, right.Border));
        // The border comes from the enclosing element. The width of 40 is the drawing's 20 at two
        // pixels a unit, where "right" asks for a density of 1.
        Assert.Equal((new(1, 2, 3, 4), 40), (bundle.Take<Sprite>("plain")!.Border, bundle.Take<Sprite>("plain")!.Source.Width));
    }

    static (string Left, string Right) ColorsOf(Sprite sprite)
    {
        return (At(0.25f), At(0.75f));

        string At(float part)
        {
            // Sprites may share a texture, so the column counts from the sprite's own left edge. A
            // pixel has four bytes, of which the first three are compared. For a width of 40, the
            // parts 0.25 and 0.75 are columns 10 and 30, the middles of the two halves.
            var first = ((int)sprite.Source.Center.Y * sprite.Texture.Width + (int)(sprite.Source.X + sprite.Source.Width * part)) * 4;
            return "#" + Convert.ToHexString(sprite.Texture.Pixels.AsSpan(first, 3));
        }
    }

    static List<PackedAsset> Import(string svg) => [.. new SvgImporter().Import(new("drawing.svg", "drawing", System.Text.Encoding.UTF8.GetBytes(svg)))];

    [Theory]
    [InlineData("swap='#123456:#FFFFFF'", "no #123456")]
    [InlineData("hide='sword'", "id sword")]
    [InlineData("crop='1 2'", "4 numbers")]
    public void A_sprite_that_the_drawing_cannot_give_is_reported_with_its_line(string attributes, string message)
    {
        var error = Assert.Throws<ContentError>(() => Import($"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 4 4'><metadata>\n<sprite {attributes}/></metadata></svg>"));
        Assert.Equal(2, error.Line);
        Assert.Contains(message, error.Message);
    }
}
