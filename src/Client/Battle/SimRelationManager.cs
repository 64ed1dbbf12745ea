/*
 * Decides how two battle objects stand to each other from whether they are the same object and
 * from their camp attributes, read afresh at each call. The yes-or-no tests rest on these two
 * facts alone. Check picks one of them by the relation asked for, while GetRelationToLocalPlayer
 * turns them into a single value as seen from the main player.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Who is whose friend or enemy, as <see cref="RelationManager"/> says it in the simulation.</summary>
public static class SimRelationManager
{
    /// <summary>
    /// An object with this camp has no friends: another object counts as its enemy even when both
    /// hold -1.
    /// </summary>
    const int NoCamp = -1;

    public static bool IsSelf(ClientObject sourceOwner, ClientObject targetOwner) => sourceOwner == targetOwner;
    public static bool IsOnlyFriend(ClientObject sourceOwner, ClientObject targetOwner) => sourceOwner != targetOwner && !AreOfOtherCamps(sourceOwner, targetOwner);
    public static bool IsEnemy(ClientObject sourceOwner, ClientObject targetOwner) => sourceOwner != targetOwner && AreOfOtherCamps(sourceOwner, targetOwner);
    public static bool IsSelfAndEnemy(ClientObject sourceOwner, ClientObject targetOwner) => sourceOwner == targetOwner || AreOfOtherCamps(sourceOwner, targetOwner);

    /// <summary>
    /// Camps 1 and 1 give false, 1 and 2 true, -1 and -1 true. An object without a camp would thus
    /// be of another camp than itself, so IsEnemy has to rule out identity first.
    /// </summary>
    static bool AreOfOtherCamps(ClientObject a, ClientObject b)
    {
        var (campA, campB) = ((int)a.QueryAttr(Attr.camp), (int)b.QueryAttr(Attr.camp));
        return campA == NoCamp || campB == NoCamp || campA != campB;
    }

    /// <summary>Whether the target stands in that relation to the source. Without a source everything passes, without a target nothing.</summary>
    public static bool Check(ClientObject? sourceOwner, ClientObject? targetOwner, RelationType relationType)
    {
        // Tested before the target, so two nulls pass too, whatever the relation.
        if (sourceOwner == null) return true;
        if (targetOwner == null) return false;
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

    /// <summary>Self, OnlyFriend or Enemy; Unknown without a local player.</summary>
    public static RelationType GetRelationToLocalPlayer(ClientObject? clientObject)
    {
        if (clientObject == null || SimClient.Instance?.mainPlayer is not { } player) return RelationType.Unknown;
        if (IsSelf(player, clientObject)) return RelationType.Self;
        return IsOnlyFriend(player, clientObject) ? RelationType.OnlyFriend : RelationType.Enemy;
    }
}
