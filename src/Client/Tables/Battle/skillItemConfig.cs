using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Lends one of its skills to who picks it up.</summary>
public sealed class skillItemConfig : netItemConfig
{
    public Skill[] skillKeys = [];

    /// <summary>Milliseconds.</summary>
    public int pickTime;

    /// <summary>The button whose skill it replaces.</summary>
    public RoleSkillConfig.UIBulletID uiPos;

    /// <summary>A skill's name and its percent.</summary>
    public record struct Skill(string key, int ratio);
}
