using System.Numerics;

namespace Skarn.Platform;

/// <summary>Shakes the view when told to.</summary>
public sealed class ImpulseSource : Component
{
    /// <summary>World units at its strongest.</summary>
    public float Strength { get; set; } = 30;
    public float Duration { get; set; } = 0.4f;
    /// <summary>Swings in all.</summary>
    public float Swings { get; set; } = 5;

    public void GenerateImpulse() => SceneView.Current.Impulses.Add((this, Time.Now));

    /// <summary>Strong at first, then less and less; sideways it swings more slowly than up and down.</summary>
    internal Vector3 At(float age)
    {
        var turn = age * Swings * MathF.Tau;
        return new Vector3(MathF.Sin(turn * 0.7f), MathF.Sin(turn), 0) * (Strength * (1 - age) * (1 - age));
    }
}
