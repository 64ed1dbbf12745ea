/*
 * Declares the attributes and records of the scene object, through which battle-wide state is kept
 * in the engine. SceneRegionManage uses it as its store: it writes floor counts to attributes, and
 * floors, balls and lava to records. It also passes the scene as the second argument of AddBuffer
 * when a ground or floor gives a buffer. Init must run before SimObjProtoManager registers the
 * lists.
 */
using static Skarn.Sim.Visibility;

namespace Skarn.Sim;

/// <summary>The one object with the state of the whole battle.</summary>
sealed class SimSceneProto : ISimObjProto
{
    public override SimObjectType objType => SimObjectType.scene;
    public override string logicType => LogicType.scene;

    /// <summary>
    /// ShowFloorCount builds the names floorOccupyCountCamp_0 and floorOccupyCountCamp_1 from the
    /// camp's number, so renaming them breaks it without a compile error. The camp default of -1
    /// belongs to no side, as camps count from 0.
    /// </summary>
    static readonly AttrProto[] Attributes =
    [
        new(Attr.battleType,              0,             Shown),
        new(Attr.floorOccupyCountCamp_0,  0,             Shown),
        new(Attr.floorOccupyCountCamp_1,  0,             Shown),
        new(Attr.blueWillWin,             false,         Shown),
        new(Attr.redWillWin,              false,         Shown),
        new(Attr.blueWinTime,             30,            Shown),
        new(Attr.redWinTime,              30,            Shown),

        new(Attr.camp,                    -1,            Hidden),
        new(Attr.attack,                  0,             Hidden),
        new(Attr.damageMul,               0,             Hidden),
        new(Attr.damageMul2,              0,             Hidden),
        new(Attr.vaMul,                   0,             Hidden),
        new(Attr.vaDamageMul,             0,             Hidden),
        new(Attr.suckBloodMul,            0,             Hidden),
        new(Attr.lastSuckBloodEffectTime, 0,             Hidden),

        new(Attr.exAttackMul,             0,             Hidden),
        new(Attr.exMaxHpMul,              0,             Hidden),
        new(Attr.exSpeedMul,              0,             Hidden),
        new(Attr.exAddSpMul,              0,             Hidden),
        new(Attr.exSkill1CdMul,           0,             Hidden),
        new(Attr.exVaMul,                 0,             Hidden),
        new(Attr.exVaDamageMul,           0,             Hidden),
        new(Attr.exMoveRecoverHpMul,      0,             Hidden),
        new(Attr.exMoveRecoverHpRatioMul, 0,             Hidden),
        new(Attr.exAddExpMul,             0,             Hidden),
        new(Attr.exBeDamageMul,           0,             Hidden),
        new(Attr.exSuckBloodMul,          0,             Hidden),

        new(Attr.bigBossState,            0,             Shown),
        new(Attr.bigBossCountDown,        0,             Shown),
        new(Attr.bigBossStartTime,        0,             Shown),
        new(Attr.bigBoss,                 ObjectID.Null, Shown),
        new(Attr.bigBossWin,              false,         Own),
        new(Attr.reliveIndex,             0,             Own),
    ];

    /// <summary>
    /// floorOccupyRec keeps a bit per floor index: when camp 1 takes floor 3, flag 3 is set, and
    /// when camp 0 takes it back, the flag is cleared. sugarRec has a row per lying ball, found
    /// again by its index column. lavaRec holds box corners in steps of 100: a row of 2, 3, 5, 6
    /// means ground from 200, 300 to 500, 600.
    /// </summary>
    static readonly RecordProto[] Records =
    [
        new(Rec.floorOccupyRec,             [Int64], Shown),
        new(Rec.sugarRec,                   [Int32, String], Shown),
        new(Rec.lavaRec,                    [Int32, Int32, Int32, Int32], Shown),
        new(Rec.CreateRandomPositionRecord, [Int32, Int32, Int32, Int32, Int32], Hidden),
        new(Rec.waitRegenerateRec,          [Object, Int32, Int32, Int32, Int32, Int32, String, String, String, Int32], Hidden),
        new(Rec.CampFlagRec,                [Int32, Object], Hidden),
    ];

    public override void Init() => Declare(Attributes, Records);
}
