namespace Skarn.Client;

/// <summary>A pair of the battle's ranking, its better player first. Ranks begin with 1.</summary>
public readonly record struct GroupRankInfo(int groupRank, string[] names, int[] scores, ObjectType[] types, int palyerCamp, int mainPlayerCamp)
{
    public static readonly GroupRankInfo Null = new(-1, [], [], [], -1, -1);

    public bool IsNull => groupRank < 0;
}
