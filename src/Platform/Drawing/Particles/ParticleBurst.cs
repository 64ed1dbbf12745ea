namespace Skarn.Platform;

/// <summary>Many particles at once, some time after the start of each cycle.</summary>
[Authored]
public sealed class ParticleBurst
{
    public float Time { get; set; }
    public Amount Count { get; set; } = 10;
}
