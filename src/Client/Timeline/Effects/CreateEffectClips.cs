using System.Numerics;

namespace Skarn.Client;

/// <summary>Its clips put effects on the model for as long as they last.</summary>
public sealed class EffectPlayableTrack : TimelineTrack
{
    public override Type OutputType => typeof(EffectList);
}

public enum CreateEffectCondition { Always, Never, OnlyLocalPlayer }

/// <summary>An effect at a place of the model.</summary>
public abstract class CreateEffectClip : TimelineClip
{
    public PointType point;
    public Vector3 offset;

    /// <summary>The effect follows the place.</summary>
    public bool linkAsChild = true;
    public CreateEffectCondition condition;

    /// <summary>The key of the effect's template for this model; empty without one.</summary>
    protected abstract string GetPool(EffectList source);

    protected override ClipBehaviour? CreateBehaviour(Director director) => new CreateEffectBehaviour(this);

    bool ConditionMet(EffectList source) => condition switch
    {
        CreateEffectCondition.Always => true,
        CreateEffectCondition.OnlyLocalPlayer => source.Get<IPlayerIDCheck>()?.IsLocalPlayer() == true,
        _ => false,
    };

    sealed class CreateEffectBehaviour(CreateEffectClip clip) : FirstFrameBehaviour
    {
        EffectList? m_source;
        int m_effectId;

        protected override void OnFirstFrame(object? bound, PlayingClip playing)
        {
            m_source = bound as EffectList;
            if (m_source == null || !clip.ConditionMet(m_source) || clip.GetPool(m_source) is not { Length: > 0 } pool || EffectManager.current is not { } effects) return;
            m_effectId = effects.CreateObjectEffect(m_source, pool, (float)playing.Time, m_source.GetPointTransform(clip.point), clip.offset, clip.linkAsChild, clip.point,
                effects.QueryEffectCanCull(pool), null);
        }

        protected override void OnClipStopped()
        {
            if (m_effectId > 0) EffectManager.current?.DeleteObjectEffect(m_source, m_effectId);
            m_effectId = 0;
        }
    }
}

public sealed class CreateEffectPlayableAsset : CreateEffectClip
{
    /// <summary>The key of its template.</summary>
    public string prefab = "";

    protected override string GetPool(EffectList source) => prefab;
}

/// <summary>One that each hero or skin has of its own.</summary>
public sealed class CreateRoleEffectPlayableAsset : CreateEffectClip
{
    public EffectType type;
    public string key = "";

    protected override string GetPool(EffectList source) => source.Get<IEffectPoolProvider>()?.GetEffectPool(type, key) ?? "";
}
