namespace Skarn.Platform;

/// <summary>A value between two ends, set by dragging. Without touchable parts it is a bar that only shows.</summary>
public class Slider : Selectable, IDrag, IArranger
{
    float _value, _told;

    /// <summary>Raised by every real change, whoever made it.</summary>
    public EventList<float> onChanged = new();
    /// <summary>Grows from the left edge of its parent.</summary>
    public Rect? fillRect;
    /// <summary>Its middle stands at the value.</summary>
    public Rect? handleRect;

    public float minValue { get; set => (field, this.value) = (value, _value); }
    public float maxValue { get; set => (field, this.value) = (value, _value); } = 1;
    public bool wholeNumbers { get; set => (field, this.value) = (value, _value); }

    public float value
    {
        get => Fit(_value);
        set
        {
            // New ends can change it as well.
            var before = _told;
            SetSilently(value);
            if (_told != before) onChanged.Raise(_told);
        }
    }

    public void SetSilently(float value)
    {
        // In a template the value may stand before the ends that allow it.
        _value = Running ? Fit(value) : value;
        _told = this.value;
    }

    float Fit(float value) => MathF.Max(minValue, MathF.Min(maxValue, wholeNumbers ? MathF.Round(value) : value));

    /// <summary>The value's way between both ends, 0 to 1.</summary>
    public float share => maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    void Follow(PointerEvent pointer)
    {
        if (!interactable || Node.Get<Rect>() is not { } rect || !rect.ScreenToLocal(pointer.Position, out var point)) return;
        value = minValue + (point.X - rect.area.X) / rect.area.Width * (maxValue - minValue);
    }

    void IArranger.Arrange(Rect rect)
    {
        if (fillRect is { Parent: { } track } fill)
        {
            // Never narrower than high, so that its ends stay round; nothing at all when empty.
            var (room, height) = (track.size.X, fill.size.Y);
            var width = share > 0 ? MathF.Min(room, MathF.Max(height, room * share)) : 0;
            fill.Occupy(new(track.area.X, fill.BoundsIn(track).Y, width, height));
        }
        if (handleRect is { } handle)
        {
            handle.anchorMin = handle.anchorMin with { X = share };
            handle.anchorMax = handle.anchorMax with { X = share };
        }
    }
}
