/*
 * Ties each object type to the base class that decides what it can do: scene and item have a place
 * but no motion, player, npc and bullet also move, and helper has neither. ISimObject.Create picks
 * the class, and Clone goes back there through objType, so a class must return the very type that
 * Create makes it for.
 */
namespace Skarn.Sim;

sealed class SimScene(ObjectID objId, string logicType) : ISimVisible(objId, logicType)
{
    public override SimObjectType objType => SimObjectType.scene;
}

sealed class SimPlayer(ObjectID objId, string logicType) : ISimMovable(objId, logicType)
{
    public override SimObjectType objType => SimObjectType.player;
    public override bool isPlayer => true;

    /// <summary>
    /// Comes after the base's motion lines and before the attributes and records.
    /// </summary>
    protected override void HeaderToString(StateText sb)
    {
        base.HeaderToString(sb);
        sb.Line("AI:"u8, false); // Every digest has the line, though nothing marks bots here.
    }
}

sealed class SimNpc(ObjectID objId, string logicType) : ISimMovable(objId, logicType)
{
    public override SimObjectType objType => SimObjectType.npc;
}

sealed class SimItem(ObjectID objId, string logicType) : ISimVisible(objId, logicType)
{
    public override SimObjectType objType => SimObjectType.item;
}

sealed class SimHelper(ObjectID objId, string logicType) : ISimObject(objId, logicType)
{
    public override SimObjectType objType => SimObjectType.helper;
}

sealed class SimBullet(ObjectID objId, string logicType) : ISimMovable(objId, logicType)
{
    public override SimObjectType objType => SimObjectType.bullet;
}
