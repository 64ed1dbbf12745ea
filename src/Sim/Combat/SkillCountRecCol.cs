namespace Skarn.Sim;

/// <summary>Columns of "skillCountRec": one row for each skill of a player that costs stored uses.</summary>
public enum SkillCountRecCol
{
    skillId = 0,

    /// <summary>Uses that are left.</summary>
    stored = 1,

    /// <summary>Nobody; read by nobody.</summary>
    owner = 2,
}
