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
        account.SetAttr(Account.TeamBattleType, kind.Name);
        account.SetAttr(Account.TeamCaptain, Captain.Uid);
        foreach (var member in _members) AddRow(account, member);
        // The last: clients then open the team's window.
        account.SetAttr(Account.TeamUid, _uid);
    }

    static void AddRow(Account viewer, Member member)
    {
        var account = member.Account;
        viewer.AddRow(Account.TeamMembers,
            account.Uid, member.IsReady, account.GetText(Account.Name), account.GetInt(Account.Icon), account.GetInt(Account.Level),
            account.GetInt(Account.RankLevel), account.GetInt(Account.Title), 0, 0);
    }

    /// <summary>Somebody else leads it when the captain goes.</summary>
    public void Remove(string uid)
    {
        if (_members.Find(member => member.Account.Uid == uid) is not { } removed) return;
        _members.Remove(removed);
        if (removed.Player != null) Forget(removed.Player);
        foreach (var player in Players)
        {
            player.Account.RemoveRecordRow(Account.TeamMembers, Find(player.Account, uid));
            if (player.Account.GetText(Account.TeamCaptain) != Captain.Uid) player.Account.SetAttr(Account.TeamCaptain, Captain.Uid);
        }
    }

    static void Forget(Player player)
    {
        player.Team = null;
        // The first: a window that closes while its player is in a team would ask to leave it.
        player.Account.SetAttr(Account.TeamUid, "");
        player.Account.SetAttr(Account.TeamCaptain, "");
        player.Account.SetAttr(Account.TeamBattleType, "");
        player.Account.ClearRecord(Account.TeamMembers);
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
        foreach (var player in Players) player.Account.UpdateRecordGrid(Account.TeamMembers, Find(player.Account, uid), (int)TeamRecColumn.ready, isReady);
    }

    static int Find(Account viewer, string uid) => viewer.FindRecordRow(Account.TeamMembers, (int)TeamRecColumn.uid, uid);
}
