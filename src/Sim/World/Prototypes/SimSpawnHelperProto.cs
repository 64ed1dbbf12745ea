namespace Skarn.Sim;

/// <summary>Has nothing but a timer: it carries an item that is still to appear.</summary>
sealed class SimSpawnHelperProto : ISimObjProto
{
    public override SimObjectType objType => SimObjectType.helper;
    public override string logicType => LogicType.spawnHelper;

    public override void Init() { }
}
