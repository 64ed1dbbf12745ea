using System.Diagnostics;

namespace Skarn.Server;

/// <summary>Lets players in and out.</summary>
sealed class Entrance(Lobby lobby, Queue queue)
{
    const int Silence = 60_000;

    /// <summary>So long a team waits for somebody whose game was killed. Those that run speak every two seconds.</summary>
    const int TeamSilence = 15_000;

    /// <summary>Milliseconds of a visit that are lost at most when the server is killed.</summary>
    const int VisitStep = 60_000;
    const int LongestUid = 64;

    /// <summary>Of a pass, for those who come in, and the same for those who go.</summary>
    static readonly TimeSpan Turn = TimeSpan.FromMilliseconds(2);

    /// <summary>Whose accounts are still to be stored.</summary>
    readonly Queue<Action> _entering = [];
    readonly Round<Player> _visits = new(player => lobby.Entrance.CountVisit(player));
    long _nextVisitStep = VisitStep;

    AccountStore Accounts => lobby.Accounts;

    MessageWriter Messages => lobby.Messages;

    // ---- in

    /// <summary>Those who had to wait.</summary>
    public void LetIn()
    {
        var start = Stopwatch.GetTimestamp();
        for (var count = _entering.Count; count > 0 && Stopwatch.GetElapsedTime(start) < Turn; count--) _entering.Dequeue()();
    }

    /// <summary>Lets a player in, or back in. Whoever comes first with a new name owns it from then on.</summary>
    public void Enter(Connection connection, string uid, string token, GameVersion game)
    {
        if (FindAccount(connection, uid, token, out var problem) is { } account) Enter(connection, account, token, game);
        else connection.Dismiss(Messages.Error(1, problem));
    }

    void Enter(Connection connection, Account account, string token, GameVersion game)
    {
        var former = lobby.FindPlayer(account.Uid)?.Connection;
        // It may have logged in twice while it waited.
        if (!connection.IsOpen || connection.Player != null)
        {
            former?.GoOn();
            return;
        }
        // Its owner may have set a new password.
        if (!account.Accepts(token))
        {
            Refuse("LoginExpired");
            return;
        }
        // What he asked for before his line broke is done first, and stored if that is possible.
        if (former?.Finish() == false || !(Accounts.IsStored(account) || Accounts.IsFailing))
        {
            Wait();
            return;
        }
        // Else he could begin to play, and be unknown tomorrow.
        if (account.IsFirstEntry && !Accounts.IsStored(account))
        {
            Refuse(Lobby.CannotSave);
            return;
        }

        if (lobby.FindPlayer(account.Uid) is not { } player) lobby.Add(player = new(account, new(account, Messages)));
        if (former != null)
        {
            // Perhaps another machine, but more often the same one, whose connection broke without a word.
            former.Dismiss(Messages.Error(1, "LoggedInElsewhere"));
            Part(player, former);
        }
        player.Connection = connection;
        player.Device = account.Login?.FindDevice(token);
        player.Game = game;
        connection.Player = player;
        account.IsGameMaster = lobby.Settings.GameMasters.Contains(account.Uid);
        account.BeginVisit(lobby.LocalTime, lobby.Now);
        // Others know since when he is away, even if the server ends without a word.
        account.SetAttr(Account.LogoutTime, lobby.LocalTime.ToOADate());
        if (Accounts.IsFailing) lobby.BringDayLater(player);
        lobby.Watching.Begin(player);
        player.Mirror.ShowTo(connection, Messages.EntryGame(account, account.IsFirstEntry, lobby.LocalTime));
        account.IsFirstEntry = false;
        player.Send(Messages.Custom(ServerCustom.CapitalLimit, Ledger.DescribeLimits()));
        lobby.Chat.BringKeptLines(player);
        lobby.Chat.TellGiftCodes(player);
        lobby.AgeGate.Greet(player);
        // With another game the client would stay out of the battle, or compute another one, but could not queue for the next.
        if (player.Room is not { } room) return;
        if (!room.HasEnded && room.Game == game)
        {
            room.Return(player);
            return;
        }
        if (!room.HasEnded) player.TellOtherVersion(Messages, NetClient.InfoType.messageBox, "battleOfOtherVersion");
        room.Leave(player);

        void Wait() => _entering.Enqueue(() => Enter(connection, account, token, game));

        void Refuse(string reason)
        {
            // Who is in stays in.
            former?.GoOn();
            connection.Dismiss(Messages.Error(1, reason));
        }
    }

    /// <summary>The account of somebody who logs in, made for whoever is new; none when there is a problem, which is a text of the client's.</summary>
    Account? FindAccount(Connection connection, string uid, string token, out string problem)
    {
        problem = "EntryGameFailed";
        if (token == "" || uid.Length is 0 or > LongestUid || uid.Any(char.IsControl) || uid.StartsWith(Room.BotUid) || ComputerFriends.Is(uid)) return null;
        var account = Accounts.Load(uid, out var isDamaged);
        if (isDamaged)
        {
            // Someone may still mend it: it must not be taken for none.
            problem = Lobby.AccountDamaged;
            return null;
        }
        if (account?.Accepts(token) == false) return null;
        if (account == null && Accounts.IsFailing)
        {
            problem = Lobby.CannotSave;
            return null;
        }
        if (account == null && !lobby.News.TrySpend($"{connection.Address}"))
        {
            problem = "TooManyAttempts";
            return null;
        }
        account ??= Create(uid, token);
        if (account.IsNew) Welcome(account);
        // Else his client hears of it when there is room.
        if (!Accounts.IsFailing) BringNews(account);
        return account;
    }

    /// <summary>What has come since the last visit.</summary>
    public void BringNews(Account account)
    {
        GiveFreeThings(account);
        lobby.Letters.BringCirculars(account);
        account.RenewFreeDraw(lobby.Day);
        account.RenewGifts(lobby.Day);
        account.RenewSentPoints(lobby.Day);
        lobby.Seasons.Bring(account);
        lobby.BringDay(account);
        account.AskFormerChild(lobby.Day);
    }

    Account Create(string uid, string token)
    {
        var account = new Account(uid, Account.Digest(token));
        // Who logs in with a name of his own choice is called by it. All others are asked by their client.
        if (Requests.IsName(uid)) account.SetAttr(PlayerAttr.name, uid);
        Accounts.Add(account);
        return account;
    }

    void Welcome(Account account)
    {
        account.IsFirstEntry = true;
        if (!lobby.Settings.ShowsGuides)
        {
            foreach (var guide in Guides.All) account.AddRow(PlayerRec.player_guide_rec, guide);
        }
        foreach (var hero in Heroes.First) account.AddHero(hero);
        // The publisher has asked its players itself, and their clients cannot.
        if (lobby.Settings.AsksForNames && account.Login?.Phone.StartsWith("brisko:") != true) account.SetAttr(PlayerAttr.antiIndulgence, (byte)AgeLimit.NotVerified);
        lobby.Letters.Welcome(account);
    }

    /// <summary>What everybody owns, also if it came since the last visit.</summary>
    static void GiveFreeThings(Account account)
    {
        foreach (var icon in Item.All.Values.OfType<IconItem>())
        {
            if (icon.IsFree && !account.HasFlag(PlayerRec.player_icon_rec, icon.IconId)) account.AddFlag(PlayerRec.player_icon_rec, icon.IconId);
        }
    }

    // ---- while they are here

    public void CountVisits()
    {
        if (lobby.Now >= _nextVisitStep)
        {
            _nextVisitStep = lobby.Now + VisitStep;
            _visits.Begin(lobby.Players);
        }
        _visits.Update();
    }

    void CountVisit(Player player)
    {
        // His client hears at once that the time begins anew, but what it has come to only when that is stored.
        if (player.Connection != null && !Accounts.IsFailing) player.Account.CountVisit(lobby.LocalTime, lobby.Now);
    }

    // ---- out

    public void LetOut()
    {
        var start = Stopwatch.GetTimestamp();
        lobby.Connections.RemoveAll(connection =>
        {
            var silence = lobby.Now - connection.LastHeard;
            if (silence > TeamSilence && connection.Player is { Team: not null } missing) lobby.Teams.Leave(missing);
            if (connection.IsOpen && silence > Silence) connection.Close();
            // All may go at once, when a network fails.
            if (connection.IsOpen || Stopwatch.GetElapsedTime(start) > Turn) return false;
            Leave(connection);
            return true;
        });
    }

    void Leave(Connection connection)
    {
        if (connection.Player is not { } player) return;
        // A battle that goes on waits for him; a result does not.
        if (player.Room is { HasEnded: true } room) room.Leave(player);
        Part(player, connection);
        Forget(player);
    }

    void Part(Player player, Connection connection)
    {
        connection.Player = null;
        player.Connection = null;
        player.Mirror.HideFrom(connection);
        player.Room?.Mirror.HideFrom(connection);
        queue.Leave(player);
        lobby.Teams.Leave(player);
        lobby.Watching.End(player);
        lobby.Chat.KeepUnheard(player, connection.LastHeard);
        player.Account.EndVisit(lobby.Now);
    }

    /// <summary>Whoever is still here leaves with the server.</summary>
    public void Close()
    {
        foreach (var player in lobby.Players)
            if (player.Connection != null) player.Account.EndVisit(lobby.Now);
    }

    /// <summary>Players who are away are kept as long as their battle waits for them.</summary>
    public void Forget(Player player)
    {
        if (player is not { Connection: null, Room: null }) return;
        lobby.Teams.GoElsewhere(player);
        player.Account.SetAttr(Account.LogoutTime, lobby.LocalTime.ToOADate());
        lobby.Remove(player);
    }
}
