namespace Skarn.Server;

/// <summary>Players who wait for a battle. It begins when all places are taken, or when the first has waited long enough.</summary>
sealed class Queue(Lobby lobby)
{
    sealed record Entry(Player Player, BattleKind Kind, long Since);

    readonly List<Entry> _entries = [];

    public void Join(Player player, string kindName)
    {
        if (lobby.Settings.Battles.FirstOrDefault(kind => kind.Name == kindName) is not { } kind) return;
        // Whoever comes back to a battle that is over sees the lobby.
        if (player.Room is { HasEnded: true }) player.Room.Leave(player);
        if (player.Room != null || player.Account.GetInt(Account.Level) < kind.NeedLevel) return;
        Leave(player);
        _entries.Add(new(player, kind, lobby.Now));
        player.Account.SetAttr(Account.QueueStartTime, Common.ConvertDateTimeToInt(lobby.LocalTime));
        player.Account.SetAttr(Account.QueueState, (byte)QueueState.matching);
    }

    public void Leave(Player player)
    {
        if (_entries.RemoveAll(entry => entry.Player == player) > 0) player.Account.SetAttr(Account.QueueState, (byte)QueueState.none);
    }

    public void Update()
    {
        if (_entries.Count == 0) return;
        // Different content would compute different battles.
        foreach (var waiting in _entries.GroupBy(entry => (entry.Kind, entry.Player.ResVersion)).ToList())
        {
            var kind = waiting.Key.Kind;
            foreach (var next in waiting.Chunk(kind.Places))
            {
                if (next.Length < kind.Places && lobby.Now - next[0].Since < lobby.Settings.QueueTime * 1000) continue;
                var players = next.Select(entry => entry.Player).ToList();
                players.ForEach(Leave);
                lobby.Open(kind, players);
            }
        }
    }
}
