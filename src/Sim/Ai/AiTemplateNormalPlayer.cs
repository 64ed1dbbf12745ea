/*
 * Makes the decisions of a computer-controlled player. The Select methods answer with a target or
 * place, while the behaviour methods act on one by storing it as the AI target and changing the
 * state through Machine. In a chase, ChaseBehaviour settles the target, GoesOnWithSkill chooses or
 * keeps a skill, and its answer decides whether RotateToTarget turns the bot. One instance serves
 * all objects of its kind, so what must last between calls is kept in attributes of ai_object and
 * not in fields.
 */
namespace Skarn.Sim;

/// <summary>Plays like a person: roams, collects, takes floors, and fights whoever comes near.</summary>
sealed class AiTemplateNormalPlayer : AiTemplate
{
    /// <summary>Milliseconds of the battle proper in which flags do not count.</summary>
    const int FlagDelay = 3000;

    /// <summary>Percent of hp below which it looks for healing.</summary>
    const int LowHealth = 50;

    /// <summary>Milliseconds between two choices of a skill.</summary>
    const int SkillInterval = 1000;

    /// <summary>The buttons in the order in which they are tried.</summary>
    static readonly RoleSkillConfig.UIBulletID[] SkillOrder = [RoleSkillConfig.UIBulletID.skillBig, RoleSkillConfig.UIBulletID.skill1, RoleSkillConfig.UIBulletID.skillAttack];

    public override bool SelectEnemyFloor(ObjectID ai_object, out int x, out int z) =>
        Module<SceneRegionManage>().RandomGetEnemyFloorPos(Engine.GetInt(ai_object, Attr.camp), out x, out z);

    public override ObjectID SelectSelfCampFlag(ObjectID ai_object)
    {
        // With a waitStartTime of 10000, flags are ignored up to and including tick 13000.
        if (Engine.tick <= Config.waitStartTime + FlagDelay) return ObjectID.Null;
        var scene = Machine.GetScene();
        var row = Engine.FindRecordRow(scene, Rec.CampFlagRec, (int)CampFlagRecCol.camp, Engine.GetInt(ai_object, Attr.camp));
        // A camp without a row in the record has no flag, which callers treat like any other Null:
        // nothing to fetch.
        return row < 0 ? ObjectID.Null : (ObjectID)Engine.QueryRecordGrid(scene, Rec.CampFlagRec, row, (int)CampFlagRecCol.flag);
    }

    public override ObjectID SelectHpItem(ObjectID ai_object)
    {
        var maxHp = Engine.GetInt(ai_object, Attr.maxHp);
        // The test for zero comes first because it guards the division. The percentage is cut to a
        // whole number: 499 of 1000 gives 49 and looks for healing, 500 gives 50 and does not.
        return maxHp == 0 || Engine.GetInt(ai_object, Attr.hp) * 100 / maxHp >= LowHealth ? ObjectID.Null : Machine.GetNearestItem(ai_object, LogicType.reGenerateItem);
    }

    public override ObjectID SelectAttackTarget(ObjectID ai_object) => Machine.GetNearestEnemy(ai_object, Engine.GetInt(ai_object, Attr.aiSearchEnemyRadius));

    public override ObjectID SelectBufferItem(ObjectID ai_object) => Machine.GetNearestItem(ai_object, LogicType.bufferItem);

    public override bool SelectSugarItem(ObjectID ai_object, out int x, out int z) =>
        Module<SceneRegionManage>().GetNearestRegionItem(Engine.GetPosition(ai_object), RegionItemType.sugar, out x, out z);

    public override ObjectID FinalSelectAttackTarget(ObjectID ai_object) => Machine.GetNearestEnemyInMap(ai_object);

    /// <summary>
    /// The object must have a collide by now, since its center is read without a null check.
    /// </summary>
    public override void OnPatrolEntry(ObjectID ai_object, AiState old_state) =>
        Machine.SetAiMoveTarget(ai_object, Machine.GenRandomPoint(Engine.GetCollide(ai_object)!.center, Engine.GetInt(ai_object, Attr.aiRandomPatrolRadius)));

    public override void NoAttackTarget(ObjectID ai_object)
    {
        // When no point is found, the former move target stays.
        if (AiStateMachine.DrawPoint(Engine.GetPosition(ai_object), 800, 2000, out var point)) Engine.SetAttr(ai_object, Attr.aiMoveTargetPos, point);
    }

    /// <summary>
    /// Without a flag, idle leads to patrol, and a patrol without a path leads back to idle, so the
    /// bot keeps looking for something to do.
    /// </summary>
    public override void IdleBehaviour(ObjectID ai_object) => GoForItem(ai_object, SelectSelfCampFlag(ai_object), AiState.patrol);

    public override void PatrolNoPath(ObjectID ai_object) => GoForItem(ai_object, SelectSelfCampFlag(ai_object), AiState.idle);

    /// <summary>A soul still collects.</summary>
    public override void DeadBehaviour(ObjectID ai_object) => GoForItem(ai_object, SelectBufferItem(ai_object), AiState.dead);

    static void GoForItem(ObjectID ai_object, ObjectID item, AiState otherwise)
    {
        // Stored before the state changes, so whatever runs on the change finds the new target.
        // Without an item the old target is left as it was.
        if (!item.IsNull) Machine.SetAiTarget(ai_object, item);
        Machine.ChangeState(ai_object, item.IsNull ? otherwise : AiState.chaseItem);
    }

    public override void ChaseItemBehaviour(ObjectID ai_object)
    {
        // DeadBehaviour also leads into this state; a soul must go on collecting and not be drawn
        // into a fight.
        if (!Engine.GetBool(ai_object, Attr.alive)) return;
        var enemy = FindEnemyNearby(ai_object);
        if (enemy.IsNull) return;
        Machine.SetAiTarget(ai_object, enemy);
        Machine.ChangeState(ai_object, AiState.chase);
    }

    static ObjectID FindEnemyNearby(ObjectID ai_object) => Machine.GetNearestEnemy(ai_object, Engine.GetInt(ai_object, Attr.aiChaseItemSearchEnemyRadius));

    /// <summary>
    /// The nearest enemy within the short search radius takes over as target on each call; only
    /// when there is none does the stored target remain.
    /// </summary>
    public override void ChaseBehaviour(ObjectID ai_object)
    {
        if (!Engine.GetBool(ai_object, Attr.alive)) return;
        var target = Engine.GetObject(ai_object, Attr.aiTarget);
        var enemy = FindEnemyNearby(ai_object);
        if (!enemy.IsNull)
        {
            Machine.SetAiTarget(ai_object, enemy);
            target = enemy;
        }
        // This also covers the stored target, which may have become invisible or invalid since it
        // was chosen.
        if (!Util.ACanSeeB(ai_object, target) || !Machine.IsTargetValid(target))
        {
            Machine.ChangeState(ai_object, AiState.idle);
            return;
        }
        // While this is above zero the bot neither chooses a skill nor turns, but the target has
        // been updated already.
        if (Engine.GetInt(ai_object, Attr.cantUseSkill) > 0) return;
        if (GoesOnWithSkill(ai_object, target)) RotateToTarget(ai_object, target);
    }

    /// <summary>Now and then chooses a skill, and uses it unless it is the one that repeats already.</summary>
    static bool GoesOnWithSkill(ObjectID ai_object, ObjectID target)
    {
        // A skill being charged is not interrupted by a new choice; the bot only keeps turning
        // towards its target.
        if (Engine.GetInt(ai_object, Attr.curChargeSkillID) >= 0) return true;
        var repeats = !Engine.GetObject(ai_object, Attr.autoSkillHb).IsNull;
        // Between choices the bot turns only if a skill is repeating. After a choice at tick 5000,
        // the next is possible at 6000.
        if (Engine.tick - Engine.GetInt(ai_object, Attr.aiLastChaseUpdateTime) < SkillInterval) return repeats;

        // Set before the choice, so that a fruitless one also waits the full interval.
        Engine.SetAttr(ai_object, Attr.aiLastChaseUpdateTime, Engine.tick);
        var skill = SelectSkill(ai_object, target);
        if (skill < 0)
        {
            Engine.SetAttr(ai_object, Attr.aiCurSkillRange, 0);
            return false;
        }
        // Breaking off and restarting the same skill would interrupt its repetition for nothing.
        if (repeats && skill == Engine.GetInt(ai_object, Attr.autoSkillId)) return true;

        // Terrain only decides whether the new skill starts: the old one is broken off either way,
        // so behind a wall the bot stops using it.
        var isAttackable = CanAttackTarget(ai_object, target);
        AISkill.AimEnd(ai_object);
        SkillManager.Instance.BreakSkill(ai_object);
        if (isAttackable) Machine.AIPrepareUseSkill(ai_object, target, SkillManager.GetSkillFixedConfig(skill), skill);
        return false;
    }

    /// <summary>The first that can be used on the target now, or -1.</summary>
    static int SelectSkill(ObjectID ai_object, ObjectID target)
    {
        // The order is the priority: skillAttack is reached only when neither skillBig nor skill1
        // can be used.
        foreach (var button in SkillOrder)
        {
            var skill = SkillManager.Instance.GetSkillIdByUIPos(ai_object, button);
            if (CanUseSkill(ai_object, target, skill)) return skill;
        }
        return -1;
    }

    static bool CanUseSkill(ObjectID ai_object, ObjectID target, int skillID)
    {
        // A negative id is caught before the configuration is looked up.
        if (skillID < 0 || SkillManager.GetSkillFixedConfig(skillID) is not { } config)
        {
            Engine.logger.Error($"ai技能配置错误！name_{Engine.GetText(ai_object, Attr.name)}_heroIndex_{Engine.GetInt(ai_object, Attr.heroIndex)}");
            return false;
        }
        if (config.aiCantUse || !SkillManager.Instance.CanPlayerUseSkill(ai_object, skillID)) return false;
        if (!CanPay(ai_object, skillID, config) || SkillManager.Instance.IsSkillCooldown(ai_object, skillID)) return false;
        // Only x and z count, so a difference in height does not shorten the range. A distance
        // equal to aiUseRange is still within it, and without a collide on either side the skill
        // is refused.
        return Engine.GetCollide(ai_object) is { position: var from } && Engine.GetCollide(target) is { position: var to }
            && Point.Distance(from.x, from.z, to.x, to.z) <= config.aiUseRange;
    }

    /// <summary>A skill whose stored uses are spent would stay the first choice for ever, and the bot would only stand and aim.</summary>
    static bool CanPay(ObjectID ai_object, int skillID, RoleSkillConfig config) => config.skillCost switch
    {
        RoleSkillConfig.SkillCost.Sp => Engine.GetInt(ai_object, Attr.sp) >= config.skillCostValue,
        RoleSkillConfig.SkillCost.Count => Module<SkillCountManager>().GetSkillCount(ai_object, skillID) >= config.skillCostValue,
        _ => true,
    };

    /// <summary>Whether nothing of the terrain stands between them.</summary>
    static bool CanAttackTarget(ObjectID ai_object, ObjectID target) =>
        Engine.GetCollide(ai_object) is { center: var from } && Engine.GetCollide(target) is { center: var to }
        && Engine.sceneInfo.IsLocationValid(from.x, from.z, 0, out _)
        && Engine.TraceFly(from.x, from.y, from.z, to.x, to.y, to.z);

    static void RotateToTarget(ObjectID ai_object, ObjectID target)
    {
        // A turn already under way is left to finish; the next call after it aims anew.
        if (Engine.GetRotateType(ai_object) != RotateType.stop) return;
        var way = Engine.GetPosition(target) - Engine.GetPosition(ai_object);
        // Height is removed so that only the direction on the ground sets the angle.
        var wanted = Point3.GetAngle(way with { my = Fix64.Zero });
        var angle = Engine.GetAngle(ai_object);
        if (wanted == angle) return;

        var direction = 1;      // RotateTarget finds it by itself.
        // Wider turns get a higher speed: a result of 30 gives 140, exactly 45 gives 180, and 135
        // or more gives 260.
        var speed = MotionFunc.GetRotateAngle(wanted - angle, ref direction) switch
        {
            < 45 => 140,
            < 90 => 180,
            < 135 => 220,
            _ => 260,
        };
        Engine.RotateTarget(ai_object, wanted, speed);
    }
}
