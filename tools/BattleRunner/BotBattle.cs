namespace Skarn.BattleRunner;

/// <summary>Battles in which the computer plays everybody, with the input for their whole time.</summary>
public static class BotBattle
{
    const int FrameTime = 50;

    /// <summary>There are no more start points.</summary>
    public static int MostPlayers(BattleType type) => type == BattleType.VantriCamp ? 10 : 20;

    /// <summary>Modes by their names.</summary>
    public static string[] Modes => Enum.GetNames<BattleType>()[1..];

    // The heroes take the places in turn, one side after the other.
    public static BattleData Create(BattleType type, int players, int seed, IReadOnlyList<int> heroes, int seconds = 180)
    {
        var groups = GroupsOf(type, players);
        var begin = new BeginRecord
        {
            Seed = seed,
            TotalFrame = seconds * 1000 / FrameTime,
            Bots = [.. Enumerable.Range(0, players).Select(i => ($"Bot {i}", heroes[i % heroes.Count], 1))],
        };
        var battle = new BattleData
        {
            uid = $"{type}-{seed}",
            battleType = type.ToString(),
            sceneRes = BattleScenes.Of(type),
            battleTime = seconds,
            frameTime = FrameTime,
            groups = (byte)groups,
            groupPlayers = (byte)(players / groups),
        };
        var writer = new FrameWriter();
        writer.Add(begin);
        battle.SetFrames([writer.TakeFrame(), .. Enumerable.Repeat<byte[]>([], begin.TotalFrame)], "");
        return battle;
    }

    /// <summary>The same for everybody who draws with this seed.</summary>
    public static BattleData CreateWithDrawnHeroes(BattleType type, int players, int seed, int[] heroes)
    {
        var random = new Random(seed);
        return Create(type, players, seed, [.. Enumerable.Range(0, players).Select(_ => heroes[random.Next(heroes.Length)])]);
    }

    static int GroupsOf(BattleType type, int players) => type switch
    {
        BattleType.VantriCamp => 2,
        BattleType.VantriDouble => players / 2,
        _ => players,
    };
}
