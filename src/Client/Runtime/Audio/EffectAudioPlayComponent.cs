namespace Skarn.Client;

/// <summary>Lets an effect be heard from its place while it is switched on.</summary>
public sealed class EffectAudioPlayComponent : Component
{
    public string key = "";
    public bool loop;

    int m_loopId = -1;

    protected override void OnEnabled()
    {
        if (EffectAudioManager.current is not { } manager) return;
        if (loop) m_loopId = manager.PlayLoop(key, Node);
        else manager.Play(key, Node);
    }

    protected override void OnDisabled()
    {
        EffectAudioManager.current?.StopLoop(m_loopId);
        m_loopId = -1;
    }
}
