namespace Skarn.Client;

/// <summary>Plays the timelines of a model's skills, by the skills' names.</summary>
public interface IUseSkillHandler
{
    void PlaySkillPlable(string skillKey, float startTime);

    /// <summary>Unless forced, some play on to their end.</summary>
    void StopSkillPlable(string skillKey, bool forceStop);
}

/// <summary>What becomes of a skill, by its user's number in the view.</summary>
public static class UseSkillMessage
{
    public static void Use(int visualId, int skillId) => PlayerSkillManager.current?.Use(visualId, skillId);

    /// <summary>Its charge has run for so many seconds.</summary>
    public static void Begin(int visualId, int skillId, float stateTime) => PlayerSkillManager.current?.Begin(visualId, skillId, stateTime);

    /// <summary>The local player has pressed its button; the simulation does not know yet.</summary>
    public static void PrePlay(int visualId, string skillName) => PlayerSkillManager.current?.PrePlay(visualId, skillName);

    public static void Break(int visualId, int skillId) => PlayerSkillManager.current?.Break(visualId, skillId);
}
