/*
 * Checks what components hear when fingers, the mouse or keys act on the screen, and in which
 * order. Tests place areas with listeners, feed input through the test screen, InputFeed or
 * MouseSampler, and step frames so that it is handled. Listeners write into one static log, which
 * the constructor ties to the list of the running test; Hears compares it and empties it. Later
 * tests use buttons, a scroll view and an input field and look at their state or their click
 * events instead.
 */
namespace Skarn.Platform.Tests;

public sealed class PointerTests : IDisposable
{
    readonly TestScreen _screen = new();
    readonly List<string> _heard = [];

    /// <summary>
    /// AddArea creates listeners without arguments, so the log reaches them through a static field.
    /// That works because xUnit runs the tests of one class one after another.
    /// </summary>
    public PointerTests() => Listener.Heard = _heard;

    public void Dispose() => _screen.Dispose();

    public class Listener : Component, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit
    {
        public static List<string> Heard = [];

        protected void Hear(string what) => Heard.Add($"{Node.Name} {what}");
        public void OnPointerDown(PointerEvent pointer) => Hear("down");
        public void OnPointerUp(PointerEvent pointer) => Hear("up");
        public void OnPointerClick(PointerEvent pointer) => Hear("click");
        public void OnPointerEnter(PointerEvent pointer) => Hear("enter");
        public void OnPointerExit(PointerEvent pointer) => Hear("exit");
    }

    public sealed class DragListener : Listener, IBeginDrag, IDrag, IEndDrag
    {
        public void OnBeginDrag(PointerEvent pointer) => Hear("begin");
        public void OnDrag(PointerEvent pointer) => Hear($"drag {pointer.Delta.X}");
        public void OnEndDrag(PointerEvent pointer) => Hear("end");
    }

    Node AddArea<T>(string name, Area place, Node? parent = null) where T : Component, new()
    {
        // The image gives the node a surface to be hit; the listener on the same node gets the
        // events.
        var image = _screen.Add<Image>(name, place, parent);
        image.Node.Add<T>();
        return image.Node;
    }

    void Hears(params string[] expected)
    {
        // The whole log has to match, so an extra event fails as surely as a missing one. Emptying
        // it lets the next call cover only what follows.
        Assert.Equal(expected, _heard);
        _heard.Clear();
    }

    [Fact]
    public void A_release_is_told_before_the_click_and_the_end_of_the_drag()
    {
        AddArea<DragListener>("card", new(100, 100, 100, 100));

        _screen.Press(150, 150);
        _screen.Move(153, 150);
        Hears("card enter", "card down");
        _screen.Move(170, 150);
        _screen.Release(175, 150);
        // Moving by 3 began no drag, and the first one reports 170 - 153 = 17, the way since the
        // last move and not since the press. The card was both pressed and dragged, so it still
        // gets its click.
        Hears("card begin", "card drag 17", "card drag 5", "card up", "card click", "card end", "card exit");
    }

    [Fact]
    public void Pulling_a_list_by_its_button_does_not_click_the_button()
    {
        var list = AddArea<DragListener>("list", new(100, 100, 400, 400));
        AddArea<Listener>("button", new(0, 0, 100, 50), list);

        _screen.Press(150, 120);
        _heard.Clear();
        _screen.Move(150, 200);
        _screen.Release(150, 120);
        // Once the list takes over the drag, the button is told "up" and loses its press, so
        // letting go above it again brings no click. The drags read 0 because the finger moves
        // only vertically.
        Hears("button exit", "button up", "list begin", "list drag 0", "button enter", "list drag 0", "list end", "button exit", "list exit");
    }

    [Fact]
    public void Two_fingers_hold_two_things()
    {
        AddArea<DragListener>("stick", new(0, 0, 200, 200));
        AddArea<Listener>("attack", new(1000, 0, 200, 200));

        _screen.Press(100, 100, id: 1);
        _screen.Press(1100, 100, id: 2);
        _screen.Move(150, 100, id: 1);
        _screen.Release(1100, 100, id: 2);
        _screen.Release(150, 100, id: 1);
        // Each finger keeps its own target: lifting the second clicks "attack" while the first
        // goes on dragging "stick".
        Hears("stick enter", "stick down", "attack enter", "attack down", "stick begin", "stick drag 50",
            "attack up", "attack click", "attack exit", "stick up", "stick click", "stick end", "stick exit");
    }

    [Fact]
    public void The_topmost_thing_takes_the_touch_and_what_lets_it_through_does_not()
    {
        AddArea<Listener>("below", new(0, 0, 500, 500));
        var window = new Node("Top").Add(new Canvas { sortingOrder = 5 }).Node;
        _screen.Add<Label>("text", new(0, 0, 500, 500), window).text = "no obstacle";
        var mask = _screen.Add<Hole>("mask", new(0, 0, 500, 500), window);
        mask.Node.Add<Listener>();

        _screen.Tap(400, 100);
        Hears("mask enter", "mask down", "mask up", "mask click", "mask exit");
        _screen.Tap(100, 100);
        Hears("below enter", "below down", "below up", "below click", "below exit");

        // The label covers both points but is missing here: text does not stop touches.
        Assert.Equal(["mask", "below"], Pointer.HitAll(new(400, 100)).Select(node => node.Name));
        Assert.False(Pointer.IsOverUi(new(600, 100)));
    }

    /// <summary>Lets touches of its left half through.</summary>
    public sealed class Hole : Image
    {
        /// <summary>
        /// The point counts from the centre of the image. With a width of 500, a tap at x 400
        /// arrives as 150 and hits, one at 100 arrives as -150 and falls through.
        /// </summary>
        public override bool IsHit(System.Numerics.Vector2 point) => point.X > 0;
    }

    [Fact]
    public void Nothing_is_touched_outside_a_clipped_area()
    {
        var view = _screen.Add<ClipArea>("view", new(100, 100, 100, 100)).Node;
        // Places count from the parent's corner, so this area reaches from y -400 to 600 on
        // screen. The tap at 300 is inside it but above the view, which ends at 200.
        AddArea<Listener>("long", new(0, -500, 100, 1000), view);
        _screen.Tap(150, 300);
        Hears();
        _screen.Tap(150, 150);
        Assert.Contains("long click", _heard);
    }

    [Fact]
    public void A_tap_within_one_frame_is_not_lost()
    {
        AddArea<Listener>("button", new(0, 0, 100, 100));
        // Two whole clicks arrive before any frame is stepped. They have to be spread out, one
        // phase a frame, or a press and its release would cancel out unseen.
        InputFeed.MouseDown(new(50, 50));
        InputFeed.MouseUp(new(50, 50));
        InputFeed.MouseDown(new(50, 50));
        InputFeed.MouseUp(new(50, 50));

        List<TouchPhase?> phases = [];
        for (var i = 0; i < 5; i++)
        {
            _screen.Loop.Step();
            phases.Add(Input.Find(Input.MouseId)?.Phase);
        }
        Assert.Equal([TouchPhase.Began, TouchPhase.Ended, TouchPhase.Began, TouchPhase.Ended, null], phases);
        Assert.Equal(2, _heard.Count(what => what == "button click"));
    }

    [Fact]
    public void A_key_holds_a_finger_on_an_element_while_the_mouse_does_something_else()
    {
        AddArea<Listener>("skill", new(1000, 0, 100, 100));
        Input.HoldWith(Key.J, "skill");

        InputFeed.KeyDown(Key.J);
        _screen.Press(10, 10);
        Assert.Equal(2, Input.Touches.Count);
        // The key's finger rests on the middle of the element: 1000 + 50 and 0 + 50.
        Assert.Equal(new(1050, 50), Input.Touches[0].Position);
        InputFeed.KeyUp(Key.J);
        _screen.Loop.Step();
        Hears("skill enter", "skill down", "skill up", "skill click", "skill exit");

        // Too short for one frame.
        InputFeed.KeyDown(Key.J);
        InputFeed.KeyUp(Key.J);
        // Two frames, one for the press and one for the release, though both were fed at once.
        _screen.Loop.Step(2);
        Hears("skill enter", "skill down", "skill up", "skill click", "skill exit");
        Input.HoldWith(Key.J, "");
    }

    /// <summary>Each frame: whether the button is seen down, and how many presses were counted.</summary>
    [Theory]
    [InlineData("down1 down0 up0", 1)]
    [InlineData("up1 down0 up0", 1)]            // counted a frame early
    [InlineData("down0 down1 up0", 1)]          // counted a frame late
    [InlineData("down0 up0 down0 up0", 2)]      // nobody counts
    [InlineData("up1 up0", 1)]                  // shorter than a frame
    [InlineData("down2 up0", 2)]
    [InlineData("down1 down1 up0", 2)]
    public void A_mouse_that_is_seen_once_a_frame_clicks_as_often_as_it_was_pressed(string frames, int clicks)
    {
        AddArea<Listener>("card", new(100, 100, 100, 100));
        var mouse = new MouseSampler();
        // The two idle frames at the end let a press that is counted late, or still waiting, come
        // to its release.
        foreach (var frame in $"{frames} up0 up0".Split(' '))
        {
            // The word says whether the button is seen down, the last digit how many presses were
            // counted: "down2" is a button held now after two presses.
            mouse.Sample(new(150, 150), frame.StartsWith("down"), frame[^1] - '0');
            _screen.Loop.Step();
        }
        // Clicks queued by the sampler take a frame for each phase, so the queue needs time to
        // empty.
        _screen.Loop.Step(4);
        Assert.Equal(clicks, _heard.Count(static heard => heard == "card click"));
    }

    /// <summary>Frames between two taps, how far apart they are, and whether something has come over the button meanwhile.</summary>
    [Theory]
    [InlineData(5, 0, false, "button")]
    [InlineData(5, 0, true, "")]             // the second half of a double click
    [InlineData(5, 30, true, "question")]
    [InlineData(20, 0, true, "question")]
    public void A_second_click_is_for_what_the_first_one_met(int pause, float distance, bool isCovered, string clicked)
    {
        AddArea<Listener>("button", new(0, 0, 100, 100));
        _screen.Tap(50, 50);
        // The cover comes after the first tap and lies on top. A quick second tap on the same spot
        // then clicks neither of the two; a longer pause or a tap further away reaches the cover.
        if (isCovered) AddArea<Listener>("question", new(0, 0, 100, 100));
        _screen.Loop.Step(pause);
        _heard.Clear();
        _screen.Tap(50 + distance, 50);
        Assert.Equal(clicked, string.Join(' ', _heard.Where(static heard => heard.EndsWith("click")).Select(static heard => heard.Split(' ')[0])));
    }

    [Fact]
    public void What_cannot_be_taken_back_waits_until_the_player_has_seen_it()
    {
        List<string> clicks = [];
        Button AddButton(string name, float x, bool deliberate)
        {
            var button = _screen.Add<Image>(name, new(x, 0, 100, 100)).Node.Add(new Button { deliberate = deliberate });
            button.onClick += () => clicks.Add(name);
            return button;
        }

        AddButton("open", 0, deliberate: false);
        var buy = AddButton("buy", 200, deliberate: true);
        var sell = AddButton("sell", 400, deliberate: true);
        void Tap()
        {
            foreach (var x in (float[])[50, 250, 450]) _screen.Tap(x, 50);
        }

        Tap();
        // All three were tapped, but the deliberate ones had only just appeared and let the tap
        // pass without effect.
        Assert.Equal(["open"], clicks);
        _screen.Loop.Step(25);
        Tap();
        // After the wait "buy" counts, but "sell", tapped right after it, does not.
        Assert.Equal(["open", "open", "buy"], clicks);
        _screen.Loop.Step(25);
        buy.Node.Active = false;
        Tap();
        // Switching "buy" off just before the taps holds "sell" back as well, although it has been
        // there all along.
        Assert.Equal(["open", "open", "buy", "open"], clicks);
        // Code and keys mean what they do.
        sell.Click();
        Assert.Equal("sell", clicks[^1]);
    }

    /// <summary>Frames after a question has come, and where it is answered: the click that led to it was at 50.</summary>
    [Theory]
    [InlineData(10, 250, false)]
    [InlineData(18, 250, true)]             // who has moved there has seen it
    [InlineData(18, 50, false)]
    [InlineData(27, 50, true)]
    public void What_does_not_count_does_not_look_pressed(int pause, float x, bool counts)
    {
        var open = _screen.Add<Image>("open", new(0, 0, 100, 100)).Node.Add<Button>();
        // Added later, the answer lies above "open" and covers it, so once shown it takes the
        // presses at 50 as well as at 250.
        var answer = _screen.Add<Image>("answer", new(0, 0, 300, 100)).Node.Add(new Button { deliberate = true });
        answer.Node.Active = false;
        open.onClick += () => answer.Node.Active = true;
        var clicks = 0;
        answer.onClick += () => clicks++;
        _screen.Tap(50, 50);
        _screen.Loop.Step(pause);
        _screen.Press(x, 50);
        // Checked while the finger is still down: a press that will not count must not show as
        // one. The wait is longer at 50, where the first click was, than at 250: 18 frames suffice
        // only for the latter.
        Assert.Equal(counts, answer.isPressed);
        _screen.Release(x, 50);
        Assert.Equal(counts ? 1 : 0, clicks);
    }

    [Fact]
    public void A_list_moves_where_it_shows_nothing_too()
    {
        var list = _screen.Add<ScrollView>("list", new(0, 0, 300, 300));
        var rows = _screen.Add("rows", new(0, 0, 300, 900), list.Node).Get<Rect>()!;
        list.content = rows;
        // 1 is the top of the list. Of 900 units 600 are hidden, so dragging by about 100 moves
        // the position by a sixth, to roughly 0.83.
        list.verticalPosition = 1;
        _screen.Press(150, 100);
        _screen.Move(150, 110);
        _screen.Move(150, 210);
        Assert.True(list.verticalPosition < 0.9f);
        // The rows have no graphic, so it is the list itself that is hit.
        Assert.Equal("list", Pointer.Hit(new(150, 200))!.Name);
        _screen.Release(150, 200);
    }

    [Fact]
    public void Keys_are_axes_unless_the_player_types()
    {
        InputFeed.KeyDown(Key.W);
        InputFeed.KeyDown(Key.Left);
        _screen.Loop.Step();
        Assert.Equal((-1, 1), (Input.Horizontal, Input.Vertical));

        _screen.Add<InputField>("name", new(0, 0, 100, 100)).Activate();
        // Both keys are still held; the active field alone silences the axes, without a frame in
        // between.
        Assert.Equal((0, 0), (Input.Horizontal, Input.Vertical));

        InputFeed.KeyDown(Key.Escape);
        _screen.Loop.Step();
        // Escape still works as "back" while the field is active. The press is reported only in
        // its own frame, and the release in the one after.
        Assert.True(Input.BackPressed);
        InputFeed.KeyUp(Key.Escape);
        _screen.Loop.Step();
        Assert.Equal((false, true), (Input.BackPressed, Input.BackReleased));
    }
}
