namespace Skarn.Server;

/// <summary>What players need to rise, and what a new level gives.</summary>
static class Levels
{
    public const int Highest = 60;
    public const int TalentPoints = 1;

    /// <summary>As many as the tree takes: clients remind their players of any that is left.</summary>
    public static readonly int MostTalentPoints = Talents.All.Sum(static talent => talent.MaxLevel);

    /// <summary>From a level to the next.</summary>
    public static int Experience(int level) => 100 + 40 * (level - 1);
}
