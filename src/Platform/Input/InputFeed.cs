using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// The back end's side of <see cref="Input"/>: call these as things happen, before the loop's next step.
/// Positions are window pixels from the lower left corner.
/// </summary>
public static class InputFeed
{
    public static void TouchDown(int id, Vector2 position) => Input.Change(id, TouchPhase.Began, position);
    public static void TouchMove(int id, Vector2 position) => Input.Change(id, TouchPhase.Moved, position);
    public static void TouchUp(int id, Vector2 position) => Input.Change(id, TouchPhase.Ended, position);

    public static void MouseDown(Vector2 position) => TouchDown(Input.MouseId, position);
    /// <summary>Also while the button is up.</summary>
    public static void MouseMove(Vector2 position) => TouchMove(Input.MouseId, position);
    public static void MouseUp(Vector2 position) => TouchUp(Input.MouseId, position);
    /// <summary>In notches; up and right are positive.</summary>
    public static void Wheel(Vector2 notches) => Input.Turn(notches);

    /// <summary>Again for each repetition while a key stays down.</summary>
    public static void KeyDown(Key key) => Input.KeyDown(key);
    public static void KeyUp(Key key) => Input.KeyUp(key);
    /// <summary>Text as the system composed it: a letter, or the words an input method has chosen.</summary>
    public static void Type(string text) => Input.Type(text);
}
