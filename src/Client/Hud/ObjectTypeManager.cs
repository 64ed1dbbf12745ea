/*
 * Tells what an object is to the local player, judged by the battle room's type, the camp and the
 * enemy relation.
 */
using Skarn.Sim;

namespace Skarn.Client;

public static class ObjectTypeManager
{
    /// <summary>Unknown outside battles.</summary>
    public static ObjectType GetObjectType(ClientObject? obj)
    {
        if (obj == null || SimClient.Instance is not { mainPlayer: { } player } client || client.clientObjFactory.GetClientObject(player.objId) == null) return ObjectType.Unknown;
        if (NetBattleInfo.Instance.battleRoomInfo is not { } room) return ObjectType.Unknown;
        // Here the result stands for the camp, not the relation: camp 1 gives Friend even for an
        // opponent. So this precedes the check for the player himself.
        if (room.battleType == nameof(BattleType.VantriCamp)) return (int)obj.QueryAttr(Attr.camp) switch { 0 => ObjectType.MainPlayer, 1 => ObjectType.Friend, _ => ObjectType.Unknown };
        if (obj == player) return ObjectType.MainPlayer;
        return SimRelationManager.IsEnemy(player, obj) ? ObjectType.Enemy : ObjectType.Friend;
    }
}
