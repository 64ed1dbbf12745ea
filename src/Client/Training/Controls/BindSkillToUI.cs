/*
 * Mirrors one skill of the bound hero in the parts of its button. BindPlayer finds the skill by
 * skillId and shows its whole state once. After that the active state comes by event, while
 * OnFrame polls the rest and calls the Show methods only when a value differs from the one they
 * stored. If the hero lacks the skill, the parts stay as they are.
 */
namespace Skarn.Client;

/// <summary>Shows how it stands with a skill. Whatever its template lacks is left out.</summary>
public sealed class BindSkillToUI : Component, IBindPlayerData
{
    Skill? m_Skill;
    bool m_CanUse, m_IsLock;
    float m_Sp;

    public string skillId = "";

    /// <summary>Shown while the skill can be used at all.</summary>
    public Node? activeGameObject;
    public Image? iconImage, cooldownImage;
    public Label? cooldownText;
    public Node? lockObject;

    /// <summary>Filled by the strength that is there.</summary>
    public Image? spImage;
    public EventList onCanUse = new();
    public EventList onCantUse = new();

    public void BindPlayer(PlayerController player)
    {
        m_Skill = player.GetSkill(skillId);
        if (m_Skill is not { } skill) return;
        skill.onActiveChange += OnActiveChange;
        // The event tells only of changes, so the present state is shown by hand.
        OnActiveChange(skill.GetActive());
        if (skill.icon != null) iconImage?.sprite = skill.icon;
        // Called without comparing: m_CanUse starts as false, so OnFrame would not raise onCantUse
        // for a skill that cannot be used from the start.
        ShowCanUse(skill.canUse);
        ShowLock(skill.isLock);
        ShowSp(skill.spRatio);
    }

    protected override void OnDestroyed() => m_Skill?.onActiveChange -= OnActiveChange;

    void OnActiveChange(bool value) => activeGameObject?.Active = value;

    protected override void OnFrame()
    {
        if (!m_Skill) return;
        var skill = m_Skill;
        cooldownImage?.Enabled = skill.isCooldown;
        cooldownText?.Enabled = skill.isCooldown;
        if (skill.isCooldown)
        {
            cooldownImage?.fillAmount = skill.cooldownRadio;
            // The cast cuts the fraction: 2.9 seconds show as 2, and the last second as 0.
            cooldownText?.text = ((int)skill.countdown).ToString();
        }
        if (skill.canUse != m_CanUse) ShowCanUse(skill.canUse);
        if (skill.isLock != m_IsLock) ShowLock(skill.isLock);
        if (skill.spRatio != m_Sp) ShowSp(skill.spRatio);
    }

    void ShowCanUse(bool value)
    {
        m_CanUse = value;
        (value ? onCanUse : onCantUse).Raise();
    }

    void ShowLock(bool value)
    {
        m_IsLock = value;
        lockObject?.Active = value;
    }

    void ShowSp(float value)
    {
        m_Sp = value;
        spImage?.fillAmount = value;
    }
}
