namespace Skarn.Client;

/// <summary>All skills. A skill's id is its place over all groups, here as in the simulation.</summary>
public sealed class SkillConfigDict : TableAsset<SkillConfigDict>
{
    public Group[] m_groups = [];

    readonly Dictionary<string, SkillConfig> m_skillDict = [];
    readonly List<SkillConfig> m_skillIndexDict = [];
    readonly Dictionary<string, string[]> m_skillGroupDict = [];

    public sealed class Group
    {
        public string key = "";
        public SkillConfig?[] skills = [];
    }

    public static Steps LoadDatabase() => LoadOnce("configs/skills", "skills");

    protected override void OnLoaded()
    {
        foreach (var group in m_groups)
        {
            SkillConfig[] present = [.. group.skills.OfType<SkillConfig>()];
            foreach (var skill in present)
            {
                skill.id = m_skillIndexDict.Count;
                m_skillIndexDict.Add(skill);
                m_skillDict[skill.Name] = skill;
            }
            m_skillGroupDict[group.key] = Array.ConvertAll(present, skill => skill.Name);
        }
    }

    /// <summary>By id.</summary>
    public SkillConfig[] skills => [.. m_skillIndexDict];

    public SkillConfig? GetSkill(string key) => m_skillDict.GetValueOrDefault(key);
    public SkillConfig? GetSkill(int index) => m_skillIndexDict.ElementAtOrDefault(index);

    /// <summary>0 for an unknown name, though that is a skill's id too.</summary>
    public int GetSkillIdFromName(string name) => GetSkill(name)?.id ?? 0;

    public string? GetSkillNameFromId(int index) => GetSkill(index)?.Name;

    /// <summary>The names of a group's skills.</summary>
    public string[] GetGroupSkills(string? key) => key == null ? [] : m_skillGroupDict.GetValueOrDefault(key, []);
}
