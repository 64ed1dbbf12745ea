namespace Skarn.Client;

/// <summary>Something that works on a hero of the training ground for a while. Its node's name is its id; effects beside it are switched on and off.</summary>
public sealed class Buffer : Component
{
    List<EffectBase> m_EffectItems = [];
    bool m_Active;
    float m_Time;
    PlayerController m_Source = null!;

    /// <summary>Seconds.</summary>
    public float duration = 3;

    /// <summary>Its look.</summary>
    public Director? director;

    public event Action<bool>? onActiveChange;

    public string id => Node.Name;
    public bool active => m_Active;
    public float leftTime => Math.Max(0, duration - m_Time);
    public float leftTimeRatio => duration <= 0 ? 0 : Math.Clamp(leftTime / duration, 0, 1);

    protected override void OnCreated() => m_EffectItems = EffectBase.AllOn(Node);

    /// <summary>One that is active begins anew.</summary>
    public void Active(PlayerController source)
    {
        // With the former source: it has what must be undone.
        if (m_Active) Deactive();
        m_Source = source;
        director?.Play();
        m_Active = true;
        m_Time = 0;
        foreach (var effect in m_EffectItems) effect.OnActive(source);
        Listeners.Call(onActiveChange, static listener => listener(true));
    }

    public void Deactive()
    {
        director?.Stop();
        m_Active = false;
        foreach (var effect in m_EffectItems) effect.OnDeactive(m_Source);
        Listeners.Call(onActiveChange, static listener => listener(false));
    }

    protected override void OnFrame()
    {
        if (!m_Active) return;
        m_Time += Time.Delta;
        if (m_Time > duration) Deactive();
    }
}
