namespace Skarn.Platform;

/// <summary>Makes its node and everything below more or less transparent.</summary>
public sealed class Fade : Component
{
    public float alpha = 1;
    /// <summary>Whether touches find anything here.</summary>
    public bool touchable = true;
}
