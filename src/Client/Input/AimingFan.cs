namespace Skarn.Client;

/// <summary>A flat marker that turns to where the player aims.</summary>
public sealed class AimingFan : AimingBaseBehaviour
{
    /// <summary>Below this node.</summary>
    public SpriteRenderer? m_ps;
    public float size = 10;
    public float angle;

    public float particleSize => size * 2 * scaleFactor;

    public override void Refresh(float t, AimingVisualConfig? config)
    {
        if (config == null) return;
        angle = AimingRuntime.aimingLineAngle;
        size = float.Lerp(config.minValue, config.maxValue, Math.Clamp(config.ratioCurve?.At(t) ?? 0, 0, 1));
        m_ps?.Node.Yaw = angle;
        Place(m_ps, particleSize);
    }
}
