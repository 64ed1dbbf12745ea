using System.Numerics;
using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>Tells the game what mouse and keyboard have done since the last frame.</summary>
sealed class InputReader
{
    static readonly Dictionary<KeyboardKey, Key> Keys = MakeKeys();

    readonly PressCounter _presses = PressCounter.Create();
    readonly MouseSampler _mouse = new();
    readonly List<KeyboardKey> _pressed = [];
    readonly List<(Key Key, bool Writes)> _strokes = [];
    readonly List<string> _letters = [];

    // The library's own scale comes from the size that was asked for. Where the system gave a smaller window, clicks landed too low.
    public InputReader() => Raylib.SetMouseScale(1, 1);

    static Dictionary<KeyboardKey, Key> MakeKeys()
    {
        Dictionary<KeyboardKey, Key> keys = new()
        {
            [KeyboardKey.KpEnter] = Key.Enter,
            [KeyboardKey.LeftShift] = Key.Shift,
            [KeyboardKey.RightShift] = Key.Shift,
            [KeyboardKey.LeftControl] = Key.Control,
            [KeyboardKey.RightControl] = Key.Control,
            // A Mac's copies and pastes with its own key.
            [KeyboardKey.LeftSuper] = Key.Control,
            [KeyboardKey.RightSuper] = Key.Control,
        };
        for (var i = 0; i < 10; i++) keys[KeyboardKey.Zero + i] = Key.Digit0 + i;
        foreach (var key in Enum.GetValues<Key>())
            if (Enum.TryParse<KeyboardKey>(key.ToString(), out var same) && key != Key.None) keys[same] = key;
        return keys;
    }

    public void Read()
    {
        ReadMouse();
        ReadKeys();
    }

    void ReadMouse()
    {
        var position = Raylib.GetMousePosition();
        // A Mac tells the mouse in points, and a window on a dense screen has more pixels than these.
        if (OperatingSystem.IsMacOS()) position *= new Vector2(Screen.Width, Screen.Height) / new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        position.Y = Screen.Height - position.Y;
        var presses = _presses.Take();
        if (!Raylib.IsWindowFocused() || !Raylib.IsCursorOnScreen()) presses = 0;
        _mouse.Sample(position, Raylib.IsMouseButtonDown(MouseButton.Left), presses);

        if (Raylib.GetMouseWheelMoveV() is var wheel && wheel != Vector2.Zero) InputFeed.Wheel(wheel);
    }

    static bool Writes(KeyboardKey key) => key is < KeyboardKey.Escape or >= KeyboardKey.Kp0 and <= KeyboardKey.KpEqual and not KeyboardKey.KpEnter;

    void ReadKeys()
    {
        _pressed.Clear();
        _strokes.Clear();
        _letters.Clear();
        while (Raylib.GetKeyPressed() is not 0 and var pressed)
        {
            var native = (KeyboardKey)pressed;
            _strokes.Add((Keys.GetValueOrDefault(native), Writes(native)));
            if (Keys.ContainsKey(native)) _pressed.Add(native);
        }
        while (Raylib.GetCharPressed() is not 0 and var letter) _letters.Add(char.ConvertFromUtf32(letter));
        TypingOrder.Feed(_strokes, _letters);
        // Before all releases: a slow frame may bring a key's press, its repetitions and its release at once.
        foreach (var (native, key) in Keys)
            if (Raylib.IsKeyPressedRepeat(native)) InputFeed.KeyDown(key);
        // Only now: the A of a quick Control and A must find the other key down, though both are up again.
        foreach (var native in _pressed)
            if (Raylib.IsKeyUp(native)) InputFeed.KeyUp(Keys[native]);
        foreach (var (native, key) in Keys)
            if (Raylib.IsKeyReleased(native)) InputFeed.KeyUp(key);
    }
}
