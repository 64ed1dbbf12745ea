namespace Skarn.Platform;

public class Button : Selectable, IPointerClick
{
    const double Breath = 2;

    public EventList onClick = new();
    /// <summary>The one main action of a screen swells softly to be found.</summary>
    public bool breathes;

    public virtual void OnPointerClick(PointerEvent pointer) => Click();

    /// <summary>What a touch does.</summary>
    public void Click()
    {
        if (interactable && Running) onClick.Raise();
    }

    protected override float ShownScale => breathes && interactable && !isPressed
        ? base.ShownScale * (1.015f - 0.015f * (float)Math.Cos(Time.Now % Breath / Breath * 2 * Math.PI))
        : base.ShownScale;
}
