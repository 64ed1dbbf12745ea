namespace Skarn.Sim;

/// <summary>Columns of "skillRec": one row for each skill of a player.</summary>
public enum SkillRecCol
{
    skillId = 0,
    uiPos = 1,

    /// <summary>The tick of the press; -1 while the skill is not charged.</summary>
    chargeBeginTick = 2,

    /// <summary>Usable while 1 or more.</summary>
    enableCount = 3,

    /// <summary>0 disabled, 1 normal, 2 free: neither cost nor cooldown.</summary>
    enableState = 4,

    /// <summary>Percent added to the cooldown.</summary>
    cdPercent = 5,

    /// <summary>Milliseconds added to the cooldown.</summary>
    cdFixed = 6,
}
