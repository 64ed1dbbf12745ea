/*
 * Declares the attributes that set one kind of item apart from another. Each class gives its
 * logicType and, except for the heartbeat item, a static list that Init adds after the declaration
 * shared by items. The classes hold no behaviour and declare no records of their own.
 * SimObjProtoManager creates one of each, calls Init and then registers the kind, so a new class
 * also needs an entry there.
 */
using static Skarn.Sim.Visibility;

namespace Skarn.Sim;

// What each kind of item has besides that of all items.

sealed class SimBufferItemProto : ISimItemProto
{
    public override string logicType => LogicType.bufferItem;

    static readonly AttrProto[] Attributes =
    [
        new(Attr.BufferConfigName, "", Hidden),
    ];

    public override void Init()
    {
        // Must stay: the attributes common to items come from here, and the list below has only
        // the extra ones.
        base.Init();
        Declare(Attributes);
    }
}

sealed class SimReGenerateItemProto : ISimItemProto
{
    public override string logicType => LogicType.reGenerateItem;

    /// <summary>
    /// The defaults show the kinds of value: reGenerateCd and cdTimeline are strings, not numbers,
    /// and isCampFlag is a number, not a boolean.
    /// </summary>
    static readonly AttrProto[] Attributes =
    [
        new(Attr.pickTime,         0,  Hidden),
        new(Attr.BufferConfigName, "", Hidden),
        new(Attr.reGenerateCd,     "", Hidden),
        new(Attr.radius,           0,  Hidden),
        new(Attr.angle,            0,  Hidden),
        new(Attr.cdTimeline,       "", Hidden),
        new(Attr.isCampFlag,       0,  Public),
    ];

    public override void Init()
    {
        base.Init();
        Declare(Attributes);
    }
}

sealed class SimSkillItemProto : ISimItemProto
{
    public override string logicType => LogicType.skillItem;

    static readonly AttrProto[] Attributes =
    [
        new(Attr.uiPos,         0, Hidden),
        new(Attr.SkillConfigId, 0, Hidden),
        new(Attr.pickTime,      0, Hidden),
    ];

    public override void Init()
    {
        base.Init();
        Declare(Attributes);
    }
}

sealed class SimObstacleItemProto : ISimItemProto
{
    public override string logicType => LogicType.obstacleItem;

    static readonly AttrProto[] Attributes =
    [
        new(Attr.obstacleType, "", Hidden),
        new(Attr.radius,       0,  Hidden),
    ];

    public override void Init()
    {
        base.Init();
        Declare(Attributes);
    }
}

/// <summary>
/// Has no list and no Init of its own, so the inherited Init runs and this kind differs from a
/// plain item only by its logicType.
/// </summary>
sealed class SimHeartBeatItemProto : ISimItemProto
{
    public override string logicType => LogicType.heartBeatItem;
}

sealed class SimRegionBuffItemProto : ISimItemProto
{
    public override string logicType => LogicType.regionBuffItem;

    static readonly AttrProto[] Attributes =
    [
        new(Attr.BufferConfigName,      "", Hidden),
        new(Attr.leaveBufferConfigName, "", Hidden),
    ];

    public override void Init()
    {
        base.Init();
        Declare(Attributes);
    }
}

sealed class SimCampDropItemProto : ISimItemProto
{
    public override string logicType => LogicType.campDropItem;

    static readonly AttrProto[] Attributes =
    [
        new(Attr.flyEffectKey,    "", Hidden),
        new(Attr.destroyPickTime, 0,  Hidden),
        new(Attr.floorCount,      0,  Hidden),
        new(Attr.addScore,        0,  Hidden),
    ];

    public override void Init()
    {
        base.Init();
        Declare(Attributes);
    }
}
