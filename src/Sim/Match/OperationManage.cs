namespace Skarn.Sim;

/// <summary>
/// Turns the players' operations into moves, skills and expressions. A player's own screen runs ahead of the battle:
/// where it says that the player stands counts when that is near and can be reached; otherwise the player is put back.
/// </summary>
public sealed class OperationManage : ISimLogic
{
    /// <summary>How far, in scene units, the player's screen may be off; for fast players two seconds of their way.</summary>
    const int LeastTolerance = 200;

    SkillManager skillManager = null!;
    PlayerManage playerManage = null!;
    GMCommandManager gMManager = null!;

    readonly ISimOperation[] simOperations = ISimOperation.CreateAll();

    public override bool Init()
    {
        skillManager = Module<SkillManager>();
        gMManager = Module<GMCommandManager>();
        playerManage = Module<PlayerManage>();
        return true;
    }

    /// <summary>The operation is gone with the next of its type.</summary>
    public ISimOperation ReadOperation(LoadArchive ar) => ISimOperation.Read(ar, simOperations);

    public void ExecuteOperation(ObjectID player, ISimOperation _operation)
    {
        switch (_operation)
        {
            case SimOperationRotateTarget operation:
                Engine.SetAttr(player, Attr.isAim, true);
                if (CanRotate(player)) Engine.RotateTarget(player, operation.targetAngle, operation.rotateSpeed);
                break;

            case SimOperationMove operation:
                ExecuteMove(player, operation);
                break;

            case SimOperationStopMove operation:
                ExecuteStopMove(player, operation);
                break;

            case SimOperationUseSkillBegin operation when HasButton(player, operation.skillPos, out _):
                if (operation.angle >= 0 && CanRotate(player)) Engine.RotateTarget(player, operation.angle, 0);
                skillManager.BeginSkill(player, operation.skillPos);
                break;

            case SimOperationUseSkillGiveUp operation when HasButton(player, operation.skillPos, out _):
                skillManager.GiveupSkill(player, operation.skillPos);
                break;

            case SimOperationUseSkillEnd operation when HasButton(player, operation.skillPos, out var skill):
                skillManager.ExecuteSkill(player, skill, operation.auto, new() { pos = operation.dir });
                break;

            case SimOperationChangeSkill operation:
                skillManager.ChangeSkill(player, operation.uIBulletID, operation.targetSkillId);
                break;

            case SimOperationExpress operation:
                playerManage.Express(player, operation.index);
                break;

            case SimOperationGMCommand operation:
                gMManager.OnGMCommand(player, operation);
                break;
        }
    }

    /// <summary>Passive skills go off with what happens in the battle. Whoever could press them would have their gifts in each frame.</summary>
    bool HasButton(ObjectID player, int skillPos, out int skill)
    {
        skill = skillManager.GetSkillID(player, skillPos);
        return skill >= 0 && SkillManager.GetSkillFixedConfig(skill) is { lauchType: LauchType.Active };
    }

    static bool CanMove(ObjectID player) => Engine.GetBool(player, Attr.alive) && Engine.GetInt(player, Attr.cantMove) < 1;

    static bool CanRotate(ObjectID player) => Engine.GetBool(player, Attr.alive) && Engine.GetInt(player, Attr.cantRotate) < 1;

    static void ExecuteMove(ObjectID player, SimOperationMove operation)
    {
        if (Engine.GetBool(player, Attr.ignoreClientMove) || !CanMove(player)) return;
        if (!IsReachable(player, operation.beginPos, out var reached))
        {
            PutBack(player, reached);
            return;
        }
        // The player's own screen shows it there already.
        Engine.StopAt(player, operation.beginPos, Engine.GetAngle(player), clientImmediately: false, checkCanMove: true, notMainPlayerSendClient: true);
        Engine.Move(player, operation.angle, Engine.GetInt(player, Attr.speed));
    }

    static void ExecuteStopMove(ObjectID player, SimOperationStopMove operation)
    {
        if (Engine.GetBool(player, Attr.ignoreClientMove)) return;
        var stopPos = operation.stopPos;
        if (!IsReachable(player, stopPos, out var reached)) PutBack(player, reached);
        else if (!Engine.IsEmptyLocation(player, stopPos.x, stopPos.z)) PutBack(player, stopPos);
        else Engine.StopMove(player, stopPos);
    }

    /// <summary>Whether the player may be where its screen has it; otherwise where it is to be put.</summary>
    static bool IsReachable(ObjectID player, Point3 claimed, out Point3 reached)
    {
        var position = reached = Engine.GetPosition(player);
        var tolerance = Math.Max(LeastTolerance, 2 * Engine.GetInt(player, Attr.speed));
        if (Point3.Distance2D(claimed, position) > tolerance) return false;
        return claimed == position || Engine.TraceDynamicObstacle(position.x, position.z, claimed.x, claimed.z, needGetArrivePos: true, out reached);
    }

    /// <summary>Corrects the player's own screen too.</summary>
    static void PutBack(ObjectID player, Point3 position)
    {
        // There is no way to walk from a place to itself, so a player who is to stay would be put beside it.
        var walks = position != Engine.GetPosition(player);
        Engine.StopAt(player, position, Engine.GetAngle(player), clientImmediately: true, forceUpdate: true, checkCanMove: walks);
    }
}
