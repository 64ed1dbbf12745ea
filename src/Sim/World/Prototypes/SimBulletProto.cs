/*
 * Declares what a bullet object carries: a list of attributes, each with a default and a
 * visibility, and one record of objects. The class holds no flight or hit logic.
 * SimObjProtoManager creates one instance, calls Init to declare both lists, and then registers
 * the result under objType and logicType. Init therefore has to run before attrs and records are
 * read.
 */
using static Skarn.Sim.Visibility;

namespace Skarn.Sim;

sealed class SimBulletProto : ISimObjProto
{
    public override SimObjectType objType => SimObjectType.bullet;
    public override string logicType => LogicType.bullet;

    /// <summary>
    /// The default also fixes the kind of value: hasHit is a boolean, while invisible and
    /// cantInvisible are numbers and must be read as such. A grassId of -1 equals NoGrass, since 0
    /// could be a real patch; RefreshGrassId handles players only and leaves a bullet's value
    /// alone. ObjectID.Null in source and hitObject stands for no object. A camp of 0 is also a
    /// valid camp index, so the default cannot be told from a bullet of camp 0.
    /// </summary>
    static readonly AttrProto[] Attributes =
    [
        new(Attr.bulletType,            0,             Shown),
        new(Attr.bulletRelationType,    0,             Hidden),
        new(Attr.bulletDamageRangeType, 0,             Hidden),
        new(Attr.rangeEffectType,       0,             Shown),
        new(Attr.damageRadius,          0,             Hidden),
        new(Attr.damageLength,          0,             Hidden),
        new(Attr.damageWidth,           0,             Hidden),
        new(Attr.damageHeight,          0,             Hidden),
        new(Attr.damageAngle,           0,             Hidden),
        new(Attr.speed,                 0,             Shown),
        new(Attr.flyDistance,           0,             Hidden),
        new(Attr.delayActiveTime,       0,             Hidden),
        new(Attr.config,                "",            Hidden),
        new(Attr.maxEffectCount,        0,             Hidden),
        new(Attr.source,                ObjectID.Null, Shown),
        new(Attr.visualId,              "",            Public),
        new(Attr.camp,                  0,             Public),
        new(Attr.sourceAngle,           0,             Hidden),
        new(Attr.offsetAngle,           0,             Hidden),
        new(Attr.invisible,             0,             Public),
        new(Attr.cantInvisible,         0,             Public),
        new(Attr.grassId,               -1,            Public),
        new(Attr.offsetX,               0,             Hidden),
        new(Attr.offsetZ,               0,             Hidden),
        new(Attr.randomOffsetX,         0,             Hidden),
        new(Attr.randomOffsetZ,         0,             Hidden),
        new(Attr.hitObject,             ObjectID.Null, Public),
        new(Attr.hasHit,                false,         Public),
        new(Attr.hasHitTarget,          false,         Hidden),
        new(Attr.canPenetrateEnemy,     false,         Hidden),
        new(Attr.canPenetrateTerrain,   false,         Hidden),
        new(Attr.cantHideByGrass,       false,         Hidden),
        new(Attr.rayRange,              0,             Hidden),
        new(Attr.canRecordPos,          false,         Hidden),
        new(Attr.activeTime,            0,             Hidden),
        new(Attr.chargeTime,            0,             Shown),
        new(Attr.cantAddSp,             false,         Hidden),
        new(Attr.boomerangStage,        false,         Hidden),
        new(Attr.boomerangFlyTime,      500,           Hidden),
        new(Attr.boomerangStayTime,     500,           Hidden),
        new(Attr.destroyBoom,           false,         Hidden),
        new(Attr.bulletVaMulAdd,        0,             Hidden),
        new(Attr.bulletVaDamageMulAdd,  0,             Hidden),
    ];

    /// <summary>
    /// One object id per row. A record can hold many objects, whereas the attribute hitObject has
    /// room for a single one.
    /// </summary>
    static readonly RecordProto[] Records =
    [
        new(Rec.hitedObjRec, [Object], Hidden),
    ];

    public override void Init() => Declare(Attributes, Records);
}
