namespace Skarn.Server;

/// <summary>What heroes need to rise from a level to the next, by the table that clients show. They begin with level 0.</summary>
static class Growth
{
    sealed record Table(CapitalType UpgradeNeedCapitalType, int[] UpgradeNeedCapitals, int[] UpgradeNeedExps);

    static readonly Table Needs = Content.ReadFile<Table>("collection/growth");

    public static int Highest => Needs.UpgradeNeedExps.Length;

    public static CapitalType Currency => Needs.UpgradeNeedCapitalType;

    public static int Price(int level) => Needs.UpgradeNeedCapitals[level];

    public static int Experience(int level) => Needs.UpgradeNeedExps[level];
}
