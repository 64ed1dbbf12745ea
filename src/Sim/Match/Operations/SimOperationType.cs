namespace Skarn.Sim;

/// <summary>What a player can do in a frame; one byte in messages.</summary>
public enum SimOperationType : byte
{
    RotateTarget = 0,
    Move = 1,
    StopMove = 2,
    UseSkillBegin = 3,
    UseSkillGiveUp = 4,
    UseSkillEnd = 5,
    ChangeSkill = 6,
    Express = 7,
    GMCommand = 8,
    Count = 9,
}
