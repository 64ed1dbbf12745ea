namespace Skarn.Sim;

/// <summary>Who is whose friend or enemy: by camps, where -1 is everybody's enemy.</summary>
public static class RelationManager
{
    /// <summary>Whether the target stands in that relation to the source. A source that is gone passes every test, a target that is gone none.</summary>
    public static bool Check(ObjectID sourceOwner, ObjectID targetOwner, RelationType relationType) => throw new NotImplementedException();

    public static bool IsSelf(ObjectID role1, ObjectID role2) => role1 == role2;
    public static bool IsOnlyFriend(ObjectID role1, ObjectID role2) => throw new NotImplementedException();
    public static bool IsEnemy(ObjectID role1, ObjectID role2) => throw new NotImplementedException();
    public static bool IsSelfAndEnemy(ObjectID role1, ObjectID role2) => throw new NotImplementedException();
}
