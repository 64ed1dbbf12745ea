/*
 * Listens to the SkillManager that is current when it starts, and completes the Objective beside
 * it when the pressed id equals skillId; without a manager at that moment it hears no presses.
 */
namespace Skarn.Client;

/// <summary>Done when the player presses a skill.</summary>
public sealed class ObjectiveSkillBegin : Component
{
    SkillManager? m_SkillManager;
    Objective m_Objective = null!;

    public string skillId = "";

    protected override void OnStarted()
    {
        m_Objective = Get<Objective>()!;
        m_SkillManager = SkillManager.current;
        m_SkillManager?.onSkillBegin += OnSkillBegin;
    }

    protected override void OnDestroyed() => m_SkillManager?.onSkillBegin -= OnSkillBegin;

    void OnSkillBegin(string id)
    {
        if (Running && id == skillId) m_Objective.Complete();
    }
}
