namespace Skarn.Client;

/// <summary>One buffer that is seen on a model.</summary>
public sealed class BufferItem(string key, BufferVisualConfig config)
{
    public enum BufferState { Add = 1, Playing, WatiRemove, Remove }

    int m_effectId = EffectManager.NoEffect, m_simpleEffectId = SimpleEffectManager.ERROR_ID;

    public readonly string key = key;
    public BufferState state = BufferState.Add;

    /// <summary>When it ends, by the clock of the frames.</summary>
    public double waitRemoveTime;

    public void Update(Node go, double time)
    {
        if (state == BufferState.Add)
        {
            OnAdd(go);
            state = BufferState.Playing;
        }
        else if (state == BufferState.WatiRemove && time >= waitRemoveTime)
        {
            state = BufferState.Remove;
            OnRemve(go);
        }
    }

    void OnAdd(Node go)
    {
        switch (config.visualType)
        {
            case BufferVisualConfig.VisualType.Effect when config.effect is { } effect:
                m_effectId = go.Get<IEffectPlayable>()?.CreateEffect(effect.key, effect.point, effect.offset, effect.linkAsChild, null) ?? EffectManager.NoEffect;
                break;
            case BufferVisualConfig.VisualType.SimpleEffect when go.Get<IPointProvider>()?.GetPoint(config.point) is { } point && SimpleEffectManager.current is { } effects:
                var ownerId = VisualManager.GetVisualID(go.Id);
                if (config.bindTarget) m_simpleEffectId = effects.CreateObjectOn(ownerId, config.Name, point);
                else effects.CreateObjectPosition(ownerId, config.Name, point);
                break;
            case BufferVisualConfig.VisualType.Playable:
                PlayablePlayMessage.Play(go, config.playable);
                break;
        }
    }

    /// <summary>Ends what does not end by itself.</summary>
    public void OnRemve(Node go)
    {
        switch (config.visualType)
        {
            case BufferVisualConfig.VisualType.Effect when config.effect is { loop: true } effect:
                go.Get<IEffectPlayable>()?.DestroyEffect(m_effectId, effect.destroyTime);
                break;
            case BufferVisualConfig.VisualType.SimpleEffect:
                SimpleEffectManager.current?.DestroyObjectOn(m_simpleEffectId);
                break;
            case BufferVisualConfig.VisualType.Playable:
                PlayablePlayMessage.Stop(go, config.playable);
                break;
        }
    }
}
