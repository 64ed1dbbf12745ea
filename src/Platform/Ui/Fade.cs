namespace Skarn.Platform;

/// <summary>Makes its node and everything below more or less transparent.</summary>
public sealed class Fade : Component, IAppearance
{
    public float alpha = 1;
    /// <summary>Whether touches find anything here.</summary>
    public bool touchable = true;

    Color IAppearance.Tint => new(1, 1, 1, alpha);
    float IAppearance.Scale => 1;
    bool? IAppearance.Disabled => null;
}
