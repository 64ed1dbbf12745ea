/*
 * Checks where layout groups, fitters and clipped lists put their children, and how much work they
 * do for it. Most tests build nodes on a test screen, let a frame or a direct layout call arrange
 * them, and compare the resulting rectangles. Arrange does this for the simple groups and gives
 * places as text, so that a failure shows all of them. The long list instead uses NotedGroup and
 * NotedGraphic, which write into a shared log when they are arranged or drawn.
 */
namespace Skarn.Platform.Tests;

public sealed class LayoutTests : IDisposable
{
    readonly TestScreen _screen = new();

    public void Dispose() => _screen.Dispose();

    /// <summary>A 300 x 200 group of children with these widths, all 20 high; their places from the group's upper left corner.</summary>
    string[] Arrange<T>(T group, params float[] widths) where T : LayoutGroup
    {
        var node = _screen.Add("group", new(100, 100, 300, 200));
        foreach (var width in widths) _screen.Add($"{width}", new(0, 0, width, 20), node);
        // The group comes after its children, and nothing is read before the step that arranges
        // them.
        node.Add(group);
        _screen.Loop.Step();
        // BoundsIn measures from the group's centre with y upwards. Adding half the width, 150,
        // and subtracting the top from half the height, 100, gives distances from the upper left
        // corner.
        return [.. node.Children.Select(child => child.Get<Rect>()!.BoundsIn(node.Get<Rect>()!)).Select(place => $"{place.X + 150},{100 - place.Top} {place.Width}x{place.Height}")];
    }

    [Fact]
    public void Rows_stand_side_by_side() =>
        Assert.Equal(["10,5 40x20", "55,5 60x20"], Arrange(new Row { spacing = 5, padding = new(10, 5, 0, 0) }, 40, 60));

    [Fact]
    public void Rows_gather_where_they_are_aligned() =>
        Assert.Equal(["195,180 40x20", "240,180 60x20"], Arrange(new Row { spacing = 5, align = Align.BottomRight }, 40, 60));

    [Fact]
    public void Columns_can_fill_the_width_and_share_the_height() =>
        Assert.Equal(["0,0 300x95", "0,105 300x95"], Arrange(new Column { spacing = 10, widths = LayoutGroup.Sizing.Fill, heights = LayoutGroup.Sizing.Fill }, 40, 60));

    [Fact]
    public void Nobody_takes_more_room_than_he_may()
    {
        var node = _screen.Add("group", new(0, 0, 300, 200));
        node.Add(new Row { widths = LayoutGroup.Sizing.Fill, align = Align.Top });
        var only = _screen.Add("only", new(0, 0, 40, 20), node);
        only.Add(new LayoutElement { maxWidth = 100 });
        _screen.Loop.Step();
        // The child stops at 100 of the 300 on offer, and the alignment centres it: 0 is the
        // middle of the group.
        Assert.Equal((100, 0), (only.Get<Rect>()!.size.X, only.Get<Rect>()!.BoundsIn(node.Get<Rect>()!).Center.X));
    }

    [Fact]
    public void What_fills_the_canvas_does_so_from_any_place()
    {
        // The parent is small and off centre, so a result that was only relative to it would not
        // match the canvas.
        var ground = _screen.Add("ground", new(0, 0, 10, 10), _screen.Add("part", new(100, 300, 50, 20)));
        ground.Add<FillCanvas>();
        _screen.Loop.Step();
        var canvas = _screen.Canvas.rect;
        Assert.Equal(canvas.area, ground.Get<Rect>()!.BoundsIn(canvas));
    }

    [Fact]
    public void Grids_begin_a_new_line_when_the_width_is_used_up() =>
        Assert.Equal(["0,0 90x50", "100,0 90x50", "200,0 90x50", "0,55 90x50"], Arrange(new Grid { cellSize = new(90, 50), spacing = new(10, 5) }, 1, 2, 3, 4));

    [Fact]
    public void Hidden_destroyed_and_ignored_children_leave_no_gap()
    {
        var node = _screen.Add("group", new(0, 0, 300, 100));
        node.Add(new Row { spacing = 10 });
        for (var i = 0; i < 4; i++) _screen.Add($"{i}", new(0, 0, 30, 30), node);
        node.Children[0].Active = false;
        node.Children[1].Add(new LayoutElement { ignored = true });
        // The destroyed child keeps its index until after the layout, so the last one is still
        // Children[3] below.
        node.Children[2].Destroy();

        Layout.Run();

        // The group is 300 wide and measured from its centre, so -150 is its left edge: the three
        // before took neither room nor spacing.
        Assert.Equal(-150, node.Children[3].Get<Rect>()!.BoundsIn(node.Get<Rect>()!).X);
    }

    [Fact]
    public void A_bubble_grows_with_its_text_at_once()
    {
        var bubble = _screen.Add("bubble", new(0, 0, 200, 10));
        bubble.Add(new Column { padding = new(10), widths = LayoutGroup.Sizing.Fill, heights = LayoutGroup.Sizing.Fit });
        var fitter = bubble.Add<SizeFitter>();
        var label = new Node("text", bubble).Add(new Label { wrap = true, size = 20, text = "short" }).Get<Label>()!;
        fitter.Fit();
        // Twice the padding of 10, and one line of 28 at this text size.
        Assert.Equal(20 + 28, bubble.Get<Rect>()!.size.Y, 0.01f);

        label.text = "a text that is much too long for one line of this width";
        fitter.Fit();
        var lines = (bubble.Get<Rect>()!.size.Y - 20) / 28;
        // Where the lines break depends on the font, so anything from three to five lines will do.
        Assert.True(lines is > 2.9f and < 5.1f, $"{lines} lines");
        Assert.Equal(180, label.rect.size.X);
    }

    [Fact]
    public void A_long_list_costs_only_what_is_seen_of_it()
    {
        var window = _screen.Add("window", new(0, 0, 300, 200));
        window.Add<ClipArea>();
        // Bound to both sides and the top of the window, the content grows downwards as the fitter
        // makes it taller.
        var content = new Node("content", window).Add<Rect>();
        (content.left, content.right, content.top) = (0, 0, 0);
        content.Node.Add<Column>();
        content.Node.Add<SizeFitter>();
        List<string> log = [];
        for (var i = 0; i < 100; i++)
        {
            var row = _screen.Add($"{i}", new(0, 0, 300, 50), content.Node);
            row.Add(new NotedGroup { Log = log });
            row.Add(new NotedGraphic { Log = log });
        }
        // Four are in sight, and their neighbours may reach into it.
        Assert.Equal(("0 1 2 3 4 5", "0 1 2 3 4"), Look());
        // The height counts all 100 rows of 50, though only the first six were arranged.
        Assert.Equal(5000, content.height);

        // Moving up by 2500 brings row 50 to the top edge. Rows 50 to 53 are in sight, one more at
        // either end is drawn, and two more are arranged.
        content.y += 2500;
        Assert.Equal(("48 49 50 51 52 53 54 55", "49 50 51 52 53 54"), Look());
        _screen.Press(10, 190);
        Assert.Equal("50", Pointer.Hit(new(10, 190))?.Name);

        // One that leaves the list is a piece like any other.
        content.Node.Find("99")!.SetParent(_screen.Canvas.Node);
        // Row 99 was far below the window; outside the list it is no longer clipped, so it is
        // drawn along with the rows in sight.
        Assert.EndsWith("99", Look().Drawn);
        // Whoever asks for a row out of sight gets it.
        Layout.Refresh(content.Node.Find("7")!.Get<Rect>()!);
        Assert.Equal(["arranged 7"], log);

        (string Arranged, string Drawn) Look()
        {
            log.Clear();
            _screen.Loop.Step();
            // The list is read only for its effect: graphics that are due get built, and so noted,
            // before the log is evaluated.
            _ = ((ICanvas)_screen.Canvas).List;
            var noted = (Noted("arranged "), Noted("drawn "));
            // Emptied again so that a check after Look sees only what happened since.
            log.Clear();
            return noted;
        }

        string Noted(string what) => string.Join(' ', log.Where(line => line.StartsWith(what)).Select(line => line[what.Length..]));
    }

    sealed class NotedGroup : LayoutGroup
    {
        public required List<string> Log { get; init; }
        public override float PreferredWidth => 300;
        public override float PreferredHeight(float width) => 50;
        /// <summary>
        /// Places nothing and only notes the call, so one entry stands for one arrangement of this
        /// row.
        /// </summary>
        public override void Arrange(Rect rect) => Log.Add($"arranged {Node.Name}");
    }

    sealed class NotedGraphic : Graphic
    {
        public required List<string> Log { get; init; }
        protected override void Build(UiMesh mesh) => Log.Add($"drawn {Node.Name}");
    }
}
