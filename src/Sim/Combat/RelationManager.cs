namespace Skarn.Sim;

/// <summary>Who is whose friend or enemy: by camps, where -1 is everybody's enemy, and nobody is its own.</summary>
public static class RelationManager
{
    const int NoCamp = -1;

    /// <summary>Whether the target stands in that relation to the source. A source that is gone passes every test, a target that is gone none.</summary>
    public static bool Check(ObjectID sourceOwner, ObjectID targetOwner, RelationType relationType)
    {
        if (!Engine.ExistsSimObject(sourceOwner)) return true;
        if (!Engine.ExistsSimObject(targetOwner)) return false;
        return relationType switch
        {
            RelationType.Self => IsSelf(sourceOwner, targetOwner),
            RelationType.SelfAndFriend => !IsEnemy(sourceOwner, targetOwner),
            RelationType.OnlyFriend => IsOnlyFriend(sourceOwner, targetOwner),
            RelationType.Enemy => IsEnemy(sourceOwner, targetOwner),
            RelationType.All => true,
            RelationType.SelfAndEnemy => IsSelfAndEnemy(sourceOwner, targetOwner),
            _ => false,
        };
    }

    public static bool IsSelf(ObjectID role1, ObjectID role2) => role1 == role2;
    public static bool IsOnlyFriend(ObjectID role1, ObjectID role2) => role1 != role2 && !AreOfOtherCamps(role1, role2);
    public static bool IsEnemy(ObjectID role1, ObjectID role2) => role1 != role2 && AreOfOtherCamps(role1, role2);
    public static bool IsSelfAndEnemy(ObjectID role1, ObjectID role2) => role1 == role2 || AreOfOtherCamps(role1, role2);

    static bool AreOfOtherCamps(ObjectID role1, ObjectID role2)
    {
        var camp1 = Engine.GetInt(role1, Attr.camp);
        var camp2 = Engine.GetInt(role2, Attr.camp);
        return camp1 == NoCamp || camp2 == NoCamp || camp1 != camp2;
    }
}
