using System.Numerics;

namespace Skarn.Client;

/// <summary>A ring as wide as the skill reaches, with a line to the aimed point on it.</summary>
public sealed class AimingRing : AimingBaseBehaviour
{
    /// <summary>Below this node.</summary>
    public SpriteRenderer? m_ringPs;
    public LineRenderer? m_targetPs;
    public float rangeSize = 10;

    /// <summary>How broad the line is.</summary>
    public float targetSize = 1;
    public Vector2 targetDir;

    public Vector3 targetPos => startPos + new Vector3(targetDir.X, 0, targetDir.Y) * rangeSize * scaleFactor;
    public float rangeParticleSize => rangeSize * 2 * scaleFactor;
    public float targetParticleSize => targetSize * scaleFactor;

    protected override void OnEnabled() => Node.Rotation = Quaternion.Identity;

    public override void Refresh(float t, AimingVisualConfig? config)
    {
        if (config == null) return;
        targetDir = Vector2.Clamp(AimingRuntime.aimingLineTargetDir, -Vector2.One, Vector2.One);
        (rangeSize, targetSize) = (config.minValue, config.maxValue);
        Place(m_ringPs, rangeParticleSize);
        Stretch(m_targetPs, targetPos, targetParticleSize);
    }
}
