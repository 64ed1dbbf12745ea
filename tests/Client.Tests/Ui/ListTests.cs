/*
 * Drives a scrolling list and a card carousel through a simulated client: rows or cards are added,
 * mouse events are fed, time is stepped, and the outcome is read back. The two builders hook their
 * events to one shared list of strings, so a test can compare which events came, and in which
 * order, with a single assertion. xUnit makes a new instance for each test, so client, canvas and
 * notes start fresh; tests clear the notes only to drop earlier events of their own.
 */
using System.Numerics;
using Skarn.Platform;
using Rect = Skarn.Platform.Rect;

namespace Skarn.Client.Tests;

public sealed class ListTests : IDisposable
{
    readonly TestClient _client = new();
    readonly Node _canvas = new Node("Canvas").Add<Canvas>().Node;
    readonly List<string> _notes = [];

    public void Dispose() => _client.Dispose();

    static Node AddNode(string name, Node parent, float width, float height)
    {
        var node = new Node(name, parent);
        node.Add<Rect>().size = new(width, height);
        return node;
    }

    /// <summary>Four rows of 50 are seen.</summary>
    ListView AddList(ListViewItem? row = null, bool fitsHeights = false)
    {
        var node = AddNode("List", _canvas, 300, 200);
        node.Add<ClipArea>();
        // Content starts with height 0 and the fitter lets it grow with its rows: 20 rows of 50
        // make 1000, of which 800 can be scrolled in a view of 200.
        var content = AddNode("Content", node, 300, 0).Get<Rect>()!;
        (content.top, content.left) = (0, 0);
        content.Node.Add<Column>();
        content.Node.Add<SizeFitter>();
        // The template hangs beside the content, not in it, so it takes no place in the column.
        var template = AddNode("Row", node, 300, 50);
        row = template.Add(row ?? new());
        row.backgroundImage = template.Add<Image>();
        var list = node.Add(new ListView { content = content, listViewItemPrefab = row, needRefresItemHeight = fitsHeights, changeColor = true, selectColor = Color.Black });
        list.onItemClick += item => _notes.Add($"click {item.key}");
        list.onItemSelected += change => _notes.Add($"{change.Old?.key ?? "none"} to {change.New?.key ?? "none"}");
        list.onScrolled += position => _notes.Add($"{position:0.0}");
        return list;
    }

    [Fact]
    public void Rows_are_known_by_key_and_selected_by_a_click()
    {
        var list = AddList();
        list.AddItem(null);
        foreach (var key in (string[])["ann", "bob", "ann"]) list.AddItem(key);
        // Keys may be null or occur twice: the rows are null, ann, bob, ann, and GetItem finds the
        // first ann, at index 1.
        Assert.Same(list.viewItemList[1], list.GetItem("ann"));

        _client.Tap(list.viewItemList[2].Node);
        _client.Tap(list.viewItemList[2].Node);
        list.currentSelected = list.GetItem("ann");
        // The selection is told before the click. The second tap on bob selects nothing new, and a
        // selection made by code gives no click.
        Assert.Equal(["none to bob", "click bob", "click bob", "bob to ann"], _notes);
        Assert.Equal((Color.White, Color.Black), (list.viewItemList[2].backgroundImage!.color, list.viewItemList[1].backgroundImage!.color));

        // Only the first ann goes. It is the selected row, so the selection falls back to null.
        list.RemoveItem("ann");
        list.RemoveItem("nobody");
        // Three rows are left (null, bob, ann), so 3 is just past the end; it and -1 are ignored,
        // as the unknown key is.
        list.RemoveItemByIndex(3);
        list.RemoveItemByIndex(-1);
        Assert.Null(list.currentSelected);
        list.RemoveItemByIndex(0);
        Assert.Equal(["bob", "ann"], list.viewItemList.Select(item => item.key));

        list.listViewItemPrefab = null;
        Assert.Null(list.AddItem("cat"));
        Assert.Equal(2, list.viewItemList.Count);
    }

    [Fact]
    public void A_row_with_a_button_or_a_check_box_listens_to_these()
    {
        var list = AddList();
        list.onItemCheckChanged += change => _notes.Add($"{change.Item.key} {change.Checked}");
        var row = list.listViewItemPrefab!;
        // Button and box are hung on the template before AddItem, because the row made there gets
        // its own from it.
        row.clickBtn = AddNode("Button", row.Node, 40, 40).Add<Button>();
        row.clickBtn.Node.Add<Image>();
        row.checkBox = AddNode("Box", row.Node, 20, 20).Add<Toggle>();
        row.ShowCheckBox = true;
        row.checkBox.Node.Get<Rect>()!.x = 100;
        row.checkBox.Node.Add<Image>();
        var item = list.AddItem("ann")!;

        // With the button at -100 and the box at 100 the middle of the row is bare, so the next
        // tap shows that a row with a button no longer listens itself.
        item.clickBtn!.Node.Get<Rect>()!.x = -100;
        _client.Tap(item.Node);
        Assert.Empty(_notes);
        _client.Tap(item.clickBtn.Node);
        _client.Tap(item.checkBox!.Node);
        // A change made by code is told just as a tap on the box is. Once the row is not
        // interactable, its button gives no note.
        item.Checked = false;
        item.interactable = false;
        _client.Tap(item.clickBtn.Node);
        Assert.Equal(["none to ann", "click ann", "ann True", "ann False"], _notes);
        Assert.False(item.checkBox.isOn);
    }

    [Fact]
    public void The_list_goes_where_it_is_sent_once_new_rows_have_their_places()
    {
        var list = AddList();
        Fill(20);
        // 1 is the top and 0 the end. The move does not show after 0.1 s and is complete by 0.4 s,
        // so a caller must not expect the new position at once.
        list.scrollPosition = 0;
        _client.Step(0.1f);
        Assert.Equal(1, list.verticalPosition);
        _client.Step(0.3f);
        Assert.Equal(0, list.verticalPosition, 0.001f);

        // The chat goes to its end with each new line.
        Fill(1);
        list.scrollPosition = 0;
        _client.Step(0.4f);
        Assert.Equal(0, list.verticalPosition, 0.001f);

        _notes.Clear();
        // The step from 0 to 0.009 is too small to be told; only the jump to 0.5 leaves a note.
        list.verticalPosition = 0.009f;
        _client.Step();
        list.verticalPosition = 0.5f;
        _client.Step();
        Assert.Equal(["0.5"], _notes);
        Assert.Equal(0.5f, list.scrollPosition, 0.001f);

        // Clearing drops the old position too: the new rows begin at the top, not at 0.5.
        list.Clear();
        Fill(20);
        _client.Step(0.4f);
        Assert.Equal(1, list.verticalPosition, 0.001f);

        void Fill(int rows)
        {
            for (var i = 0; i < rows; i++) list.AddItem(i);
        }
    }

    [Fact]
    public void A_row_comes_to_the_middle_as_far_as_the_ends_allow()
    {
        var list = AddList();
        for (var i = 0; i < 20; i++) list.AddItem(i);
        _client.Step();
        // Half the view is 100. The middle of row 10 lies at 525, so the content goes up by 425.
        // Row 0 would give -75 and stops at 0; row 19 would give 875 and stops at 1000 - 200 =
        // 800.
        foreach (var (row, top) in ((int, float)[])[(10, 425), (0, 0), (19, 800)])
        {
            list.CenterOnItem(list.viewItemList[row].Node.Get<Rect>());
            Assert.Equal(-top, list.content!.top, 0.1f);
        }
    }

    /// <summary>As high as its text, which stands in a column.</summary>
    sealed class LineRow : ListViewItem
    {
        /// <summary>
        /// Needs a node named Text below the row; without it the lookup gives null and this throws.
        /// </summary>
        public override float GetHeight() => Node.Find("Text")!.Get<Rect>()!.height + 10;
    }

    [Fact]
    public void Rows_get_the_height_they_ask_for_also_out_of_sight()
    {
        var list = AddList(new LineRow(), fitsHeights: true);
        // Goes on the template before a row is made, since GetHeight looks for it in each row. The
        // layout element makes it 70 high instead of 10, so a row asks for 80 instead of its 50.
        var text = AddNode("Text", list.listViewItemPrefab!.Node, 100, 10);
        text.Add<SizeFitter>();
        text.Add(new LayoutElement { height = 70 });
        for (var i = 0; i < 30; i++) list.AddItem(i);
        _client.Step();
        _client.Step();
        // A row that comes after the others have settled must be measured too. At 80 each, fewer
        // than three rows fit into the view of 200, so most of the 31 are out of sight.
        list.AddItem(30);
        _client.Step(0.1f);
        Assert.All(list.viewItemList, item => Assert.Equal(80, item.Node.Get<Rect>()!.height));
    }

    // ---- the carousel

    CardScrollView AddCarousel(int cards)
    {
        var node = AddNode("Carousel", _canvas, 600, 200);
        var template = AddNode("Card", node, 100, 100);
        template.Add<Image>();
        template.Active = false;
        var carousel = node.Add(new CardScrollView { viewItemPrefab = template.Add<CardScrollViewItem>(), cellWidth = 60, yFixedPositionValue = 0, factor = 0.002f });
        carousel.onItemClick += card => _notes.Add($"click {card.key}");
        carousel.onItemSelected += change => _notes.Add($"{change.Old?.key ?? "none"} to {change.New?.key ?? "none"}");
        for (var i = 0; i < cards; i++) carousel.AddItem(i);
        return carousel;
    }

    /// <summary>
    /// The front card is the one with the highest DepthLevel; a carousel without cards makes this
    /// fail on null.
    /// </summary>
    static int InFront(CardScrollView carousel) => (int)carousel.viewItems.MaxBy(card => card.DepthLevel)!.key!;

    /// <summary>
    /// The tolerance is finer than the four decimals of the values, so their rounding is held as
    /// well: 5/6 is 0.83333 and would not pass for 0.8333.
    /// </summary>
    [Theory]
    [InlineData(1, 0.5f)]
    [InlineData(2, 0.8333f)]
    [InlineData(5, 1.0716f)]
    public void Cards_share_the_curves(int cards, float lastValue) =>
        Assert.Equal(lastValue, AddCarousel(cards).viewItems[^1].RealHV, 0.00001f);

    [Fact]
    public void A_chosen_card_is_selected_when_it_has_come_to_the_middle()
    {
        var carousel = AddCarousel(5);
        // Chosen by code, the card is selected and in the middle at once, without a step.
        carousel.currentSelected = carousel.GetItem(2);
        Assert.Equal(["none to 2"], _notes);
        Assert.Equal(2, InFront(carousel));
        Assert.Equal(0, carousel.viewItems[2].Node.LocalPosition.X, 0.1f);

        _notes.Clear();
        var next = carousel.viewItems[3].Node;
        // Only its left edge looks out from under the card in the middle.
        var edge = next.Get<Rect>()!.ToScreen(new(-45, 0));
        // The card is 100 wide, so -45 lies just inside its left side. The events are fed by hand
        // to press at exactly this point.
        InputFeed.MouseDown(edge);
        _client.Step();
        InputFeed.MouseUp(edge);
        _client.Step(0.1f);
        // The click is told first; the selection follows only when the card has arrived, between
        // 0.1 s and 0.3 s after the release.
        Assert.Equal(["click 3"], _notes);
        _client.Step(0.2f);
        Assert.Equal(["click 3", "2 to 3"], _notes);
        Assert.Equal(3, InFront(carousel));
        Assert.Equal(0, next.LocalPosition.X, 0.1f);

        // A click on the card already in the middle is told, but there is no new selection.
        _client.Tap(next);
        _client.Step(0.3f);
        Assert.Equal(["click 3", "2 to 3", "click 3"], _notes);
    }

    [Fact]
    public void A_drag_is_no_click_and_ends_at_the_card_in_front()
    {
        var carousel = AddCarousel(5);
        carousel.currentSelected = carousel.GetItem(2);
        _notes.Clear();
        // 60 is one cellWidth, so the front moves on by one card. 600 would be ten, but it ends at
        // card 4, the last.
        Drag(60);
        Assert.Equal(["2 to 3"], _notes);
        Drag(600);
        Assert.Equal(["2 to 3", "3 to 4"], _notes);
        Assert.Equal(4, InFront(carousel));

        void Drag(float distance)
        {
            // The steps in between give press, move and release a frame each.
            Vector2 from = new(640, 360);
            InputFeed.MouseDown(from);
            _client.Step();
            InputFeed.MouseMove(from + new Vector2(distance, 0));
            _client.Step();
            InputFeed.MouseUp(from + new Vector2(distance, 0));
            _client.Step(0.3f);
        }
    }
}
