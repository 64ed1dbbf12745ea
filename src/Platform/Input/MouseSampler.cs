using System.Numerics;

namespace Skarn.Platform;

/// <summary>
/// For back ends that can only look at the mouse once a frame, and beside that count its presses: of a tap between two looks
/// the count alone tells. Both are not taken at the same moment, so a press may come to one of them a frame before the other.
/// </summary>
public sealed class MouseSampler
{
    Vector2 _position;
    bool _held;
    /// <summary>Presses that were counted in the last frame, but not seen so far.</summary>
    int _unseen;
    /// <summary>A press was seen in the last frame, but not counted so far.</summary>
    bool _uncounted;

    /// <summary>Where the mouse is, whether its button is down, and how many presses were counted since the last call.</summary>
    public void Sample(Vector2 position, bool held, int presses)
    {
        if (_uncounted && presses > 0) presses--;
        _uncounted = false;
        if (held && !_held)
        {
            if (_unseen > 0) _unseen--;
            else if (presses > 0) presses--;
            else _uncounted = true;
        }

        // What has still not been seen were taps, where the mouse was then.
        for (; _unseen > 0; _unseen--)
        {
            if (_held) InputFeed.MouseUp(_position);
            InputFeed.MouseDown(_position);
            if (!_held) InputFeed.MouseUp(_position);
        }
        _unseen = presses;

        if (position != _position) InputFeed.MouseMove(_position = position);
        if (held == _held) return;
        _held = held;
        if (held) InputFeed.MouseDown(position);
        else InputFeed.MouseUp(position);
    }
}
