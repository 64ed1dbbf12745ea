namespace Skarn.Platform;

/// <summary>The curves of the UI's small movements.</summary>
static class Motion
{
    public static float Ease(float from, float to, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return float.Lerp(from, to, t * t * (3 - 2 * t));
    }
}
