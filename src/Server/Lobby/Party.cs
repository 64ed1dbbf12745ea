namespace Skarn.Server;

/// <summary>Who queues together: a player alone, or a team, which stays in one group of the battle.</summary>
sealed class Party(BattleKind kind, Team? team, Fighter[] fighters, long since)
{
    public BattleKind Kind => kind;

    /// <summary>None for a player alone.</summary>
    public Team? Team => team;

    public Fighter[] Fighters => fighters;

    public int Size => fighters.Length;

    public long Since => since;

    public IEnumerable<Player> Players => fighters.Select(static fighter => fighter.Player).OfType<Player>();

    /// <summary>Of all its players.</summary>
    public GameVersion Game => Players.First().Game;

    public void SetState(QueueState state)
    {
        foreach (var player in Players) player.Account.SetAttr(PlayerAttr.queueState, (byte)state);
    }
}
