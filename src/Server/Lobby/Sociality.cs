using System.Collections;

namespace Skarn.Server;

/// <summary>What players are to each other. Whatever concerns two changes the accounts of both, also of who is away.</summary>
sealed class Sociality(Lobby lobby, TimeProvider clock)
{
    const string PointsItem = "Gold";
    const int PointsAmount = 5;

    const int MostInviters = 50;
    const int LongestComment = 20;

    // Texts of the client's.
    const string NoRoom = "socialityNoRoom", NoRoomThere = "socialityNoRoomThere", PointsTaken = "friendPointsTaken", TooFast = "sendChatCD", NoPerson = "socialityNoPerson";

    /// <summary>Whoever was refused could ask again without end.</summary>
    readonly Allowance _invitations = new(clock, most: 20, pause: 5000);

    public bool AreFriends(string uid, string other) => IsFriendOf(uid, other) && IsFriendOf(other, uid);

    /// <summary>Computer friends keep no lists: half the world would be on them.</summary>
    bool IsFriendOf(string uid, string other) => ComputerFriends.Is(uid) || lobby.FindAccount(uid)?.GroupOf(other) == SocialityGroup.friends;

    /// <summary>Whether one player wants to hear nothing of the other.</summary>
    public bool IsBlocked(string by, string whom) => lobby.FindAccount(by)?.GroupOf(whom) == SocialityGroup.blackList;

    /// <summary>For who were in a battle together.</summary>
    public void Introduce(IReadOnlyList<Account> players)
    {
        lobby.Turns.Begin(lobby.Turns.Server, Meet());

        IEnumerator Meet()
        {
            foreach (var one in players)
            {
                foreach (var other in players)
                {
                    this.Meet(one, other.Uid);
                    yield return null;
                }
            }
        }
    }

    /// <summary>Lists somebody whom a player has met or talked to, and who is nothing else to him. Who was not met for longest goes when there are many.</summary>
    public void Meet(Account account, string uid)
    {
        if (lobby.Accounts.IsFailing || uid == account.Uid || ComputerFriends.Is(account.Uid) || lobby.FindAccount(uid) == null) return;
        switch (account.GroupOf(uid))
        {
            case SocialityGroup.stranger:
                account.SetRelation(uid, SocialityRecColumn.addTime, lobby.LocalTime.ToOADate());
                return;
            case not SocialityGroup.none:
                return;
        }
        if (!account.HasRoomFor(SocialityGroup.stranger)) account.Unlist(PlayerRec.sociality_rec, account.Members(SocialityGroup.stranger).MinBy(account.KnownSince)!);
        Know(account, uid, SocialityGroup.stranger);
    }

    void Know(Account account, string uid, SocialityGroup group, string snapshot = "")
    {
        // His data first: clients show him as soon as they know what he is.
        if (lobby.FindPlayer(account.Uid) is { } player) lobby.Watching.Add(player, uid);
        account.Know(uid, group, lobby.LocalTime, snapshot);
    }

    // ---- friends

    public void Invite(Player player, string uid)
    {
        var account = player.Account;
        uid = player.Room?.AccountOf(uid) ?? uid;
        // Nobody should wait for an answer that cannot come.
        if (uid.StartsWith(Room.BotUid, StringComparison.Ordinal)) Tell(player, NoPerson);
        if (uid == account.Uid || lobby.FindAccount(uid) is not { } other || AreFriends(account.Uid, uid)) return;
        if (!account.HasRoomFor(SocialityGroup.friends))
        {
            Tell(player, NoRoom);
            return;
        }
        // Nobody learns who has blocked him.
        player.Send(lobby.Messages.Custom(ServerCustom.socialityInvite, VarList.Of(uid)));
        if (IsBlocked(uid, account.Uid)) return;
        if (ComputerFriends.Is(uid)) lobby.ComputerFriends.Later(() => Befriend(account, other));
        else if (account.FindRecordRow(PlayerRec.sociality_inviter_rec, 0, uid) >= 0) Answer(player, uid, isAccepted: true);
        else if (_invitations.TrySpend(account.Uid)) AddInviter(other, account.Uid);
        else Tell(player, TooFast);
    }

    void AddInviter(Account account, string uid)
    {
        if (account.FindRecordRow(PlayerRec.sociality_inviter_rec, 0, uid) >= 0) return;
        if (account.GetRecordRows(PlayerRec.sociality_inviter_rec) >= MostInviters) account.RemoveRecordRow(PlayerRec.sociality_inviter_rec, 0);
        if (lobby.FindPlayer(account.Uid) is { } player) lobby.Watching.Add(player, uid);
        account.AddRow(PlayerRec.sociality_inviter_rec, uid);
    }

    /// <summary>Of an invitation. It stays while there is no room for another friend.</summary>
    public void Answer(Player player, string uid, bool isAccepted)
    {
        var account = player.Account;
        if (account.FindRecordRow(PlayerRec.sociality_inviter_rec, 0, uid) < 0) return;
        if (isAccepted && lobby.FindAccount(uid) is { } other)
        {
            var problem = !account.HasRoomFor(SocialityGroup.friends) ? NoRoom : !other.HasRoomFor(SocialityGroup.friends) ? NoRoomThere : null;
            if (problem != null)
            {
                Tell(player, problem);
                return;
            }
            Befriend(account, other);
        }
        account.Unlist(PlayerRec.sociality_inviter_rec, uid);
    }

    void Befriend(Account account, Account other)
    {
        foreach (var (one, friend) in new[] { (account, other.Uid), (other, account.Uid) })
        {
            if (ComputerFriends.Is(one.Uid) || !one.HasRoomFor(SocialityGroup.friends)) continue;
            one.Unlist(PlayerRec.sociality_inviter_rec, friend);
            Know(one, friend, SocialityGroup.friends);
        }
        ShowAgain(account, other.Uid);
        ShowAgain(other, account.Uid);
    }

    /// <summary>Both forget each other. Only who blocks the other keeps him on that list.</summary>
    public void Remove(Player player, string uid)
    {
        var account = player.Account;
        if (!account.Unlist(PlayerRec.sociality_rec, uid) || lobby.FindAccount(uid) is not { } other) return;
        if (other.GroupOf(account.Uid) == SocialityGroup.friends) other.Unlist(PlayerRec.sociality_rec, account.Uid);
        ShowAgain(other, account.Uid);
    }

    /// <summary>
    /// The other does not learn of it: he keeps his friend, who seems to be away from then on. Both see each other as they were at that moment.
    /// </summary>
    public void Block(Player player, string uid)
    {
        var account = player.Account;
        if (uid == account.Uid || lobby.FindAccount(uid) is not { } other || account.GroupOf(uid) == SocialityGroup.blackList) return;
        if (!account.HasRoomFor(SocialityGroup.blackList))
        {
            Tell(player, NoRoom);
            return;
        }
        account.Unlist(PlayerRec.sociality_inviter_rec, uid);
        Know(account, uid, SocialityGroup.blackList, Snapshot(other));
        if (ComputerFriends.Is(uid)) return;
        other.Unlist(PlayerRec.sociality_inviter_rec, account.Uid);
        other.SetRelation(account.Uid, SocialityRecColumn.otherInfo, Snapshot(account));
        lobby.Watching.RefreshBlocked(uid, by: account.Uid);
    }

    /// <summary>When neither blocks the other any more.</summary>
    void ShowAgain(Account account, string uid)
    {
        if (IsBlocked(uid, account.Uid)) return;
        if (account.GroupOf(uid) != SocialityGroup.blackList) account.SetRelation(uid, SocialityRecColumn.otherInfo, "");
        lobby.Watching.RefreshBlocked(account.Uid, by: uid);
    }

    string Snapshot(Account account)
    {
        var leaves = lobby.FindPlayer(account.Uid) != null ? lobby.LocalTime.ToOADate() : (double)account.QueryAttr(Account.LogoutTime);
        // Clients part the fields at commas.
        return string.Create(System.Globalization.CultureInfo.InvariantCulture,
            $"{account.GetText(PlayerAttr.name).Replace(',', '，')},{account.GetInt(PlayerAttr.iconIndex)},{account.GetInt(PlayerAttr.level)},{account.GetInt(PlayerAttr.rankLevel)},{account.GetInt(PlayerAttr.rankScore)},{leaves}");
    }

    public static void Comment(Player player, string uid, string text)
    {
        if (text.Length <= LongestComment && ChatLine.Clean(text) == text) player.Account.SetRelation(uid, SocialityRecColumn.memo, text);
    }

    // ---- points

    public void SendPoints(Player player, string uid)
    {
        var account = player.Account;
        account.RenewSentPoints(lobby.Day);
        // A friend who blocks him only seems to get them.
        if (account.GroupOf(uid) != SocialityGroup.friends || account.FindRecordRow(PlayerRec.send_friendpoint_rec, 0, uid) >= 0) return;
        account.AddRow(PlayerRec.send_friendpoint_rec, uid);
        if (ComputerFriends.Is(uid)) lobby.ComputerFriends.Later(() => Receive(account, uid));
        else if (AreFriends(account.Uid, uid)) Receive(lobby.FindAccount(uid)!, account.Uid);
    }

    void Receive(Account account, string from)
    {
        if (account.GroupOf(from) == SocialityGroup.friends) account.SetRelation(from, SocialityRecColumn.friendpoint, true);
    }

    public void TakePoints(Player player, string uid)
    {
        var account = player.Account;
        var row = account.FindRecordRow(PlayerRec.sociality_rec, 0, uid);
        if (row < 0 || !(bool)account.QueryRecordGridValue(PlayerRec.sociality_rec, row, (int)SocialityRecColumn.friendpoint)) return;
        account.SetRelation(uid, SocialityRecColumn.friendpoint, false);
        Ledger.Give(account, PointsItem, PointsAmount, new());
        player.SendWhenStored(lobby.Messages.Info(NetClient.InfoType.tips, PointsTaken, PointsAmount));
    }

    void Tell(Player player, string text) => player.Send(lobby.Messages.Info(NetClient.InfoType.tips, text));
}
