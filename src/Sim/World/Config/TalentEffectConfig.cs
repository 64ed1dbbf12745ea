/*
 * Plain data without behaviour: a level pairs property kinds with whole-number amounts, and the
 * same kind may occur twice, as nothing here merges entries.
 */
namespace Skarn.Sim;

/// <summary>One level of a talent: changed properties and names of further skills.</summary>
public sealed class TalentEffectConfig(TalentPropItem[] props, string[] skills)
{
    /// <summary>
    /// Copied, so later changes to the caller's array do not reach this list.
    /// </summary>
    public readonly List<TalentPropItem> m_props = [.. props];
    public readonly List<string> m_skills = [.. skills];
}

public record struct TalentPropItem(TalentPropertyDefine prop, int value);

public enum TalentPropertyDefine
{
    Empty = -1,
    AttackMul = 0,
    MaxHpMul = 1,
    SpeedMul = 2,
    AddSpMul = 3,
    Skill1CdMul = 4,
    VaMul = 5,
    MoveRecoverHpMul = 6,
    AddExpMul = 7,
    SuckBlood = 8,
    VaDamageMul = 9,
    RandomBuffer = 10,
}
