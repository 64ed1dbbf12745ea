using System.Numerics;

namespace Skarn.Client;

/// <summary>Keeps an effect on the model while the state lasts.</summary>
public sealed class StateEffectSmb : SceneObjectSmb
{
    public EffectType type;
    public string key = "";
    public PointType point = PointType.Center;
    public Vector3 offset;

    /// <summary>The effect follows the point.</summary>
    public bool linkAsChild = true;

    int m_effectId = EffectManager.NoEffect;

    protected override void OnStateEntered(Animator animator, StateInfo state)
    {
        if (sceneObject?.Get<IEffectPlayable>() is { } effects && sceneObject.Get<IEffectPoolProvider>() is { } provider)
            m_effectId = effects.CreateEffect(provider.GetEffectPool(type, key), point, offset, linkAsChild, null);
    }

    protected override void OnStateLeft(Animator animator, StateInfo state) => sceneObject?.Get<IEffectPlayable>()?.DestroyEffect(m_effectId, 0);
}
