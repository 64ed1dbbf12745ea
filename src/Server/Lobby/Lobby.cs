using System.Diagnostics.CodeAnalysis;

namespace Skarn.Server;

/// <summary>Everybody who is here, and all battles. One thread only.</summary>
sealed class Lobby
{
    const int Silence = 60_000;
    const int LongestUid = 64;

    readonly TimeProvider _clock;
    readonly long _start;
    readonly AccountStore _accounts;
    readonly Queue _queue;
    readonly Dictionary<string, Player> _players = [];
    readonly List<Room> _rooms = [];

    public Lobby(ServerSettings settings, FileStore files, TimeProvider clock)
    {
        _clock = clock;
        _start = clock.GetTimestamp();
        _accounts = new(files);
        _queue = new(this);
        Settings = settings;
        Files = files;
        Codec = new(settings.Keys?.MessageKey);
        Messages = new(Codec, new(Account.Player, Room.Class));
        Requests = new(this, _queue);
    }

    public ServerSettings Settings { get; }

    public FileStore Files { get; }

    public Codec Codec { get; }

    public MessageWriter Messages { get; }

    public Requests Requests { get; }

    public List<Connection> Connections { get; } = [];

    /// <summary>Milliseconds since the start.</summary>
    public long Now { get; private set; }

    public DateTime LocalTime => _clock.GetLocalNow().DateTime;

    public void Update()
    {
        Now = (long)_clock.GetElapsedTime(_start).TotalMilliseconds;
        Connections.RemoveAll(connection =>
        {
            if (connection.IsOpen && Now - connection.LastHeard > Silence) connection.Close();
            if (!connection.IsOpen) Leave(connection);
            return !connection.IsOpen;
        });
        _queue.Update();
        foreach (var room in _rooms) Update(room);
        _rooms.RemoveAll(room => room.IsOver);
        _accounts.Save();
    }

    /// <summary>One failing battle must not stop the others.</summary>
    static void Update(Room room)
    {
        try
        {
            room.Update();
        }
        catch (Exception e)
        {
            Logger.Exception(e);
        }
    }

    /// <summary>Lets a player in, or back in. Whoever comes first with a new name owns it from then on.</summary>
    public void Enter(Connection connection, string uid, string token, int resVersion)
    {
        if (!TryLogin(uid, token, out var account, out var isNew))
        {
            connection.Dismiss(Messages.Error(1, "EntryGameFailed"));
            return;
        }

        if (!_players.TryGetValue(uid, out var player)) _players.Add(uid, player = new(account, new(account, Messages)));
        if (player.Connection is { } former)
        {
            // Perhaps another machine, but more often the same one, whose connection broke without a word.
            former.Dismiss(Messages.Error(1, "LoggedInElsewhere"));
            Part(player, former);
        }
        player.Connection = connection;
        player.ResVersion = resVersion;
        connection.Player = player;
        player.Mirror.ShowTo(connection, Messages.EntryGame(account, isNew, LocalTime));
        // With other content the client would stay out of the battle, but could not queue for the next.
        if (player.Room?.ResVersion == resVersion) player.Room.Return(player);
        else player.Room?.Leave(player);
    }

    bool TryLogin(string uid, string token, [NotNullWhen(true)] out Account? account, out bool isNew)
    {
        (account, isNew) = (null, false);
        if (token == "" || uid.Length is 0 or > LongestUid || uid.Any(char.IsControl) || uid.StartsWith(Room.BotUid)) return false;
        try
        {
            account = FindAccount(uid);
        }
        catch (Exception e)
        {
            // A damaged file. Someone may still mend it: it must not be taken for no file.
            Logger.Exception(e);
            return false;
        }
        isNew = account == null;
        account ??= Create(uid, token);
        if (!account.Accepts(token)) return false;
        GiveHeroes(account);
        return true;
    }

    /// <summary>Also that of somebody who is not here; none for an unknown name.</summary>
    public Account? FindAccount(string uid) => _players.GetValueOrDefault(uid)?.Account ?? _accounts.Load(uid);

    Account Create(string uid, string token)
    {
        var account = new Account(uid, Account.Digest(token));
        account.SetAttr(Account.Name, $"Player{Random.Shared.Next(1000, 10_000)}");
        // Without it the game would begin with the guide's scene.
        account.AddRow(Account.Guides, "train1");
        _accounts.Add(account);
        return account;
    }

    /// <summary>There is no store yet: everybody owns every hero and skin, also those that came since the last visit.</summary>
    static void GiveHeroes(Account account)
    {
        foreach (var hero in Heroes.All)
        {
            if (account.FindRecordRow(Account.Heroes, (int)PlayerHeroRecColumn.heroId, hero.Index) < 0) account.AddHero(hero.Index);
            foreach (var skin in hero.Skins) account.AddSkin(hero.Index, skin);
        }
    }

    void Leave(Connection connection)
    {
        if (connection.Player is not { } player) return;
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
    }

    /// <summary>Players who are away are kept as long as their battle waits for them.</summary>
    public void Forget(Player player)
    {
        if (player is { Connection: null, Room: null }) _players.Remove(player.Uid);
    }

    public void Open(BattleKind kind, List<Player> players)
    {
        _rooms.Add(new(this, kind, players));
    }
}
