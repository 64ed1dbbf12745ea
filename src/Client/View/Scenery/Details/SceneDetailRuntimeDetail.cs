using System.Numerics;

namespace Skarn.Client;

/// <summary>One small thing, with a model from the pool while it is shown.</summary>
public sealed class SceneDetailRuntimeDetail
{
    /// <summary>Heroes are as broad as this: who comes so near touches it at any rate.</summary>
    const float LeastRadius = 200;

    SceneDetailData.Detail? m_config;
    Node? m_instance;

    public void Load(SceneDetailData.Detail config, Node parent)
    {
        m_config = config;
        if (ObjectPoolDatabase.Pop(config.key, parent) is not { } instance) return;
        (instance.LocalPosition, instance.LocalRotation, instance.LocalScale) = (config.pos, Angles.ToRotation(config.angle), config.scale);
        m_instance = instance;
    }

    public void Clear()
    {
        if (m_instance) m_instance.Active = false;
        (m_config, m_instance) = (null, null);
    }

    public void Interact(Vector3 pos)
    {
        if (!m_instance || m_config is not { radius: > 0 } config || Vector3.Distance(pos, config.pos) > MathF.Max(config.radius, LeastRadius)) return;
        foreach (var component in m_instance!.Components)
            if (component is IInteractHandler { } handler && component.Running) handler.Interact();
    }
}
