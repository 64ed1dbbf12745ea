/*
 * Registers each kind of object with the engine under its objType and logicType, from one
 * prototype instance per kind.
 */
namespace Skarn.Sim;

static class SimObjProtoManager
{
    /// <summary>Tells the engine what all kinds of objects have.</summary>
    public static void Init()
    {
        ISimObjProto[] protos =
        [
            new SimSceneProto(),
            new SimPlayerProto(),
            new SimBulletProto(),
            new SimBufferItemProto(),
            new SimReGenerateItemProto(),
            new SimSkillItemProto(),
            new SimObstacleItemProto(),
            new SimHeartBeatItemProto(),
            new SimRegionBuffItemProto(),
            new SimCampDropItemProto(),
            new SimLiveItemProto(),
            new SimSpawnHelperProto(),
        ];
        foreach (var proto in protos)
        {
            // Init comes first because it declares the attrs and records passed on below. The
            // spawn helper's Init is empty, so it adds nothing.
            proto.Init();
            Engine.AddSimObjectProto(proto.objType, proto.logicType, proto.attrs, proto.records);
        }
    }
}
