using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;

namespace Skarn.Server;

/// <summary>Everybody who is here, and all battles. One thread only.</summary>
sealed class Lobby
{
    const int Silence = 60_000;

    /// <summary>So long a team waits for somebody whose game was killed. Those that run speak every two seconds.</summary>
    const int TeamSilence = 15_000;

    /// <summary>Milliseconds of a visit that are lost at most when the server is killed.</summary>
    const int VisitStep = 60_000;
    const int LongestUid = 64;
    const int DayBegins = 6;        // o'clock

    /// <summary>Of a pass, for those who come in, and the same for those who go.</summary>
    static readonly TimeSpan EntryTime = TimeSpan.FromMilliseconds(2);

    // Texts of the client's.
    public const string CannotSave = "serverCannotSave", AccountDamaged = "accountDamaged";

    readonly TimeProvider _clock;
    readonly long _start;
    int _day;
    long _nextVisitStep = VisitStep;
    readonly Round<Player> _newDay, _visits;
    readonly Round<Room> _ends = new(static room => Try(room.Decide));
    readonly Queue _queue;
    readonly Dictionary<string, Player> _players = [];
    readonly List<Room> _rooms = [];

    // From other threads.
    readonly ConcurrentQueue<(IPAddress From, Action Question)> _questions = [];

    // Whose accounts are still to be stored.
    readonly Queue<Action> _entering = [];

    public Lobby(ServerSettings settings, AccountStore accounts, FileStore files, TimeProvider clock)
    {
        _clock = clock;
        _start = clock.GetTimestamp();
        _newDay = new(BeginDay);
        _visits = new(CountVisit);
        _queue = new(this);
        Teams = new(this, _queue, clock);
        Settings = settings;
        Accounts = accounts;
        Codec = new(settings.Keys?.MessageKey);
        Messages = new(Codec, new(Account.Player, Room.Class));
        Requests = new(this, _queue);
        AgeGate = new(this);
        Papers = new(files, settings.Limits.KeptPapers, clock);
        Battles = new(files, settings.Limits.KeptBattles);
        Sociality = new(this, clock);
        Watching = new(this);
        Letters = new(this);
        Seasons = new(this);
        ComputerFriends = new(this);
        Chat = new(this, clock);
        NewContent = new(this);
        News = new(clock, settings.Limits.AddressNews, pause: 60_000);
        Turns = new(clock, settings.Limits.AddressWaiting);
        _day = Day;
    }

    public ServerSettings Settings { get; }

    public AccountStore Accounts { get; }

    public BattleArchive Battles { get; }

    public Codec Codec { get; }

    public MessageWriter Messages { get; }

    public Requests Requests { get; }

    public AgeGate AgeGate { get; }

    public Teams Teams { get; }

    public Sociality Sociality { get; }

    public Watching Watching { get; }

    public ComputerFriends ComputerFriends { get; }

    public Seasons Seasons { get; }

    public Letters Letters { get; }

    public Chat Chat { get; }

    public Papers Papers { get; }

    public NewContent NewContent { get; }

    /// <summary>New accounts, and what else nobody needs often.</summary>
    public Allowance News { get; }

    public Turns Turns { get; }

    public List<Connection> Connections { get; } = [];

    public IEnumerable<Player> Players => _players.Values;

    /// <summary>Milliseconds since the start.</summary>
    public long Now { get; private set; }

    public DateTime LocalTime => _clock.GetLocalNow().DateTime;

    /// <summary>Seconds since 1970, which clients in other time zones know too.</summary>
    public long UnixTime => _clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>What lasts a day begins anew in the morning, not while people play.</summary>
    public int Day => DayOf(LocalTime);

    public static int DayOf(DateTime time) => DateOnly.FromDateTime(time.AddHours(-DayBegins)).DayNumber;

    /// <summary>Before all else: what comes of it leaves in the same pass.</summary>
    public void UpdateBattles()
    {
        Now = (long)_clock.GetElapsedTime(_start).TotalMilliseconds;
        foreach (var room in _rooms) Try(room.Update);
        if (_ends.IsOver) _ends.Begin(_rooms);
        _ends.Update();
        _rooms.RemoveAll(static room => room.IsOver);
    }

    public void Update()
    {
        while (_questions.TryDequeue(out var next)) Turns.Add(next.From, next.Question);
        Turns.Update();
        var start = Stopwatch.GetTimestamp();
        Connections.RemoveAll(connection =>
        {
            var silence = Now - connection.LastHeard;
            if (silence > TeamSilence && connection.Player is { Team: not null } missing) Teams.Leave(missing);
            if (connection.IsOpen && silence > Silence) connection.Close();
            // All may go at once, when a network fails.
            if (connection.IsOpen || Stopwatch.GetElapsedTime(start) > EntryTime) return false;
            Leave(connection);
            return true;
        });
        _queue.Update();
        Teams.Update();
        AgeGate.Update();
        ComputerFriends.Update();
        Seasons.Update();
        Chat.Update();
        NewContent.Update();
        Watching.Update();
        if (!Accounts.IsFailing) UpdateDay();
        if (Now >= _nextVisitStep)
        {
            _nextVisitStep = Now + VisitStep;
            _visits.Begin(Players);
        }
        _visits.Update();
        Accounts.Update();
        start = Stopwatch.GetTimestamp();
        for (var count = _entering.Count; count > 0 && Stopwatch.GetElapsedTime(start) < EntryTime; count--) _entering.Dequeue()();
    }

    /// <summary>For other threads: does something on this one, in the turn of the address that asks for it. The answer comes when what it has changed is stored.</summary>
    public Task<T> Ask<T>(IPAddress from, Func<T> question)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        _questions.Enqueue((Allowance.Household(from), Answer));
        return answer.Task;

        void Answer()
        {
            try
            {
                var result = question();
                // Nothing changes then, and nobody knows for how long.
                if (Accounts.IsFailing) answer.SetResult(result);
                else Accounts.WhenStored(() => answer.SetResult(result));
            }
            catch (Exception e)
            {
                answer.SetException(e);
            }
        }
    }

    /// <summary>To be called before anybody counts something for the account. A letter brings the prizes that were left of an adventure.</summary>
    public void BringDay(Account account)
    {
        if (Accounts.IsFailing) return;
        var prizes = account.BeginDay(Day, LocalTime);
        if (prizes.Count > 0) Letters.WriteSeasonPrize(account, prizes);
    }

    /// <summary>While nothing can be stored the day waits, as the seasons do.</summary>
    void UpdateDay()
    {
        if (Day != _day)
        {
            _day = Day;
            _newDay.Begin(Players);
        }
        _newDay.Update();
    }

    void BeginDay(Player player)
    {
        player.Account.RefreshStore(_day);
        player.Account.RenewFreeDraw(_day);
        player.Account.RenewGifts(_day);
        player.Account.RenewSentPoints(_day);
        BringDay(player.Account);
        player.SendWhenStored(Messages.Custom(ServerCustom.onlineStore, VarList.Of("needRefresh")));
    }

    void CountVisit(Player player)
    {
        if (player.Connection != null && !Accounts.IsFailing) player.Account.CountVisit(LocalTime, Now);
    }

    /// <summary>One failing battle must not stop the others.</summary>
    static void Try(Action update)
    {
        try
        {
            update();
        }
        catch (Exception e)
        {
            Logger.Exception(e);
        }
    }

    /// <summary>Lets a player in, or back in. Whoever comes first with a new name owns it from then on.</summary>
    public void Enter(Connection connection, string uid, string token, GameVersion game)
    {
        if (FindAccount(connection, uid, token, out var problem) is { } account) Enter(connection, account, token, game);
        else connection.Dismiss(Messages.Error(1, problem));
    }

    void Enter(Connection connection, Account account, string token, GameVersion game)
    {
        var former = FindPlayer(account.Uid)?.Connection;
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
        // What he asked for before his line broke is done first.
        if (former?.Finish() == false)
        {
            Wait();
            return;
        }
        // A battle that goes on needs him, whatever the disk does.
        if (!Accounts.IsStored(account) && !(Accounts.IsFailing && FindPlayer(account.Uid) is { Room.HasEnded: false }))
        {
            // Else a player could begin to play, and be unknown tomorrow.
            if (Accounts.IsFailing) Refuse(CannotSave);
            else Wait();
            return;
        }

        if (!_players.TryGetValue(account.Uid, out var player)) _players.Add(account.Uid, player = new(account, new(account, Messages)));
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
        account.IsGameMaster = Settings.GameMasters.Contains(account.Uid);
        account.BeginVisit(LocalTime, Now);
        // Others know since when he is away, even if the server ends without a word.
        if (!Accounts.IsFailing) account.SetAttr(Account.LogoutTime, LocalTime.ToOADate());
        Watching.Begin(player);
        player.Mirror.ShowTo(connection, Messages.EntryGame(account, account.IsFirstEntry, LocalTime));
        account.IsFirstEntry = false;
        player.Send(Messages.Custom(ServerCustom.CapitalLimit, Ledger.DescribeLimits()));
        Chat.BringKeptLines(player);
        Chat.TellGiftCodes(player);
        AgeGate.Greet(player);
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
            problem = AccountDamaged;
            return null;
        }
        if (account?.Accepts(token) == false) return null;
        if (account == null && Accounts.IsFailing)
        {
            problem = CannotSave;
            return null;
        }
        if (account == null && !News.TrySpend($"{connection.Address}"))
        {
            problem = "TooManyAttempts";
            return null;
        }
        account ??= Create(uid, token);
        if (account.IsNew) Welcome(account);
        GiveFreeThings(account);
        Letters.BringCirculars(account);
        account.RenewFreeDraw(Day);
        account.RenewGifts(Day);
        account.RenewSentPoints(Day);
        Seasons.Bring(account);
        BringDay(account);
        return account;
    }

    /// <summary>Also that of somebody who is not here; none for an unknown name, or when it is damaged.</summary>
    public Account? FindAccount(string uid)
    {
        var account = Accounts.Load(uid, out _);
        Seasons.Bring(account);
        return account;
    }

    /// <summary>None for those who are neither here nor in a battle.</summary>
    public Player? FindPlayer(string uid) => _players.GetValueOrDefault(uid);

    public PlayerState WhereIs(string uid) => FindPlayer(uid) switch
    {
        null => ComputerFriends.Is(uid) ? PlayerState.online : PlayerState.offline,
        { Room: not null } => PlayerState.inbattle,
        var player when (QueueState)(byte)player.Account.QueryAttr(PlayerAttr.queueState) != QueueState.none => PlayerState.inqueue,
        { Team: not null } => PlayerState.inteam,
        _ => PlayerState.online,
    };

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
        if (!Settings.ShowsGuides)
        {
            foreach (var guide in Guides.All) account.AddRow(PlayerRec.player_guide_rec, guide);
        }
        foreach (var hero in Heroes.First) account.AddHero(hero);
        // The publisher has asked its players itself, and their clients cannot.
        if (Settings.AsksForNames && account.Login?.Phone.StartsWith("brisko:") != true) account.SetAttr(PlayerAttr.antiIndulgence, (byte)AgeLimit.NotVerified);
        Letters.Welcome(account);
    }

    /// <summary>What everybody owns, also if it came since the last visit.</summary>
    static void GiveFreeThings(Account account)
    {
        foreach (var icon in Item.All.Values.OfType<IconItem>())
        {
            if (icon.IsFree && !account.HasFlag(PlayerRec.player_icon_rec, icon.IconId)) account.AddFlag(PlayerRec.player_icon_rec, icon.IconId);
        }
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
        _queue.Leave(player);
        Teams.Leave(player);
        Watching.End(player);
        Chat.KeepUnheard(player, connection.LastHeard);
        // With a change that cannot be stored he could not come back.
        if (!Accounts.IsFailing) player.Account.EndVisit(Now);
    }

    /// <summary>Whoever is still here leaves with the server.</summary>
    public void Close()
    {
        foreach (var player in _players.Values)
            if (player.Connection != null && !Accounts.IsFailing) player.Account.EndVisit(Now);
    }

    /// <summary>Whom somebody could play with, computer friends first.</summary>
    public List<string> Recommend(int page, int size)
    {
        string[] all =
        [
            .. ComputerFriends.Accounts.Concat(_players.Values.Select(static player => player.Account))
                .Where(static account => account.GetText(PlayerAttr.name) != "").Select(static account => account.Uid),
        ];
        // Players ask for others again and again: after the last ones come the first.
        return [.. all.Chunk(size).ElementAtOrDefault(page % Math.Max((all.Length + size - 1) / size, 1)) ?? []];
    }

    /// <summary>Players who are away are kept as long as their battle waits for them.</summary>
    public void Forget(Player player)
    {
        if (player is not { Connection: null, Room: null }) return;
        Teams.GoElsewhere(player);
        // With a change that cannot be stored he could not come back.
        if (!Accounts.IsFailing) player.Account.SetAttr(Account.LogoutTime, LocalTime.ToOADate());
        _players.Remove(player.Uid);
    }

    public void Open(BattleKind kind, Fighter[] fighters) => _rooms.Add(new(this, kind, fighters));
}
