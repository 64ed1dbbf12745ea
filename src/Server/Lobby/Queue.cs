using System.Diagnostics;

namespace Skarn.Server;

/// <summary>
/// Players who wait for a battle. One is found when all places are taken, or when the first has waited long enough: computer players then
/// take the free places. It begins when all have confirmed it.
/// </summary>
sealed class Queue(Lobby lobby)
{
    /// <summary>Other battles do not wait for longer while new ones begin.</summary>
    static readonly TimeSpan Turn = TimeSpan.FromMilliseconds(2);

    /// <summary>Whoever comes first stands first.</summary>
    readonly List<Party> _waiting = [];
    readonly List<Match> _matches = [];

    /// <summary>For a player alone, or for all of his team, whose captain he must be.</summary>
    public void Join(Player player, string kindName)
    {
        if (lobby.Settings.Battles.FirstOrDefault(kind => kind.Name == kindName) is not { } kind) return;
        // Whoever comes back to a battle that is over sees the lobby.
        if (player.Room is { HasEnded: true }) player.Room.Leave(player);
        var team = player.Team;
        if (team != null && (team.Kind != kind || team.Captain != player || !team.IsReady)) return;
        var party = new Party(kind, team, team?.Fighters ?? [new(player.Account, player)], lobby.Now);
        if (party.Players.Any(each => each.Room != null || each.Account.GetInt(PlayerAttr.level) < kind.NeedLevel)) return;
        // A match that was found is confirmed or left, not queued for again.
        if (MatchOf(player) != null) return;
        Leave(player);
        if (team == null) lobby.Teams.GoElsewhere(player);
        _waiting.Add(party);
        foreach (var each in party.Players) each.Account.SetAttr(PlayerAttr.queueStartTime, lobby.UnixTime);
        party.SetState(QueueState.matching);
    }

    public bool Has(Player player) => _waiting.Exists(party => party.Players.Contains(player)) || MatchOf(player) != null;

    Match? MatchOf(Player player) => _matches.Find(match => match.Players.Contains(player));

    /// <summary>The whole team leaves. Whoever else was in a match with it waits on.</summary>
    public void Leave(Player player)
    {
        if (_waiting.Find(party => party.Players.Contains(player)) is { } party)
        {
            _waiting.Remove(party);
            party.SetState(QueueState.none);
        }
        else if (MatchOf(player) is { } match)
        {
            Cancel(match, party => !party.Players.Contains(player));
        }
    }

    public void Confirm(Player player)
    {
        if (MatchOf(player) is not { } match) return;
        match.Confirm(player);
        if (match.IsReady) Begin(match);
    }

    public void Update()
    {
        foreach (var match in _matches.FindAll(match => lobby.Now >= match.Deadline)) Cancel(match, match.HasConfirmed);
        if (_waiting.Count == 0) return;
        foreach (var waiting in _waiting.GroupBy(party => (party.Kind, party.Game)).ToList()) Find(waiting.Key.Kind, [.. waiting]);
    }

    void Find(BattleKind kind, List<Party> waiting)
    {
        for (var start = Stopwatch.GetTimestamp(); waiting.Count > 0 && Stopwatch.GetElapsedTime(start) < Turn;)
        {
            var (parties, groups) = Choose(kind, waiting);
            if (parties.Sum(party => party.Size) < kind.Places && lobby.Now - parties[0].Since < lobby.Settings.QueueTime * 1000) return;
            waiting.RemoveAll(parties.Contains);
            _waiting.RemoveAll(parties.Contains);
            var match = new Match(kind, parties, groups, lobby.Settings.ConfirmTime, lobby.Now);
            _matches.Add(match);
            if (lobby.Settings.ConfirmTime == 0) Begin(match);
        }
    }

    /// <summary>As many as find a place together, from the front on.</summary>
    static (List<Party> Parties, int[] Groups) Choose(BattleKind kind, List<Party> waiting)
    {
        var (chosen, groups) = (new List<Party>(), Array.Empty<int>());
        foreach (var party in waiting)
        {
            if (chosen.Sum(each => each.Size) == kind.Places) break;
            // A computer friend may be in several teams, but fights only once.
            if (party.Fighters.Any(fighter => fighter.Player == null && chosen.Exists(each => each.Fighters.Contains(fighter)))) continue;
            if (kind.Pack([.. chosen.Select(each => each.Size), party.Size]) is not { } packed) continue;
            chosen.Add(party);
            groups = packed;
        }
        return (chosen, groups);
    }

    void Begin(Match match)
    {
        _matches.Remove(match);
        match.End();
        foreach (var party in match.Parties)
        {
            if (party.Team != null) lobby.Teams.Depart(party.Team);
            party.SetState(QueueState.none);
        }
        lobby.Open(match.Kind, match.Fighters);
    }

    /// <summary>Who is to stay waits on in front of all others.</summary>
    void Cancel(Match match, Func<Party, bool> stays)
    {
        _matches.Remove(match);
        match.End();
        foreach (var party in match.Parties) party.SetState(stays(party) ? QueueState.matching : QueueState.none);
        _waiting.InsertRange(0, match.Parties.Where(stays));
    }
}
