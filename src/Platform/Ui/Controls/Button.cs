namespace Skarn.Platform;

public class Button : Selectable, IPointerClick
{
    const double Breath = 2;

    /// <summary>Seconds for which deliberate buttons rest. Who has moved the pointer to one since his last click has seen it: he only must not be surprised.</summary>
    const double Rest = 0.5, Surprise = 0.3;

    /// <summary>When the last of them came, went or was clicked.</summary>
    static double _lastChange = double.MinValue;

    public EventList onClick = new();
    /// <summary>The one main action of a screen swells softly to be found.</summary>
    public bool breathes;
    /// <summary>
    /// What it does is not easily taken back: it spends, sells, leaves or deletes. Whenever such a button comes, goes or is clicked, all of them rest
    /// for a moment, so that nobody answers a question which he has not seen, or the same one twice.
    /// </summary>
    public bool deliberate;
    /// <summary>Takes also a second click whose first one met something else: what this does is never wrong, however soon it comes.</summary>
    public bool takesSecondClicks;

    /// <summary>Touches do nothing to it now.</summary>
    internal bool IsResting(bool hasMoved) => deliberate && Time.Now - _lastChange < (hasMoved ? Surprise : Rest);

    internal static void Reset() => _lastChange = double.MinValue;

    void LetRest()
    {
        if (deliberate) _lastChange = Time.Now;
    }

    protected internal override void OnEnabled() => LetRest();

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        LetRest();
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        LetRest();
        Click();
    }

    /// <summary>What a touch does.</summary>
    public void Click()
    {
        if (interactable && Running) onClick.Raise();
    }

    protected override float ShownScale => breathes && interactable && !isPressed
        ? base.ShownScale * (1.015f - 0.015f * (float)Math.Cos(Time.Now % Breath / Breath * 2 * Math.PI))
        : base.ShownScale;
}
