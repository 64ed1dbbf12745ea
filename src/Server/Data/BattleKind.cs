namespace Skarn.Server;

/// <summary>A kind of battle that players can queue for. Times are in seconds.</summary>
public sealed record BattleKind(BattleType Type, int Groups, int GroupPlayers)
{
    const int Hour = 3600;

    /// <summary>More friends than these in one group would win too easily.</summary>
    const int LargestTeam = 3;

    public static readonly BattleKind[] All =
    [
        new(BattleType.Vantri,       Groups: 1, GroupPlayers: 10) { ExtraItem = "Gold", ExtraAmount = 100, ExtraInterval = 4 * Hour },
        new(BattleType.VantriCamp,   Groups: 2, GroupPlayers: 5)  { ExtraItem = "JewelPiece", ExtraAmount = 20, ExtraInterval = 8 * Hour },
        new(BattleType.VantriDouble, Groups: 5, GroupPlayers: 2)  { ExtraItem = "JewelTicket", ExtraAmount = 1, ExtraInterval = 20 * Hour },
        new(BattleType.VantriEscape, Groups: 1, GroupPlayers: 10) { ExtraItem = "Experience", ExtraAmount = 50, ExtraInterval = 8 * Hour, CanLeaveEarly = true, SecondsForPlace = 3 },
    ];

    public string Name => Type.ToString();
    public string Scene { get; init; } = BattleScenes.Of(Type);

    /// <summary>The level that a player needs; 99 for a kind that is not open yet.</summary>
    public int NeedLevel { get; init; }

    public int SelectHeroTime { get; init; } = 30;
    public int SelectSkinTime { get; init; } = 5;

    /// <summary>The battle waits no longer for players who are still loading.</summary>
    public int LoadingTime { get; init; } = 60;

    public int BattleTime { get; init; } = 180;

    /// <summary>Before that no battle ends.</summary>
    public int LeastTime { get; init; } = 10;

    /// <summary>Tells clients whether their players may go while the others play on.</summary>
    public bool CanLeaveEarly { get; init; }

    /// <summary>
    /// Where places are taken one after the other, from the last on: how long each takes at least. Of 210 battles of computer players the
    /// shortest had a winner after 36 seconds, and players may be faster.
    /// </summary>
    public int SecondsForPlace { get; init; }

    /// <summary>An item that players get beside the usual reward; empty for none.</summary>
    public string ExtraItem { get; init; } = "";

    public int ExtraAmount { get; init; }

    /// <summary>Seconds until somebody can get it again.</summary>
    public int ExtraInterval { get; init; }

    /// <summary>How many can go into one group together. Where players fight alone there are no teams.</summary>
    public int TeamPlayers => Groups > 1 ? Math.Min(GroupPlayers, LargestTeam) : 1;

    public int Places => Groups * GroupPlayers;

    /// <summary>Between how many places on the ladder the battle decides. Camps fight for none.</summary>
    public int RankPlaces => Type switch
    {
        BattleType.VantriCamp => 0,
        BattleType.VantriDouble => Groups,
        _ => Places,
    };

    /// <summary>A group for each party, so that none is split. None when they do not fit.</summary>
    public int[]? Pack(int[] sizes)
    {
        if (sizes.Sum() > Places) return null;
        var largestFirst = Enumerable.Range(0, sizes.Length).OrderByDescending(party => sizes[party]).ToArray();
        var taken = new int[Groups];
        var groups = new int[sizes.Length];
        return Place(0) ? groups : null;

        bool Place(int next)
        {
            if (next == sizes.Length) return true;
            var party = largestFirst[next];
            // The emptiest one first, so that the groups come out even.
            foreach (var group in Enumerable.Range(0, Groups).OrderBy(group => taken[group]).ToList())
            {
                if (taken[group] + sizes[party] > GroupPlayers) return false;
                taken[group] += sizes[party];
                groups[party] = group;
                if (Place(next + 1)) return true;
                taken[group] -= sizes[party];
            }
            return false;
        }
    }
}
