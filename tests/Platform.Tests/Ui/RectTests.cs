/*
 * Checks how a rectangle turns anchors, pivot and distances to its parent into a place, and how
 * window points relate to canvases. Each test hangs nodes below a canvas, changes something and
 * compares the outcome with numbers worked out by hand, often through PlaceOf, which measures in
 * the parent's coordinates. Tests that step the loop expect the result after a frame, the others
 * expect it at once. The window size is shared state, so Dispose hands it back through the
 * TestScreen.
 */
using System.Numerics;

namespace Skarn.Platform.Tests;

public sealed class RectTests : IDisposable
{
    readonly TestScreen _screen = new();

    public void Dispose() => _screen.Dispose();

    /// <summary>
    /// The parent needs a Rect of its own. Its pivot is the origin of the result, so with the pivot
    /// in the middle the y axis points up from there.
    /// </summary>
    static Area PlaceOf(Rect rect) => rect.BoundsIn(rect.Node.Parent!.Get<Rect>()!);

    [Theory]
    // In a parent 200 wide and 100 high whose middle is the origin: x, y, width, height.
    [InlineData("left 10, width 50, top 20, height 30", -90, 0, 50, 30)]
    [InlineData("width 50, left 10, height 30, top 20", -90, 0, 50, 30)]
    [InlineData("right 10, width 50, bottom 5, height 30", 40, -45, 50, 30)]
    [InlineData("left 10, right 20, top 5, bottom 15", -90, -35, 170, 80)]
    [InlineData("width 60, height 20, x 5, y -10", -25, -20, 60, 20)]
    public void Rectangles_stand_where_distances_to_the_parent_say(string distances, float x, float y, float width, float height)
    {
        var rect = _screen.Add("child", default, _screen.Add("parent", new(0, 0, 200, 100))).Get<Rect>()!;
        // Both anchors lie in the middle, so x and y count from there: width 60 at x 5 begins at 5
        // - 30 = -25. The other distances must still count from the edges of the parent.
        rect.anchorMin = rect.anchorMax = new(0.5f);
        foreach (var distance in distances.Split(", "))
        {
            // The properties are set one by one in the order of the text, which lets the second
            // row prove that width before left gives the same as left before width.
            var (name, value) = (distance.Split(' ')[0], float.Parse(distance.Split(' ')[1]));
            typeof(Rect).GetProperty(name)!.SetValue(rect, value);
        }
        Assert.Equal(new(x, y, width, height), PlaceOf(rect));
    }

    [Fact]
    public void A_stretched_rectangle_follows_its_parent_at_once()
    {
        var parent = _screen.Add("parent", new(0, 0, 200, 100)).Get<Rect>()!;
        var child = _screen.Add("child", default, parent.Node).Get<Rect>()!;
        // The order is left, top, right, bottom. In a parent of 400 x 300 this leaves 400 - 10 -
        // 30 = 360 by 300 - 20 - 40 = 240, with the lower left corner at -200 + 10 and -150 + 40.
        child.margins = new(10, 20, 30, 40);

        parent.size = new(400, 300);

        Assert.Equal(new(360, 240), child.size);
        Assert.Equal(new(-190, -110, 360, 240), PlaceOf(child));
    }

    [Fact]
    public void Moving_the_node_moves_the_rectangle_and_lasts()
    {
        var rect = _screen.Add("card", new(100, 100, 50, 50)).Get<Rect>()!;
        rect.Node.LocalPosition = new(7, 8, 1);
        _screen.Loop.Step();
        Assert.Equal(new(7, 8, 1), rect.Node.LocalPosition);

        // Moving by the anchored position must start from the place the node was given and keep
        // its depth of 1.
        rect.anchoredPosition += new Vector2(1, 1);
        Assert.Equal(new(8, 9, 1), rect.Node.LocalPosition);
    }

    [Fact]
    public void Another_pivot_leaves_the_rectangle_in_place()
    {
        var rect = _screen.Add("bar", new(100, 100, 50, 20)).Get<Rect>()!;
        var before = PlaceOf(rect);
        rect.pivot = new(0, 1);
        Assert.Equal(before, PlaceOf(rect));
        // The area counts from the pivot, which is now the upper left corner, so the rectangle
        // reaches from -20 up to 0.
        Assert.Equal(new(0, -20, 50, 20), rect.area);
    }

    [Fact]
    public void A_clone_keeps_its_distances_below_a_parent_of_another_size()
    {
        var rect = new Node("row", _screen.Add("small", new(0, 0, 100, 100))).Add<Rect>();
        (rect.left, rect.right, rect.top, rect.height, rect.pivot) = (5, 5, 5, 20, new(0, 1));
        var parent = _screen.Add("large", new(0, 0, 500, 300));

        var clone = rect.Node.Clone(parent).Get<Rect>()!;

        // Left and right stay 5, so the width grows to 500 - 10 = 490. The top edge is at 150 - 5
        // = 145, and the height of 20 puts the lower one at 125.
        Assert.Equal(new(-245, 125, 490, 20), PlaceOf(clone));
    }

    [Theory]
    [InlineData(1280, 720, 1280, 720)]
    [InlineData(2560, 1440, 1280, 720)]
    [InlineData(1920, 720, 1920, 720)]
    [InlineData(640, 720, 1280, 1440)]
    public void The_canvas_always_shows_the_whole_reference_area(int width, int height, float canvasWidth, float canvasHeight)
    {
        // The smaller ratio to 1280 x 720 sets the scale: 640 x 720 gives 0.5 and 1, so the canvas
        // measures 640 / 0.5 by 720 / 0.5.
        Screen.Resize(width, height);
        _screen.Loop.Step();
        Assert.Equal(new(canvasWidth, canvasHeight), _screen.Canvas.rect.size);
        // World points of an overlay canvas are window pixels.
        Assert.Equal(new(width, height, 0), _screen.Canvas.rect.ToWorld(new(canvasWidth / 2, canvasHeight / 2)));
    }

    [Theory]
    [InlineData(Canvas.Mode.Overlay)]
    [InlineData(Canvas.Mode.Camera)]
    [InlineData(Canvas.Mode.World)]
    public void Window_points_lead_into_rectangles_and_back(Canvas.Mode mode)
    {
        var camera = new Node("Camera") { LocalPosition = new(300, 500, -200), LocalRotation = Quaternion.CreateFromYawPitchRoll(0.3f, 0.9f, 0) }.Add<Camera>();
        var canvas = new Node("Canvas") { LocalRotation = camera.Node.Rotation, LocalPosition = camera.Node.Position + camera.Node.Forward * 700 }
            .Add(new Canvas { mode = mode, camera = camera }).Get<Canvas>()!;
        var rect = new Node("plate", canvas.Node).Add<Rect>();
        (rect.width, rect.height, rect.x, rect.y) = (80, 40, 120, -60);
        _screen.Loop.Step();

        // The point is 30, 10 from the middle of a plate at 120, -60, hence 150, -50 from the
        // middle of the canvas.
        var point = rect.ToScreen(new(30, 10));
        Assert.True(rect.ScreenToLocal(point, out var local));
        Assert.True(Vector2.Distance(new(30, 10), local) < 0.01f, local.ToString());
        // In the world the size on the window depends on the distance to the camera, so only the
        // way back is checked there.
        if (mode != Canvas.Mode.World) Assert.True(Vector2.Distance(point, new(640 + 150, 360 - 50)) < 0.05f, point.ToString());
    }
}
