namespace Skarn.Sim;

/// <summary>Who or what is nearest. Of several at the same distance it is the first in the engine's order.</summary>
public sealed partial class AiStateMachine
{
    /// <summary>Nearer places are no escape.</summary>
    const int LeastEscape = 1000;

    public ObjectID GetNearestEnemy(ObjectID ai_object, int radius) =>
        radius <= 0 ? ObjectID.Null : FindNearest(ai_object, Engine.GetRangeObject(ai_object, radius, (int)(SimObjectType.player | SimObjectType.npc)), onlyEnemies: true);

    /// <summary>Of the players only.</summary>
    public ObjectID GetNearestEnemyInMap(ObjectID ai_object) => FindNearest(ai_object, mBattleManage.mPlayerList, onlyEnemies: true);

    public ObjectID GetNearestItem(ObjectID ai_object, string logicType) => FindNearest(ai_object, Engine.GetObjectsByLogicType(logicType), onlyEnemies: false);

    static ObjectID FindNearest(ObjectID ai_object, List<ObjectID>? candidates, bool onlyEnemies)
    {
        var (nearest, least) = (ObjectID.Null, int.MaxValue);
        if (candidates == null) return nearest;
        var position = Engine.GetPosition(ai_object);
        foreach (var candidate in candidates)
        {
            if (Engine.GetCollide(candidate) is not { } shape || !(onlyEnemies ? IsVisibleEnemy(ai_object, candidate) : CanTake(ai_object, candidate))) continue;
            var distance = Point.Distance(position.x, position.z, shape.position.x, shape.position.z);
            if (distance < least) (nearest, least) = (candidate, distance);
        }
        return nearest;
    }

    static bool IsVisibleEnemy(ObjectID ai_object, ObjectID candidate) =>
        !(Engine.ExistsAttr(candidate, Attr.cantDetect) && Engine.GetBool(candidate, Attr.cantDetect))
        && Engine.GetBool(candidate, Attr.alive)
        && RelationManager.Check(ai_object, candidate, RelationType.Enemy)
        && Util.ACanSeeB(ai_object, candidate);

    /// <summary>Who went for the flag of the other camp would step to and fro on it.</summary>
    static bool CanTake(ObjectID ai_object, ObjectID item) => RelationManager.Check(ai_object, item, (RelationType)Engine.GetInt(item, Attr.relationType));

    /// <summary>The nearest of the scene's escapes that is far enough, if possible behind one who looks that way; without any, the place itself.</summary>
    public Point3 GetOppoPos(Point3 self, int angle)
    {
        var (nearest, least) = (new Point3(self.x, 0, self.z), int.MaxValue);
        var (nearestBehind, leastBehind) = (nearest, int.MaxValue);
        foreach (var pos in mBattleManage.battleInfo.ddzRunPosition.Select(escape => escape.pos))
        {
            var distance = Point.Distance(self.x, self.z, pos.x, pos.z);
            if (distance <= LeastEscape) continue;
            if (distance < least) (nearest, least) = (pos, distance);
            if (distance < leastBehind && !Angle.isInMyFront(angle, self.x, self.z, pos.x, pos.z)) (nearestBehind, leastBehind) = (pos, distance);
        }
        return leastBehind < int.MaxValue ? nearestBehind : nearest;
    }
}
