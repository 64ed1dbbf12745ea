namespace Skarn.Client;

/// <summary>Tells which skills are pressed, also those that are not ready.</summary>
public sealed class SkillManager : Component
{
    static SkillManager? m_Current;

    static SkillManager() => Application.Ended += static () => m_Current = null;

    public static SkillManager? current => m_Current ? m_Current : null;

    public event Action<string>? onSkillBegin;

    protected override void OnCreated() => m_Current = this;

    public void Begin(string id) => Listeners.Call(onSkillBegin, listener => listener(id));
}
