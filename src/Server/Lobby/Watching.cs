using System.Collections;

namespace Skarn.Server;

/// <summary>Shows players what is public of others: of all whom they know, and of whom their clients ask for. It is kept up to date.</summary>
sealed class Watching(Lobby lobby)
{
    const int Pause = 500;

    /// <summary>Far more than the lists of relations can hold.</summary>
    const int MostWatched = 600;

    /// <summary>Somebody as his watchers see him.</summary>
    sealed class Subject
    {
        public readonly HashSet<Player> Watchers = [];
        /// <summary>The columns of <see cref="AttentionRecColumn"/> from the name to the logout.</summary>
        public VarData[] Shown = [];
        public PlayerState State;
    }

    readonly Dictionary<string, Subject> _subjects = [];
    readonly Round<string> _round = new(uid => lobby.Watching.Refresh(uid));

    /// <summary>Who was here at the last look.</summary>
    string[] _present = [];
    long _next;

    /// <summary>For whoever comes in.</summary>
    public void Begin(Player player)
    {
        End(player);
        string[] known = [PlayerRec.sociality_inviter_rec, PlayerRec.sociality_rec];
        Add(player, known.SelectMany(record => player.Account.GetRecord(record)!.QueryColValues(0)!).Select(static uid => (string)uid));
    }

    /// <summary>One by one, as each account may have to be read.</summary>
    public void Add(Player player, IEnumerable<string> uids)
    {
        var isBusy = player.Awaited.Count > 0;
        player.Awaited.AddRange(uids.Take(MostWatched - player.Awaited.Count));
        if (!isBusy) lobby.Turns.Begin(player.Connection!.Asker, AddAwaited(player), player.Awaited.Sum(static uid => uid.Length));
    }

    IEnumerator AddAwaited(Player player)
    {
        while (player.Awaited is [var uid, ..])
        {
            player.Awaited.RemoveAt(0);
            Add(player, uid);
            yield return null;
        }
    }

    public void End(Player player)
    {
        player.Awaited.Clear();
        foreach (var uid in player.Account.GetRecord(PlayerRec.attention_rec)!.QueryColValues(0)!) Part(player, (string)uid);
        if (player.Account.GetRecordRows(PlayerRec.attention_rec) > 0) player.Account.ClearRecord(PlayerRec.attention_rec);
    }

    void Part(Player player, string uid)
    {
        if (!_subjects.TryGetValue(uid, out var subject)) return;
        subject.Watchers.Remove(player);
        if (subject.Watchers.Count == 0) _subjects.Remove(uid);
    }

    public void Add(Player player, string uid)
    {
        var account = player.Account;
        if (player.Connection == null || uid == account.Uid || account.FindRecordRow(PlayerRec.attention_rec, 0, uid) >= 0 || account.GetRecordRows(PlayerRec.attention_rec) >= MostWatched) return;
        if (lobby.FindAccount(uid) is not { } other) return;
        if (!_subjects.TryGetValue(uid, out var subject)) _subjects.Add(uid, subject = new());
        // Who is watched already may have changed since the last look.
        Show(uid, subject, other);
        subject.Watchers.Add(player);
        account.AddRow(PlayerRec.attention_rec, [uid, .. subject.Shown, lobby.Sociality.IsBlocked(uid, account.Uid)]);
    }

    /// <summary>Whom the player knows he goes on to see.</summary>
    public void Remove(Player player, string uid)
    {
        var account = player.Account;
        player.Awaited.Remove(uid);
        if (account.GroupOf(uid) != SocialityGroup.none || account.FindRecordRow(PlayerRec.sociality_inviter_rec, 0, uid) >= 0 || !account.Unlist(PlayerRec.attention_rec, uid)) return;
        Part(player, uid);
    }

    /// <summary>Tells a player's client whether somebody blocks him. It looks then for the snapshot, which comes when it is stored.</summary>
    public void RefreshBlocked(string uid, string by) => lobby.Accounts.WhenStored(() =>
    {
        if (lobby.FindPlayer(uid) is { } player) Set(player, by, AttentionRecColumn.inOtherBlackList, lobby.Sociality.IsBlocked(by, uid));
    });

    static void Set(Player player, string uid, AttentionRecColumn column, VarData value)
    {
        var row = player.Account.FindRecordRow(PlayerRec.attention_rec, 0, uid);
        if (row >= 0 && player.Account.QueryRecordGridValue(PlayerRec.attention_rec, row, (int)column) != value) player.Account.UpdateRecordGrid(PlayerRec.attention_rec, row, (int)column, value);
    }

    public void Update()
    {
        if (lobby.Now >= _next && _round.IsOver)
        {
            _next = lobby.Now + Pause;
            // Nothing changes of those who stay away, and they are most.
            string[] present = [.. lobby.Players.Select(static player => player.Uid), .. lobby.ComputerFriends.Accounts.Select(static friend => friend.Uid)];
            _round.Begin(present.Union(_present));
            _present = present;
        }
        _round.Update();
    }

    void Refresh(string uid)
    {
        if (_subjects.TryGetValue(uid, out var subject) && lobby.FindAccount(uid) is { } account) Show(uid, subject, account);
    }

    void Show(string uid, Subject subject, Account account)
    {
        subject.State = lobby.WhereIs(uid);
        VarData[] now =
        [
            account.GetText(PlayerAttr.name), account.GetText(PlayerAttr.signature), account.GetInt(PlayerAttr.iconIndex), account.GetInt(PlayerAttr.level), account.GetInt(PlayerAttr.rankLevel),
            account.GetInt(PlayerAttr.rankScore), account.GetInt(PlayerAttr.displayTitle), (int)subject.State, (double)account.QueryAttr(Account.LogoutTime),
        ];
        for (var field = 0; field < now.Length; field++)
        {
            if (subject.Watchers.Count == 0 || subject.Shown[field] == now[field]) continue;
            foreach (var watcher in subject.Watchers) Set(watcher, uid, AttentionRecColumn.name + field, now[field]);
        }
        subject.Shown = now;
    }
}
