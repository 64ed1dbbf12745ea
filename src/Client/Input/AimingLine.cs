/*
 * Turns its node to the aim angle and stretches a line from there, its length set between the
 * config's minValue and maxValue by the curve at t.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>A line from the model to where the player aims.</summary>
public sealed class AimingLine : AimingBaseBehaviour
{
    public LineRenderer? m_ps;
    public float minDistance;
    public float maxDistance = 10;

    /// <summary>How broad it is.</summary>
    public float size = 1;
    public float ratio;
    public float angle;

    public float curDistance => float.Lerp(minDistance, maxDistance, Math.Clamp(ratio, 0, 1)) * scaleFactor;
    public Vector3 curPos => startPos + Node.Forward * curDistance;
    /// <summary>
    /// Stretch multiplies by the node's scale again: size 1 at scale 2 gives 0.5 here and a width
    /// of 1.
    /// </summary>
    public float particleSize => size * scaleFactor;

    public override void Refresh(float t, AimingVisualConfig? config)
    {
        if (config == null) return;
        angle = AimingRuntime.aimingLineAngle;
        (minDistance, maxDistance, ratio) = (config.minValue, config.maxValue, config.ratioCurve?.At(t) ?? 0);
        // Must come before curPos is read, which runs along Node.Forward.
        Node.Yaw = angle;
        Stretch(m_ps, curPos, particleSize);
    }
}
