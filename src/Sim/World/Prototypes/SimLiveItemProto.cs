/*
 * Declares the attributes and records of an NPC on top of those shared by items: fighting values,
 * state flags, and the settings and working state of its AI. It reuses the item declaration
 * through base.Init but registers under the npc object type. Values live in the engine under these
 * names, and other code reads and writes them there, as the region code does with alive.
 * SimObjProtoManager calls Init once and then hands the collected lists to the engine.
 */
using static Skarn.Sim.Visibility;

namespace Skarn.Sim;

/// <summary>An NPC: an item that lives.</summary>
sealed class SimLiveItemProto : ISimItemProto
{
    /// <summary>
    /// Replaces the type inherited from items, and the region code depends on it. CheckBufferGround
    /// accepts players and NPCs, so an NPC that steps onto lava gets the enter buffer.
    /// RefreshGrassId and CheckSugar accept players only, so walking neither changes an NPC's
    /// grassId nor gives it balls.
    /// </summary>
    public override SimObjectType objType => SimObjectType.npc;
    /// <summary>
    /// Tested apart from objType: TryOccupyFloor compares the logic type with that of a player, so
    /// an NPC takes no floor there, whatever its canOccupyFloor says.
    /// </summary>
    public override string logicType => LogicType.liveItem;

    /// <summary>
    /// The default fixes the kind of value, so names can mislead: aiTargetPos holds an object id,
    /// while aiMoveTargetPos holds the point. The birth and chase positions are split into three
    /// numbers each. Most switches beginning with cant are numbers, but cantDetect is a boolean.
    /// alive starts true although hp starts at 0, so code that tests alive, such as
    /// CheckBufferGround, treats a new NPC as living before its hp is set. Visibility is chosen per
    /// prototype: speed is Public here but Shown on a bullet, and changing one leaves the other as
    /// it is.
    /// </summary>
    static readonly AttrProto[] Attributes =
    [
        new(Attr.npcType,                      "",            Public),
        new(Attr.canCollideByPlayer,           false,         Shown),
        new(Attr.reliveCd,                     0,             Hidden),
        new(Attr.MaxAmount,                    0,             Hidden),
        new(Attr.hp,                           0,             Public),
        new(Attr.maxHp,                        0,             Public),
        new(Attr.attack,                       0,             Public),
        new(Attr.speed,                        0,             Public),
        new(Attr.grassId,                      -1,            Public),
        new(Attr.rushAngle,                    0,             Hidden),
        new(Attr.damageSourceSpMul,            0,             Hidden),
        new(Attr.cjyTakeDamage,                0,             Public),
        new(Attr.cjyCamp0Damage,               0,             Public),
        new(Attr.cjyCamp1Damage,               0,             Public),

        new(Attr.height,                       0,             Hidden),
        new(Attr.radius,                       0,             Hidden),
        new(Attr.alive,                        true,          Shown),
        new(Attr.damageImmunity,               0,             Hidden),
        new(Attr.beDamageMul,                  0,             Hidden),
        new(Attr.backBeDamageMul,              0,             Hidden),
        new(Attr.BufferConfigName,             "",            Hidden),
        new(Attr.dropItemName,                 "",            Hidden),
        new(Attr.bornPosX,                     0,             Hidden),
        new(Attr.bornPosY,                     0,             Hidden),
        new(Attr.bornPosZ,                     0,             Hidden),
        new(Attr.scaleMul,                     0,             Hidden),
        new(Attr.vaMul,                        0,             Hidden),
        new(Attr.suckBloodMul,                 0,             Hidden),
        new(Attr.lastSuckBloodEffectTime,      0,             Hidden),

        new(Attr.maxHpOwnerFix,                0,             Hidden),
        new(Attr.shield,                       0,             Hidden),
        new(Attr.skill1CdMul,                  0,             Hidden),

        new(Attr.exAttackMul,                  0,             Hidden),
        new(Attr.exMaxHpMul,                   0,             Hidden),
        new(Attr.exSpeedMul,                   0,             Hidden),
        new(Attr.exAddSpMul,                   0,             Hidden),
        new(Attr.exSkill1CdMul,                0,             Hidden),
        new(Attr.exVaMul,                      0,             Hidden),
        new(Attr.exVaDamageMul,                0,             Hidden),
        new(Attr.exMoveRecoverHpMul,           0,             Hidden),
        new(Attr.exMoveRecoverHpRatioMul,      0,             Hidden),
        new(Attr.exAddExpMul,                  0,             Hidden),
        new(Attr.exBeDamageMul,                0,             Hidden),
        new(Attr.exSuckBloodMul,               0,             Hidden),

        new(Attr.cantMove,                     0,             Hidden),
        new(Attr.cantUseSkill,                 0,             Hidden),
        new(Attr.cantRotate,                   0,             Public),
        new(Attr.cantBeKill,                   0,             Hidden),
        new(Attr.canOccupyFloor,               0,             Hidden),
        new(Attr.cantCollide,                  0,             Hidden),
        new(Attr.cantCollideByBullet,          0,             Hidden),
        new(Attr.stun,                         0,             Hidden),
        new(Attr.root,                         0,             Public),
        new(Attr.silent,                       0,             Hidden),

        new(Attr.deadDontDestroy,              false,         Hidden),
        new(Attr.isFix,                        false,         Hidden),
        new(Attr.cantDetect,                   false,         Hidden),
        new(Attr.actionSet,                    0,             Shown),

        new(Attr.aiConfig,                     "",            Hidden),
        new(Attr.aiTemplate,                   0,             Hidden),
        new(Attr.aiState,                      0,             Public),
        new(Attr.aiTargetType,                 0,             Hidden),
        new(Attr.aiTarget,                     ObjectID.Null, Hidden),
        new(Attr.aiTargetPos,                  ObjectID.Null, Hidden),
        new(Attr.aiMoveTargetPos,              Point3.Zero,   Hidden),
        new(Attr.aiTryCollideMove,             false,         Hidden),
        new(Attr.aiSuccessFindPath,            true,          Hidden),
        new(Attr.aiDefaultState,               0,             Hidden),
        new(Attr.aiMinIdleWaitTime,            0,             Hidden),
        new(Attr.aiMaxIdleWaitTime,            0,             Hidden),
        new(Attr.aiRandomPatrolRadius,         0,             Hidden),
        new(Attr.aiRandomRunRadius,            0,             Hidden),
        new(Attr.aiSurpriseTime,               0,             Hidden),
        new(Attr.aiSearchEnemyRadius,          0,             Hidden),
        new(Attr.aiDefaultPathID,              0,             Hidden),
        new(Attr.aiCurAttackCount,             0,             Hidden),
        new(Attr.aiMaxAttackCount,             0,             Hidden),
        new(Attr.aiChaseItemSearchEnemyRadius, 0,             Hidden),
        new(Attr.aiMaxChaseRadius,             0,             Hidden),
        new(Attr.aiChaseBeginPosX,             0,             Hidden),
        new(Attr.aiChaseBeginPosY,             0,             Hidden),
        new(Attr.aiChaseBeginPosZ,             0,             Hidden),
        new(Attr.aiLastChaseUpdateTime,        0,             Hidden),
        new(Attr.aiCurSkillRange,              0,             Hidden),
        new(Attr.ai,                           false,         Hidden),
        new(Attr.SurpriseTimeline,             "",            Hidden),
        new(Attr.ignoreClientMove,             false,         Hidden),
    ];

    /// <summary>
    /// Columns go by position, so their order and types must match the code that writes and reads
    /// the rows; for bufferRec the positions are named in BufferRecCol. Both path records take x, y
    /// and z as whole numbers, one point to a row, so a path of four points fills four rows. The
    /// names are shared with players, so a change of columns here has to be matched in the player's
    /// declaration.
    /// </summary>
    static readonly RecordProto[] Records =
    [
        new(Rec.recAiPath,        [Int32, Int32, Int32], Hidden),
        new(Rec.recAiPatrolPath,  [Int32, Int32, Int32], Hidden),
        new(Rec.bufferRec,        [String, Int32, Int32, Int32, Object, Int32, Boolean], Shown),
        new(Rec.bufferOnlyOneRec, [String, Int32, Object], Hidden),
    ];

    public override void Init()
    {
        // Brings in what items have in common; without it an NPC would lack those attributes,
        // since the lists below do not repeat them.
        base.Init();
        Declare(Attributes, Records);
    }
}
