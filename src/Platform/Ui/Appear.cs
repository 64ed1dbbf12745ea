namespace Skarn.Platform;

/// <summary>Lets its node spring up each time it is shown.</summary>
public sealed class Appear : Component, IAppearance
{
    const float Growing = 0.25f, Fading = 0.1f;

    double _start;

    /// <summary>Scale at the beginning; 1 only fades.</summary>
    public float from = 0.8f;
    /// <summary>For each sibling before it, so that the rows of a list follow one another.</summary>
    public float delay;

    float Elapsed => (float)(Time.Now - _start);

    Color IAppearance.Tint => new(1, 1, 1, Math.Clamp(Elapsed / Fading, 0, 1));
    bool? IAppearance.Disabled => null;

    float IAppearance.Scale
    {
        get
        {
            // A little too large at two thirds of the way.
            var t = Math.Clamp(Elapsed / Growing, 0, 1);
            var top = 1 + (1 - from) / 5;
            return t < 0.66f ? Motion.Ease(from, top, t / 0.66f) : Motion.Ease(top, 1, (t - 0.66f) / 0.34f);
        }
    }

    protected internal override void OnEnabled() => _start = Time.Now + delay * Node.SiblingIndex;
}
