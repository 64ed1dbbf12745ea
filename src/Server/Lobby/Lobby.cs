using System.Collections.Concurrent;
using System.Net;

namespace Skarn.Server;

/// <summary>Everybody who is here, and all battles. One thread only.</summary>
sealed class Lobby
{
    const int DayBegins = 6;        // o'clock

    // Texts of the client's.
    public const string CannotSave = "serverCannotSave", AccountDamaged = "accountDamaged";

    readonly TimeProvider _clock;
    readonly long _start;
    int _day;
    readonly Round<Player> _newDay;
    readonly Round<Room> _ends = new(static room => Try(room.Decide));
    readonly Queue _queue;
    readonly Dictionary<string, Player> _players = [];
    readonly List<Room> _rooms = [];

    // From other threads.
    readonly ConcurrentQueue<(IPAddress From, Action Question)> _questions = [];

    public Lobby(ServerSettings settings, AccountStore accounts, FileStore files, TimeProvider clock)
    {
        _clock = clock;
        _start = clock.GetTimestamp();
        _newDay = new(BeginDay);
        _queue = new(this);
        Teams = new(this, _queue, clock);
        Entrance = new(this, _queue);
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

    public Entrance Entrance { get; }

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
        Entrance.LetOut();
        _queue.Update();
        Teams.Update();
        AgeGate.Update();
        ComputerFriends.Update();
        Seasons.Update();
        Chat.Update();
        NewContent.Update();
        Watching.Update();
        if (!Accounts.IsFailing) UpdateDay();
        Entrance.CountVisits();
        Accounts.Update();
        Entrance.LetIn();
    }

    /// <summary>
    /// For other threads: does something on this one, in the turn of the address that asks for it. The answer comes when what it has changed is stored,
    /// or cannot be, as nobody knows for how long. All that may be lost then is who is logged in, and he can log in again.
    /// </summary>
    public Task<T> Ask<T>(IPAddress from, Func<T> question) => Change<T>(from, () =>
    {
        var result = question();
        return _ => result;
    });

    /// <summary>The same for what the answer promises for good. The change returns what makes the answer: that hears whether all is stored, and can take back what is not.</summary>
    public Task<T> Change<T>(IPAddress from, Func<Func<bool, T>> change)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        _questions.Enqueue((Allowance.Household(from), Answer));
        return answer.Task;

        void Answer()
        {
            try
            {
                var conclude = change();
                Accounts.WhenSettled(isStored => answer.SetResult(conclude(isStored)));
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
        var prizes = account.BeginDay(Day, LocalTime);
        if (prizes.Count > 0) Letters.WriteSeasonPrize(account, prizes);
    }

    /// <summary>For who comes in while nothing can be stored.</summary>
    public void BringDayLater(Player player) => _newDay.Add(player);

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
        Entrance.BringNews(player.Account);
        player.SendWhenStored(Messages.Custom(ServerCustom.onlineStore, VarList.Of("needRefresh")));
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

    /// <summary>Also that of somebody who is not here; none for an unknown name, or when it is damaged.</summary>
    public Account? FindAccount(string uid)
    {
        var account = Accounts.Load(uid, out _);
        Seasons.Bring(account);
        return account;
    }

    /// <summary>None for those who are neither here nor in a battle.</summary>
    public Player? FindPlayer(string uid) => _players.GetValueOrDefault(uid);

    public void Add(Player player) => _players.Add(player.Uid, player);

    public void Remove(Player player) => _players.Remove(player.Uid);

    public PlayerState WhereIs(string uid) => FindPlayer(uid) switch
    {
        null => ComputerFriends.Is(uid) ? PlayerState.online : PlayerState.offline,
        { Room: not null } => PlayerState.inbattle,
        var player when (QueueState)(byte)player.Account.QueryAttr(PlayerAttr.queueState) != QueueState.none => PlayerState.inqueue,
        { Team: not null } => PlayerState.inteam,
        _ => PlayerState.online,
    };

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

    public void Open(BattleKind kind, Fighter[] fighters) => _rooms.Add(new(this, kind, fighters));
}
