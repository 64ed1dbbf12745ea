namespace Skarn.Server;

/// <summary>A kind of battle that players can queue for. Times are in seconds.</summary>
public sealed record BattleKind(BattleType Type, int Groups, int GroupPlayers)
{
    public static readonly BattleKind[] All =
    [
        new(BattleType.Vantri,       Groups: 1, GroupPlayers: 10),
        new(BattleType.VantriCamp,   Groups: 2, GroupPlayers: 5),
        new(BattleType.VantriDouble, Groups: 5, GroupPlayers: 2),
        new(BattleType.VantriEscape, Groups: 1, GroupPlayers: 10) { CanLeaveEarly = true },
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

    public int Places => Groups * GroupPlayers;
}
