namespace Skarn.Client;

/// <summary>One row of the battle's ranking. Ranks begin with 1.</summary>
public readonly record struct RankInfo(ObjectType type, int rank, string name, int score, int camp)
{
    public static readonly RankInfo Null = new(ObjectType.Unknown, -1, "", 0, 0);

    public bool IsNull => rank < 0;
}
