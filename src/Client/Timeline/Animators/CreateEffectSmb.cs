using System.Numerics;

namespace Skarn.Client;

/// <summary>Puts an effect on the model for a while.</summary>
public sealed class CreateEffectSmb : BaseSmb
{
    public EffectType type;
    public string key = "";
    public PointType point = PointType.Center;
    public Vector3 offset;

    /// <summary>The effect follows the point.</summary>
    public bool linkAsChild = true;

    /// <summary>Seconds from the moment when the effect is there.</summary>
    public float destroyTime = 2;

    protected override void Run(Animator animator)
    {
        if (sceneObject?.Get<IEffectPlayable>() is not { } effects || sceneObject.Get<IEffectPoolProvider>() is not { } provider) return;
        effects.CreateEffect(provider.GetEffectPool(type, key), point, offset, linkAsChild, (id, _) => CoroutineHandler.StartStaticCoroutine(DestroyLater(effects, id)));
    }

    Steps DestroyLater(IEffectPlayable effects, int id)
    {
        // Whoever shows effects ends them at once, whatever time it is told.
        yield return Wait.Seconds(destroyTime);
        effects.DestroyEffect(id, 0);
    }
}
