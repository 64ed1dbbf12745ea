namespace Skarn.Server;

/// <summary>Brings players together before a battle, and those who want to play on together after it.</summary>
sealed class Teams(Lobby lobby, Queue queue, TimeProvider clock)
{
    const int Patience = 20;        // seconds

    /// <summary>An answer may be on its way while the time runs out.</summary>
    const int Grace = 2000;

    /// <summary>Who goes on at once finds those with whom he fought. Later he wants a team of his own.</summary>
    const int Reunion = 60_000;

    readonly List<Invitation> _invitations = [];

    /// <summary>Whoever left his team and made another could else hold his invitation before somebody without end.</summary>
    readonly Allowance _calls = new(clock, most: 3, pause: 30_000);

    /// <summary>The same for all whom he invites.</summary>
    readonly Allowance _callers = new(clock, most: 20, pause: 5000);

    /// <summary>The day on which somebody wanted no more invitations.</summary>
    readonly Dictionary<string, int> _refusals = [];

    sealed record Invitation(Team Team, Player Inviter, string Uid, long End);

    /// <summary>Who was in a battle together.</summary>
    public sealed class Companions(Team team)
    {
        public readonly BattleKind Kind = team.Kind;
        public readonly List<Player> Players = [.. team.Players];
        public readonly List<Account> Friends = [.. team.Members.Where(static member => member.Player == null).Select(static member => member.Account)];

        /// <summary>In which the first who came back waits for the others.</summary>
        public Team? Team;
        public bool IsBroken;
    }

    public void Create(Player player, string kindName)
    {
        if (lobby.Settings.Battles.FirstOrDefault(kind => kind.Name == kindName) is not { TeamPlayers: > 1 } kind) return;
        if (player.Room is { HasEnded: true }) player.Room.Leave(player);
        if (player.Team != null || player.Room != null || player.Account.GetInt(PlayerAttr.level) < kind.NeedLevel) return;
        queue.Leave(player);
        if (player.Companions is { } companions && companions.Kind == kind && lobby.Now - player.Returned < Reunion)
        {
            Reunite(player, companions);
        }
        else
        {
            GoElsewhere(player);
            Begin(player, kind);
        }
    }

    static Team Begin(Player player, BattleKind kind)
    {
        var team = new Team(kind);
        team.Add(player.Account, player);
        return team;
    }

    void Reunite(Player player, Companions companions)
    {
        player.Companions = null;
        if (companions.Team is { } waiting && CanJoin(player, waiting))
        {
            waiting.Add(player.Account, player);
            return;
        }
        var team = companions.Team = Begin(player, companions.Kind);
        foreach (var friend in companions.Friends) lobby.ComputerFriends.Later(() => Join(friend, team));
        if (companions.IsBroken) SayBroken(player);
    }

    /// <summary>The others of the last battle wait in vain for who does something else.</summary>
    public void GoElsewhere(Player player)
    {
        if (player.Companions is not { } companions) return;
        player.Companions = null;
        companions.IsBroken = true;
        foreach (var waiting in companions.Team?.Players ?? []) SayBroken(waiting);
    }

    void SayBroken(Player player) => player.Send(lobby.Messages.Custom(ServerCustom.lastTeamBreak, VarList.Empty));

    /// <summary>Its battle begins.</summary>
    public void Depart(Team team)
    {
        var companions = new Companions(team);
        foreach (var player in team.Players)
        {
            // Else the client would close the team's window, and show the home for a moment.
            player.Send(lobby.Messages.Custom(ServerCustom.macthSuccess, VarList.Empty));
            if (team.Members.Count > 1) player.Companions = companions;
        }
        team.BreakUp();
    }

    public void Leave(Player player)
    {
        if (player.Team is not { } team) return;
        queue.Leave(player);
        Remove(team, player.Uid);
    }

    static void Remove(Team team, string uid)
    {
        team.Remove(uid);
        if (!team.Players.Any()) team.BreakUp();
    }

    public void Kick(Player captain, string uid)
    {
        if (captain.Team is not { } team || team.Captain != captain || uid == captain.Uid || !team.Has(uid)) return;
        queue.Leave(captain);
        Remove(team, uid);
        if (lobby.FindPlayer(uid) is { } kicked) Tell(kicked, "teamKicked");
    }

    public void SetReady(Player player, bool isReady)
    {
        if (player.Team is not { } team) return;
        if (!isReady) queue.Leave(player);
        team.SetReady(player.Uid, isReady);
    }

    // ---- invitations

    public void Invite(Player player, string uid)
    {
        if (player.Team is not { } team || _invitations.Exists(invitation => invitation.Team == team && invitation.Inviter == player && invitation.Uid == uid)) return;
        var invited = lobby.FindPlayer(uid);
        if (invited != null && _refusals.GetValueOrDefault(uid) == lobby.Day)
        {
            SayIgnored(player, invited);
        }
        else if (!CanInvite(team, player, uid))
        {
            Answer(player, uid, isAccepted: false);
        }
        else if (invited != null && !(_calls.TrySpend($"{player.Uid} {uid}") && _callers.TrySpend(player.Uid)))
        {
            Answer(player, uid, isAccepted: false);
            Tell(player, "sendChatCD");
        }
        else if (invited != null && invited.Game != player.Game)
        {
            Answer(player, uid, isAccepted: false);
            SayVersions(player, invited);
        }
        else
        {
            Invite(new(team, player, uid, lobby.Now + Patience * 1000), invited);
        }
    }

    void Invite(Invitation invitation, Player? invited)
    {
        var (team, player, uid, _) = invitation;
        // Into a team that he has left since, perhaps with a connection that broke: the answer would be for that one.
        _invitations.RemoveAll(former => former.Inviter.Uid == player.Uid && former.Uid == uid);
        _invitations.Add(invitation);
        if (invited == null)
        {
            lobby.ComputerFriends.Later(() => AnswerAsFriend(invitation));
            return;
        }
        var account = player.Account;
        invited.Send(lobby.Messages.Custom(ServerCustom.teamInvite, VarList.Of(
            team.Kind.Name, account.Uid, account.GetText(PlayerAttr.name), account.GetInt(PlayerAttr.iconIndex), account.GetInt(PlayerAttr.level), Patience)));
    }

    bool CanInvite(Team team, Player player, string uid) =>
        !team.IsFull && !team.Has(uid) && !queue.Has(player) && lobby.WhereIs(uid) == PlayerState.online &&
        lobby.FindAccount(uid)?.GetInt(PlayerAttr.level) >= team.Kind.NeedLevel && !lobby.Sociality.IsBlocked(uid, player.Uid) && !lobby.Sociality.IsBlocked(player.Uid, uid);

    void AnswerAsFriend(Invitation invitation)
    {
        if (!_invitations.Remove(invitation)) return;
        var friend = lobby.FindAccount(invitation.Uid)!;
        Answer(invitation.Inviter, friend.Uid, Join(friend, invitation.Team));
    }

    /// <summary>A computer friend comes, and is ready a moment later.</summary>
    bool Join(Account friend, Team team)
    {
        if (!CanJoin(team) || team.Has(friend.Uid)) return false;
        team.Add(friend, null);
        lobby.ComputerFriends.Later(() => team.SetReady(friend.Uid, true));
        return true;
    }

    /// <summary>Not while it queues: the battle counts on who is there.</summary>
    bool CanJoin(Team team) => !team.IsFull && team.Players.Any() && !queue.Has(team.Captain);

    bool CanJoin(Player player, Team team) => CanJoin(team) && player is { Team: null, Room: null } && player.Game == team.Captain.Game;

    public void Respond(Player player, string inviter, InviteAnswer answer)
    {
        if (_invitations.Find(each => each.Inviter.Uid == inviter && each.Uid == player.Uid) is not { } invitation) return;
        _invitations.Remove(invitation);
        if (answer == InviteAnswer.Ignore)
        {
            _refusals[player.Uid] = lobby.Day;
            SayIgnored(invitation.Inviter, player);
            return;
        }
        var joins = answer == InviteAnswer.Yes && CanJoin(player, invitation.Team);
        Answer(invitation.Inviter, player.Uid, joins);
        if (joins)
        {
            queue.Leave(player);
            GoElsewhere(player);
            invitation.Team.Add(player.Account, player);
        }
        else if (answer == InviteAnswer.Yes)
        {
            // One of them has come back with another game since he was asked.
            if (player.Game != invitation.Inviter.Game) SayVersions(player, invitation.Inviter);
            else Tell(player, "teamHasNoPlace");
        }
    }

    void Answer(Player inviter, string uid, bool isAccepted) => inviter.Send(lobby.Messages.Custom(ServerCustom.ResponseInvite, VarList.Of(uid, isAccepted)));

    void Tell(Player player, string text, params ReadOnlySpan<VarData> values) => player.Send(lobby.Messages.Info(NetClient.InfoType.tips, text, values));

    /// <summary>Two cannot play together with different games. Each learns whose is the older one, as only its player can do something about it.</summary>
    void SayVersions(Player one, Player other)
    {
        foreach (var (player, friend) in new[] { (one, other), (other, one) })
        {
            var isOld = player.Game.IsOlderThan(friend.Game);
            // New content comes with the next login, but not a new program.
            if (isOld && player.Game.Program != friend.Game.Program) Tell(player, "NeedReInstallApp", player.Game.ProgramName, friend.Game.ProgramName);
            else player.TellOtherVersion(lobby.Messages, NetClient.InfoType.tips, isOld ? "teamOwnVersionOld" : "teamFriendVersionOld", friend.Account.GetText(PlayerAttr.name));
        }
    }

    void SayIgnored(Player inviter, Player refusing) =>
        inviter.Send(lobby.Messages.Custom(ServerCustom.IgnoreInvite, VarList.Of(refusing.Account.GetText(PlayerAttr.name), refusing.Uid)));

    public void Update()
    {
        foreach (var late in _invitations.FindAll(invitation => lobby.Now >= invitation.End + Grace))
        {
            _invitations.Remove(late);
            Answer(late.Inviter, late.Uid, isAccepted: false);
        }
    }
}
