using System.Numerics;
using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>Tells the game what mouse and keyboard have done since the last frame.</summary>
sealed class InputReader
{
    static readonly Dictionary<KeyboardKey, Key> Keys = MakeKeys();

    readonly PressCounter _presses = PressCounter.Create();
    readonly List<KeyboardKey> _pressed = [];
    Vector2 _position;
    bool _held;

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
        // The mouse is told in the system's points from the top; a window on a dense screen has more pixels than these.
        var scale = new Vector2(Screen.Width, Screen.Height) / new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var position = Raylib.GetMousePosition() * scale;
        position.Y = Screen.Height - position.Y;
        if (position != _position) InputFeed.MouseMove(_position = position);

        bool held = Raylib.IsMouseButtonDown(MouseButton.Left), wasHeld = _held;
        var presses = _presses.Take();
        if (!Raylib.IsWindowFocused() || !Raylib.IsCursorOnScreen()) presses = 0;
        if (held && !wasHeld) presses = Math.Max(1, presses);
        for (; presses > 0; presses--)
        {
            if (_held) InputFeed.MouseUp(position);
            InputFeed.MouseDown(position);
            _held = true;
        }
        if (_held && !held) InputFeed.MouseUp(position);
        _held = held;

        if (Raylib.GetMouseWheelMoveV() is var wheel && wheel != Vector2.Zero) InputFeed.Wheel(wheel);
    }

    void ReadKeys()
    {
        _pressed.Clear();
        while (Raylib.GetKeyPressed() is not 0 and var pressed)
        {
            if (!Keys.TryGetValue((KeyboardKey)pressed, out var key)) continue;
            InputFeed.KeyDown(key);
            _pressed.Add((KeyboardKey)pressed);
        }
        // Only now: the A of a quick Control and A must find the other key down, though both are up again.
        foreach (var native in _pressed)
            if (Raylib.IsKeyUp(native)) InputFeed.KeyUp(Keys[native]);
        foreach (var (native, key) in Keys)
        {
            if (Raylib.IsKeyPressedRepeat(native)) InputFeed.KeyDown(key);
            if (Raylib.IsKeyReleased(native)) InputFeed.KeyUp(key);
        }
        while (Raylib.GetCharPressed() is not 0 and var letter) InputFeed.Type(char.ConvertFromUtf32(letter));
    }
}
