/*
 * Sets up a loop, a window and a canvas for UI tests and plays the user's part on them. Touches
 * and keys go into InputFeed and are followed by a step of the loop, so a test can check the
 * outcome as soon as the call returns. Paint runs the layout and draws the screen into a Painter,
 * whose pixels DrawnBounds searches. The window size lives in the static Screen, so Dispose sets
 * it back for the next test.
 */
using System.Numerics;
using Skarn.ContentBuilder;

namespace Skarn.Platform.Tests;

/// <summary>A window with one empty canvas, and fingers on it. Positions are canvas units from the lower left corner.</summary>
public sealed class TestScreen : IDisposable
{
    public TestScreen(int width = 1280, int height = 720)
    {
        Loop = new();
        Screen.Resize(width, height);
        Canvas = new Node("Canvas").Add<Canvas>();
    }

    public TestLoop Loop { get; }
    public Canvas Canvas { get; }

    /// <summary>A node with a rectangle, placed by its lower left corner.</summary>
    public Node Add(string name, Area place, Node? parent = null)
    {
        var node = new Node(name, parent ?? Canvas.Node);
        var rect = node.Add<Rect>();
        (rect.left, rect.bottom, rect.width, rect.height) = (place.X, place.Y, place.Width, place.Height);
        return node;
    }

    public T Add<T>(string name, Area place, Node? parent = null) where T : Component, new() => Add(name, place, parent).Add<T>();

    public void Press(float x, float y, int id = Input.MouseId) => Feed(InputFeed.TouchDown, x, y, id);
    public void Move(float x, float y, int id = Input.MouseId) => Feed(InputFeed.TouchMove, x, y, id);
    public void Release(float x, float y, int id = Input.MouseId) => Feed(InputFeed.TouchUp, x, y, id);

    void Feed(Action<int, Vector2> feed, float x, float y, int id)
    {
        // The feed takes window pixels: in a window of 2560 x 1440 the scale is 2, and canvas
        // point 100, 50 becomes 200, 100.
        feed(id, new Vector2(x, y) * Screen.CanvasScale);
        Loop.Step();
    }

    public void Tap(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    public void Type(string text)
    {
        foreach (var letter in text) InputFeed.Type(letter.ToString());
        Loop.Step();
    }

    public void Type(params ReadOnlySpan<Key> keys)
    {
        // All keys go down before the first goes up, so several keys count as held together.
        foreach (var key in keys) InputFeed.KeyDown(key);
        foreach (var key in keys) InputFeed.KeyUp(key);
        Loop.Step();
    }

    /// <summary>What the canvas shows, after its layout.</summary>
    public Painter Paint()
    {
        Layout.Run();
        var painter = new Painter(Screen.Width, Screen.Height);
        painter.DrawScreen();
        return painter;
    }

    /// <summary>The part of the window on which anything is drawn.</summary>
    public Area DrawnBounds()
    {
        // Rows of the painter count from the top, but the result counts from the bottom: row 0 of
        // 720 gives low 719 and high 720. Right and high lie one past the last pixel. If nothing
        // is drawn, the width and height come out negative.
        var painter = Paint();
        int left = int.MaxValue, right = 0, low = int.MaxValue, high = 0;
        for (var y = 0; y < Screen.Height; y++)
        {
            for (var x = 0; x < Screen.Width; x++)
            {
                if (painter[x, y].A < 0.1f) continue;
                (left, right) = (Math.Min(left, x), Math.Max(right, x + 1));
                (low, high) = (Math.Min(low, Screen.Height - 1 - y), Math.Max(high, Screen.Height - y));
            }
        }
        return new(left, low, right - left, high - low);
    }

    public void Dispose()
    {
        Screen.Resize(1280, 720);
        Loop.Dispose();
    }
}
