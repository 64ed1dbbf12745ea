using static Skarn.Sim.Visibility;

namespace Skarn.Sim;

/// <summary>What all items and NPCs have in common.</summary>
abstract class ISimItemProto : ISimObjProto
{
    public override SimObjectType objType => SimObjectType.item;

    static readonly AttrProto[] CommonAttributes =
    [
        new(Attr.createSource,  ObjectID.Null, Hidden),
        new(Attr.configName,    "",            Shown),
        new(Attr.relationType,  0,             Hidden),
        new(Attr.itemKey,       "",            Public),
        new(Attr.itemCategory,  0,             Hidden),
        new(Attr.camp,          -1,            Public),
        new(Attr.isCall,        false,         Public),
        new(Attr.lifeTime,      0,             Hidden),
        new(Attr.relation,      0,             Hidden),
        new(Attr.visual,        "",            Shown),
        new(Attr.bornEffect,    "",            Hidden),
        new(Attr.pickEffect,    "",            Hidden),
        new(Attr.destroyEffect, "",            Hidden),
        new(Attr.rebornEffect,  "",            Hidden),
        new(Attr.cantInvisible, 0,             Hidden),
        new(Attr.invisible,     0,             Hidden),
        new(Attr.heroIndex,     0,             Shown),
        new(Attr.skinIndex,     0,             Shown),
        new(Attr.bornMovePosHB, ObjectID.Null, Hidden),
    ];

    static readonly RecordProto[] CommonRecords =
    [
        new(Rec.pickerRec, [Object], Hidden),
    ];

    public override void Init() => Declare(CommonAttributes, CommonRecords);
}
