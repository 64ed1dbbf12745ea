using System.Numerics;

namespace Skarn.Platform;

/// <summary>Moves its content behind a window by dragging, throwing and the wheel.</summary>
public class ScrollView : Component, IBeginDrag, IDrag, IEndDrag, IWheel
{
    public enum Movement
    {
        /// <summary>Anywhere.</summary>
        Unrestricted,
        /// <summary>Past the ends against a growing resistance, and back when let go.</summary>
        Elastic,
        /// <summary>Not past the ends.</summary>
        Clamped,
    }

    const float WheelStep = 60, ReturnTime = 0.1f, SpeedLeftAfterSecond = 0.135f, Resistance = 0.55f;

    Vector2 _speed, _dragStart, _contentStart, _lastPosition = new(float.NaN);
    bool _dragging;

    public Rect? content;
    /// <summary>The window; its own rectangle when none is given.</summary>
    public Rect? viewport;
    public bool horizontal;
    public bool vertical = true;
    public Movement movement = Movement.Elastic;
    /// <summary>After every movement, with <see cref="normalizedPosition"/>, also one made by code.</summary>
    public EventList<Vector2> onChanged = new();

    protected Rect View => viewport ? viewport : Node.GetOrAdd<Rect>();

    /// <summary>(0, 0) shows the lower left end, (1, 1) the upper right one; beyond that while it is pulled past an end.</summary>
    public Vector2 normalizedPosition
    {
        get => new(horizontalPosition, verticalPosition);
        set => (horizontalPosition, verticalPosition) = (value.X, value.Y);
    }

    public float horizontalPosition { get => Position(0); set => MoveTo(0, value); }
    /// <summary>1 at the top.</summary>
    public float verticalPosition { get => Position(1); set => MoveTo(1, value); }

    float Position(int axis)
    {
        if (!content) return 1 - axis;
        var (shown, all) = (Span(View.area, axis), Span(content.BoundsIn(View), axis));
        var hidden = all.Length - shown.Length;
        // What fits as a whole stands at its beginning, until it is pulled.
        if (hidden <= 0.01f) return axis == 0 ? 0 : 1 + MathF.Max(0, shown.Start + shown.Length - all.Start - all.Length) / shown.Length;
        return (shown.Start - all.Start) / hidden;
    }

    void MoveTo(int axis, float position)
    {
        if (!content) return;
        var (shown, all) = (Span(View.area, axis), Span(content.BoundsIn(View), axis));
        var hidden = MathF.Max(0, all.Length - shown.Length);
        _speed = default;
        Shift(axis, hidden > 0 ? shown.Start - hidden * position - all.Start : Overhang(axis));
    }

    void Shift(int axis, float distance)
    {
        var place = content!.anchoredPosition;
        place[axis] += distance;
        content.anchoredPosition = place;
    }

    static (float Start, float Length) Span(Area area, int axis) => axis == 0 ? (area.X, area.Width) : (area.Y, area.Height);

    /// <summary>How far the content must move to stand within its ends again.</summary>
    float Overhang(int axis)
    {
        var (shown, all) = (Span(View.area, axis), Span(content!.BoundsIn(View), axis));
        float low = shown.Start - all.Start, high = shown.Start + shown.Length - all.Start - all.Length;
        // Short content keeps to the left and to the top.
        if (all.Length <= shown.Length) return axis == 0 ? low : high;
        return low < 0 ? low : high > 0 ? high : 0;
    }

    bool Moves(int axis) => axis == 0 ? horizontal : vertical;

    // ---- by hand

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (!content || !View.ScreenToLocal(pointer.Position, out _dragStart)) return;
        _contentStart = content.anchoredPosition;
        _dragging = true;
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!_dragging || !content || !View.ScreenToLocal(pointer.Position, out var point)) return;
        var before = content.anchoredPosition;
        for (var axis = 0; axis < 2; axis++)
        {
            if (!Moves(axis)) continue;
            Shift(axis, _contentStart[axis] + point[axis] - _dragStart[axis] - content.anchoredPosition[axis]);
            if (movement == Movement.Unrestricted) continue;
            var over = Overhang(axis);
            Shift(axis, movement == Movement.Clamped ? over : over - Resist(over, Span(View.area, axis).Length));
        }
        if (Time.Delta > 0) _speed = Vector2.Lerp(_speed, (content.anchoredPosition - before) / Time.Delta, 0.5f);
    }

    static float Resist(float over, float length) =>
        MathF.Sign(over) * (1 - 1 / (MathF.Abs(over) * Resistance / MathF.Max(length, 1) + 1)) * length;

    public virtual void OnEndDrag(PointerEvent pointer) => _dragging = false;

    /// <summary>Ends a drag that the player has not ended yet.</summary>
    public void LetGo() => _dragging = false;

    public void OnWheel(Vector2 notches)
    {
        if (!content) return;
        // A wheel that only turns up and down moves a row sideways.
        var step = vertical ? notches : new(notches.X - notches.Y, 0);
        for (var axis = 0; axis < 2; axis++)
        {
            if (!Moves(axis)) continue;
            Shift(axis, -step[axis] * WheelStep);
            if (movement != Movement.Unrestricted) Shift(axis, Overhang(axis));
        }
        _speed = default;
    }

    // ---- by itself

    protected internal override void OnAfterFrame()
    {
        if (!content) return;
        for (var axis = 0; !_dragging && axis < 2; axis++)
            if (Moves(axis)) Coast(axis);

        var position = normalizedPosition;
        if (position == _lastPosition) return;
        var first = float.IsNaN(_lastPosition.X);
        _lastPosition = position;
        if (!first) onChanged.Raise(position);
    }

    void Coast(int axis)
    {
        var over = movement == Movement.Unrestricted ? 0 : Overhang(axis);
        if (over != 0)
        {
            _speed[axis] = 0;
            Shift(axis, MathF.Abs(over) < 0.1f || movement == Movement.Clamped ? over : over * (1 - MathF.Exp(-Time.Delta / ReturnTime)));
        }
        else if (_speed[axis] != 0)
        {
            _speed[axis] *= MathF.Pow(SpeedLeftAfterSecond, Time.Delta);
            if (MathF.Abs(_speed[axis]) < 1) _speed[axis] = 0;
            Shift(axis, _speed[axis] * Time.Delta);
        }
    }

    protected internal override void OnDisabled()
    {
        _dragging = false;
        _speed = default;
    }
}
