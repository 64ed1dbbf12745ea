using System.Numerics;

namespace Skarn.Client;

/// <summary>How the indicator of an aimed skill looks.</summary>
public sealed class AimingVisualConfig
{
    /// <summary>Key of its template in the pool.</summary>
    public string effectKey = "";

    /// <summary>Where it begins on the player's model.</summary>
    public PointType point;

    /// <summary>From there, as the point is turned.</summary>
    public Vector3 offset;

    /// <summary>It stays on the point.</summary>
    public bool linkAsChild = true;

    // Its size from the curve's 0 to the curve's 1.
    public float minValue = 1;
    public float maxValue = 100;
    public Curve? ratioCurve;
}
