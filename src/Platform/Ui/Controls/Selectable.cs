/*
 * Turns presses into a tint and a scale that change over time. Pointer events go through
 * SetPressed, which notes the moment of the change; the IAppearance getters work out the look from
 * that moment whenever they are read, so nothing has to be advanced per frame. A derived control
 * that overrides the pointer methods or OnDisabled must call the base for this to go on working.
 */
namespace Skarn.Platform;

/// <summary>What all controls have in common: they can be pressed or switched off, and look like it.</summary>
public abstract class Selectable : Component, IAppearance, IPointerDown, IPointerUp
{
    const float PressTime = 0.06f, ReleaseTime = 0.15f;
    static readonly Color PressedTint = new(0.9f, 0.86f, 0.918f);

    double _changed = double.MinValue;

    public bool interactable = true;
    /// <summary>Whether it shrinks and darkens under the finger.</summary>
    public bool movesWhenPressed = true;

    public bool isPressed { get; private set; }

    /// <summary>The image on its own node.</summary>
    public Image? image => Node.Get<Image>();

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (interactable) SetPressed(true);
    }

    public virtual void OnPointerUp(PointerEvent pointer) => SetPressed(false);

    void SetPressed(bool pressed)
    {
        // A repeated press or release must not start the movement over.
        if (isPressed == pressed) return;
        isPressed = pressed;
        _changed = Time.Now;
    }

    protected internal override void OnDisabled()
    {
        isPressed = false;
        // So far back that the tint is at rest when the control is enabled again, with no release
        // left to play.
        _changed = double.MinValue;
    }

    bool? IAppearance.Disabled => !interactable;

    Color IAppearance.Tint
    {
        get
        {
            if (!movesWhenPressed) return Color.White;
            var t = Math.Clamp((float)(Time.Now - _changed) / PressTime, 0, 1);
            return Color.Lerp(Color.White, PressedTint, isPressed ? t : 1 - t);
        }
    }

    float IAppearance.Scale => ShownScale;

    protected virtual float ShownScale
    {
        get
        {
            if (!movesWhenPressed) return 1;
            var elapsed = (float)(Time.Now - _changed);
            if (isPressed) return Motion.Ease(1, 0.95f, elapsed / PressTime);
            var t = elapsed / ReleaseTime;
            // Springs past its size: from 0.95 to 1.03 in the first 0.075 s, back to 1 by 0.15 s.
            return t < 0.5f ? Motion.Ease(0.95f, 1.03f, t * 2) : Motion.Ease(1.03f, 1, t * 2 - 1);
        }
    }
}
