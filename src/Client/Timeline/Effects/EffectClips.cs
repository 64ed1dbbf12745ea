using System.Numerics;

namespace Skarn.Client;

/// <summary>Its clips put effects on whatever their references lead to; played on a model, on that.</summary>
public sealed class EffectClipPlayableTrack : TimelineTrack
{
    /// <summary>Says on whom the director shows them.</summary>
    public void ReferTo(Director director, EffectList? effectList)
    {
        foreach (var clip in Clips)
            if (clip is EffectClipPlayableAsset { sourceRef: not "" } effect) director.Refer(effect.sourceRef, effectList);
    }
}

public sealed class EffectPosPlayableTrack : TimelineTrack;

public sealed class EffectClipPlayableAsset : TimelineClip
{
    /// <summary>The key of the effect's template.</summary>
    public string prefab = "";

    /// <summary>The reference that leads to the <see cref="EffectList"/>.</summary>
    public string sourceRef = "";
    public bool linkAsChild = true;
    public Vector3 offset;

    protected override ClipBehaviour? CreateBehaviour(Director director) =>
        prefab != "" && director.Resolve<EffectList>(sourceRef) is { } source ? new EffectClipPlayableBehaviour(this, source) : null;

    sealed class EffectClipPlayableBehaviour(EffectClipPlayableAsset clip, EffectList source) : ClipBehaviour
    {
        int m_effectId;

        protected override void OnClipStarted()
        {
            // Begun in its middle, the effect is there too.
            if (EffectManager.current is { } effects)
                m_effectId = effects.CreateObjectEffect(source, clip.prefab, (float)Math.Max(0, Director.Time - clip.Start), source.Node, clip.offset, clip.linkAsChild, PointType.None, effects.QueryEffectCanCull(clip.prefab), null);
        }

        protected override void OnClipStopped()
        {
            if (m_effectId > 0) EffectManager.current?.DeleteObjectEffect(source, m_effectId);
            m_effectId = 0;
        }
    }
}

public sealed class EffectPosPlayableAsset : TimelineClip
{
    /// <summary>The key of the effect's template.</summary>
    public string prefab = "";

    /// <summary>Where it is without a position.</summary>
    public string parentRef = "";
    public Vector3 position;
    public bool hasPos = true;

    /// <summary>It moves there, always from the position.</summary>
    public Vector3 targetPos;
    public bool hasTargetPos;

    protected override ClipBehaviour? CreateBehaviour(Director director) => prefab != "" ? new EffectPosPlayableBehaviour(this, director.Resolve<Node>(parentRef)) : null;

    sealed class EffectPosPlayableBehaviour(EffectPosPlayableAsset clip, Node? parent) : ClipBehaviour
    {
        int m_effectId;

        protected override void OnClipStarted()
        {
            if (EffectManager.current is not { } effects) return;
            if (clip.hasTargetPos) m_effectId = effects.CreatePosEffect(clip.prefab, clip.position, clip.targetPos);
            else if (clip.hasPos) m_effectId = effects.CreatePosEffect(clip.prefab, clip.position);
            else if (parent) m_effectId = effects.CreatePosEffect(clip.prefab, parent);
        }

        protected override void OnClipStopped()
        {
            if (m_effectId > 0) EffectManager.current?.DeletePosEffect(m_effectId);
            m_effectId = 0;
        }
    }
}

public sealed class ParticleSystemPlayableTrack : TimelineTrack;

/// <summary>Lets a particle system burst at a place.</summary>
public sealed class ParticleSystemEmitPlayableAsset : TimelineClip
{
    public string particlesRef = "";
    public string emitPointRef = "";
    public int emitCount = 1;

    protected override ClipBehaviour? CreateBehaviour(Director director) =>
        emitCount > 0 && director.Resolve<ParticleSystem>(particlesRef) is { } particles && director.Resolve<Node>(emitPointRef) is { } emitPoint
            ? new ParticleSystemEmitPlayableBehaviour(particles, emitPoint, emitCount) : null;

    sealed class ParticleSystemEmitPlayableBehaviour(ParticleSystem particles, Node emitPoint, int emitCount) : ClipBehaviour
    {
        protected override void OnClipStarted()
        {
            (particles.Node.Position, particles.Node.Rotation) = (emitPoint.Position, emitPoint.Rotation);
            particles.Emit(emitCount);
        }
    }
}
