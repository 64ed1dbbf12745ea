using System.Numerics;

namespace Skarn.Client;

/// <summary>All effects of one key and kind: a particle each in one system.</summary>
abstract class SimpleEffectController
{
    protected readonly ParticleSystem m_ps;

    protected SimpleEffectController(ParticleSystem ps)
    {
        m_ps = ps;
        SingleParticles.Prepare(ps);
    }

    /// <summary>Only particles that stand freely in the world are turned like what they belong to.</summary>
    protected Vector3? RotationOf(Node point) => m_ps.Mode is ParticleMode.World or ParticleMode.Mesh ? Angles.Of(point.Rotation) : null;

    public virtual void Clear() => m_ps.Clear();
}

sealed class SimpleEffectSceneController(ParticleSystem ps) : SimpleEffectController(ps)
{
    public void Create(Vector3 position, Quaternion? rotation) =>
        m_ps.Emit(new ParticleStart(position, Rotation: rotation is { } turn ? Angles.Of(turn) : null));
}

sealed class SimpleEffectObjectPositionController(ParticleSystem ps) : SimpleEffectController(ps)
{
    public void Create(int ownerId, Node point)
    {
        if (VisualManager.QueryObjectVisible(ownerId)) m_ps.Emit(new ParticleStart(point.Position, Rotation: RotationOf(point)));
    }
}
