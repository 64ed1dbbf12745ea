namespace Skarn.Server;

/// <summary>Players who go into battle together. Each of them sees it in his own object.</summary>
sealed class Team(BattleKind kind)
{
    readonly string _uid = Guid.NewGuid().ToString("N");
    readonly List<Member> _members = [];

    /// <summary>Computer friends have an account alone.</summary>
    public sealed class Member(Account account, Player? player)
    {
        public readonly Account Account = account;
        public readonly Player? Player = player;
        public bool IsReady;
    }

    public BattleKind Kind => kind;

    public IReadOnlyList<Member> Members => _members;

    public IEnumerable<Player> Players => _members.Select(member => member.Player).OfType<Player>();

    public Fighter[] Fighters => [.. _members.Select(member => new Fighter(member.Account, member.Player))];

    /// <summary>The player who has been here for the longest time. A team without players is none.</summary>
    public Player Captain => Players.First();

    public bool IsFull => _members.Count >= kind.TeamPlayers;

    /// <summary>The captain needs not say so.</summary>
    public bool IsReady => _members.TrueForAll(member => member.IsReady || member.Player == Captain);

    public bool Has(string uid) => _members.Exists(member => member.Account.Uid == uid);

    public void Add(Account account, Player? player)
    {
        var added = new Member(account, player);
        foreach (var each in Players) AddRow(each.Account, added);
        _members.Add(added);
        if (player == null) return;

        player.Team = this;
        account.SetAttr(PlayerAttr.teamBattleType, kind.Name);
        account.SetAttr(PlayerAttr.teamCaptain, Captain.Uid);
        foreach (var member in _members) AddRow(account, member);
        // The last: clients then open the team's window.
        account.SetAttr(PlayerAttr.teamUid, _uid);
    }

    static void AddRow(Account viewer, Member member)
    {
        var account = member.Account;
        viewer.AddRow(PlayerRec.team_rec,
            account.Uid, member.IsReady, account.GetText(PlayerAttr.name), account.GetInt(PlayerAttr.iconIndex), account.GetInt(PlayerAttr.level),
            account.GetInt(PlayerAttr.rankLevel), account.GetInt(PlayerAttr.displayTitle), 0, 0);
    }

    /// <summary>Somebody else leads it when the captain goes.</summary>
    public void Remove(string uid)
    {
        if (_members.Find(member => member.Account.Uid == uid) is not { } removed) return;
        _members.Remove(removed);
        if (removed.Player != null) Forget(removed.Player);
        foreach (var player in Players)
        {
            player.Account.RemoveRecordRow(PlayerRec.team_rec, Find(player.Account, uid));
            if (player.Account.GetText(PlayerAttr.teamCaptain) != Captain.Uid) player.Account.SetAttr(PlayerAttr.teamCaptain, Captain.Uid);
        }
    }

    static void Forget(Player player)
    {
        player.Team = null;
        // The first: a window that closes while its player is in a team would ask to leave it.
        player.Account.SetAttr(PlayerAttr.teamUid, "");
        player.Account.SetAttr(PlayerAttr.teamCaptain, "");
        player.Account.SetAttr(PlayerAttr.teamBattleType, "");
        player.Account.ClearRecord(PlayerRec.team_rec);
    }

    public void BreakUp()
    {
        foreach (var player in Players) Forget(player);
        _members.Clear();
    }

    public void SetReady(string uid, bool isReady)
    {
        if (_members.Find(member => member.Account.Uid == uid) is not { } changed || changed.IsReady == isReady) return;
        changed.IsReady = isReady;
        foreach (var player in Players) player.Account.UpdateRecordGrid(PlayerRec.team_rec, Find(player.Account, uid), (int)TeamRecColumn.ready, isReady);
    }

    static int Find(Account viewer, string uid) => viewer.FindRecordRow(PlayerRec.team_rec, (int)TeamRecColumn.uid, uid);
}
