/*
 * Tests short notices and tooltips. MakeQueue builds a queue with room for three notices that live
 * one second, Add feeds it one notice per letter, and Shown joins the texts of its active
 * children, so the state of a queue reads as a string such as "ab". The last two tests go through
 * whole windows instead: toasts that stay away in battle, and a tooltip that picks its place.
 */
using System.Numerics;
using Skarn.Platform;

namespace Skarn.Client.Tests;

public sealed class NoticeTests : IDisposable
{
    readonly TestClient _client = new();

    public void Dispose() => _client.Dispose();

    static PopItemControl MakeQueue(Action<PopItemControl>? change = null)
    {
        // Built inactive, so that the values and the caller's change are in place before the queue
        // wakes.
        var node = new Node("Queue", active: false);
        var template = new Node("Toast", node);
        template.Add<Label>();
        var queue = node.Add(new PopItemControl { showItemCount = 3, existTime = 1, template = template });
        change?.Invoke(queue);
        node.Active = true;
        return queue;
    }

    static void Add(PopItemControl queue, string texts)
    {
        // Equals is here the static object.Equals, so notices count as the same when their texts
        // are equal. Put relies on each item being a string.
        foreach (var text in texts) queue.AddItem($"{text}", Put, Equals);

        static bool Put(Node control, object text)
        {
            control.Get<Label>()!.text = (string)text;
            return true;
        }
    }

    static string Shown(PopItemControl queue) => string.Concat(queue.Node.Children.Where(child => child.Active).Select(child => child.Get<Label>()!.text));

    [Fact]
    public void Notices_come_one_by_one_and_the_rest_waits_for_room()
    {
        var queue = MakeQueue();
        Add(queue, "abcde");
        List<string> shown = [];
        for (var frame = 0; frame < 60; frame++)
        {
            _client.Step();
            // Only changes are kept. The list starts empty, so the first frame is recorded
            // whatever it shows, which proves that "a" is there from the first step.
            if (shown.LastOrDefault() != Shown(queue)) shown.Add(Shown(queue));
        }
        // When a goes, d does not follow at once but comes as b goes, so "bcd" is never seen.
        Assert.Equal(["a", "ab", "abc", "bc", "cd", "de"], shown);
    }

    [Fact]
    public void Nobody_is_told_the_same_twice()
    {
        var queue = MakeQueue();
        Add(queue, "ab");
        _client.Step();
        Add(queue, "b");
        _client.Step(0.6f);
        // Said again at 0.6 s, a gets its second anew. At 1.2 s b, last said near the start, is
        // gone; at 1.8 s a is gone too.
        Add(queue, "a");
        _client.Step(0.6f);
        // It was said again: it stays longer than what came after it.
        Assert.Equal("a", Shown(queue));
        _client.Step(0.6f);
        Assert.Equal("", Shown(queue));
    }

    [Fact]
    public void A_notice_can_take_the_place_of_the_former_one()
    {
        var queue = MakeQueue(queue => queue.isReplace = true);
        Add(queue, "a");
        Assert.Equal("a", Shown(queue));
        // Each notice replaces the former at once, without a step, and b may come back after c.
        Add(queue, "bcb");
        Assert.Equal("b", Shown(queue));
        queue.Clear();
        Assert.Equal("", Shown(queue));
    }

    [Fact]
    public void Toasts_keep_quiet_in_battles()
    {
        _client.AddWindow<PopInfoWindow>("<Node><Rect /><Node id='toast'><Label /></Node><PopItemControl template='#toast' /><PopInfoWindow /></Node>");
        PopInfoWindow.ShowInfo("Saved");
        _client.Step();
        Assert.Equal("Saved", WindowDatabase.GetWindow<PopInfoWindow>()!.Node.GetBelow<Label>()!.text);
        _client.Game.ChangeState(GameState.InBattle);
        PopInfoWindow.ShowInfo("Saved");
        // This covers two things: the toast from before the battle is gone, and the new one opened
        // no window.
        Assert.Null(WindowDatabase.GetWindow<PopInfoWindow>());
    }

    /// <summary>The window is 1280 x 720 about its middle, the panel 200 x 100.</summary>
    [Theory]
    [InlineData(0, 0, 0, 100)]              // above
    [InlineData(0, 300, -150, 300)]         // no room above: to the left
    [InlineData(-600, 300, -450, 300)]      // nor there: to the right
    [InlineData(0, 340, -150, 310)]         // never over the edge
    [InlineData(-620, 0, -540, 100)]
    public void A_tooltip_stands_beside_its_thing_where_there_is_room(float x, float y, float left, float top)
    {
        _client.AddWindow<TipWindow>("""
            <Node><Rect margins="0" /><Image />
              <Node><Rect id="panel" width="200" height="100" /><TipWindowController key="item" window="#panel" m_titleText="#title" /><Node id="title"><Label /></Node></Node>
              <TipWindow /></Node>
            """);
        // The layout runs before the tip is asked for, because the tip is placed by where the
        // thing stands.
        var thing = WindowDatabase.CreateRectTransform("Thing", 0, rect => rect.anchoredPosition = new(x, y));
        Layout.Run();
        TipWindow.ShowTip("item", thing.Node, new Sweet());

        var panel = WindowDatabase.GetWindow<TipWindow>()!.GetController("item")!;
        // The colour tags of the title do not reach the label.
        Assert.Equal("A sweet", panel.m_titleText!.text);
        // The expected point is the middle of the panel, and the window ends at 640 and 360. Above
        // a thing at y 300 the panel would reach 450, so it goes to the side. At y 340 it would
        // reach 390 and comes down by 30 to 310; at x -620 it would reach -720 and moves in by 80
        // to -540.
        Assert.True(Vector2.Distance(new(left, top), panel.window.anchoredPosition) < 0.1f, $"{panel.window.anchoredPosition}");
        _client.Tap(panel.Node);
        Assert.Null(WindowDatabase.GetWindow<TipWindow>());
    }

    sealed class Sweet : IDescribable
    {
        public string GetTitle() => "A <color=#FF0000>sweet</color>";
        public Sprite? GetIcon() => null;
        public string GetDescription() => "";
    }
}
