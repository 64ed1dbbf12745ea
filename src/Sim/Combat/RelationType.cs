namespace Skarn.Sim;

/// <summary>Whom a rule concerns, as seen by its source. <see cref="RelationManager"/> decides.</summary>
public enum RelationType
{
    Unknown = -1,
    Self = 0,
    SelfAndFriend = 1,
    OnlyFriend = 2,
    Enemy = 3,
    All = 4,
    SelfAndEnemy = 5,
}
