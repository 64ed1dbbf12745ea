using System.Buffers;
using System.Collections.Concurrent;
using System.Collections.Immutable;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Skarn.Server;

/// <summary>An account as it is to be stored: what others look for, and all the rest, which becomes text.</summary>
readonly record struct StoredAccount(string Uid, byte[] TokenDigest, string Name, int RankSeason, int RankLevel, int RankScore, AccountState.Copy State, Login? Login);

/// <summary>
/// Where accounts are kept. They are written on a thread of its own, many at once: after a crash at any moment all of them are there, or none
/// of the changes. While the disk is full it goes on trying.
/// </summary>
sealed class Database : IDisposable
{
    const int Version = 3;

    /// <summary>What each version has brought.</summary>
    static readonly string[] Changes =
    [
        """
        CREATE TABLE accounts
        (
            uid         TEXT PRIMARY KEY,
            token       BLOB NOT NULL,
            name        TEXT NOT NULL COLLATE NOCASE,
            rank_level  INTEGER NOT NULL,
            rank_score  INTEGER NOT NULL,
            state       TEXT NOT NULL
        ) WITHOUT ROWID;
        CREATE INDEX names ON accounts (name);
        CREATE INDEX ranks ON accounts (rank_level, rank_score)
        """,
        """
        CREATE TABLE logins
        (
            uid         TEXT PRIMARY KEY,
            device      TEXT NOT NULL,
            phone       TEXT NOT NULL,
            password    TEXT NOT NULL,
            sessions    TEXT NOT NULL
        ) WITHOUT ROWID;
        CREATE INDEX devices ON logins (device);
        CREATE INDEX phones ON logins (phone)
        """,
        """
        ALTER TABLE accounts ADD COLUMN rank_season INTEGER NOT NULL DEFAULT -1;
        DROP INDEX ranks;
        CREATE INDEX ranks ON accounts (rank_season, rank_score)
        """,
    ];

    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    readonly string _path;
    readonly FileStream _lock;
    readonly SqliteConnection _reading, _writing;
    readonly Dictionary<string, SqliteCommand> _questions = [];
    readonly BlockingCollection<List<StoredAccount>> _batches = [];
    readonly ManualResetEventSlim _ends = new();
    readonly Thread _thread;

    // Of the thread that writes. PERF: what it leaves behind stops all others while it is collected.
    readonly ArrayBufferWriter<byte> _text = new();
    readonly Utf8JsonWriter _json = new(Stream.Null);

    long _stored;
    volatile bool _isFailing;
    string _problem = "";

    const int Corrupt = 11, NoDatabase = 26;     // of SQLite

    /// <summary>
    /// Throws <see cref="IOException"/> when another server uses the folder or the disk fails, and <see cref="InvalidDataException"/> when the
    /// database is damaged or not for this server.
    /// </summary>
    public Database(string folder)
    {
        OwnFolder.Create(folder);
        // Two servers would each know half of what players do.
        _lock = new(Path.Combine(folder, "server.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        _path = Path.Combine(folder, "accounts.db");
        try
        {
            OwnFile.Protect(_path);
            _writing = Open(_path);
            Create(_writing);
            Check(_writing);
            _reading = Open(_path);
        }
        catch (Exception e)
        {
            _writing?.Dispose();
            _lock.Dispose();
            throw e switch
            {
                _ when IsDamage(e) => new InvalidDataException($"{_path} is damaged. Put back a copy of the whole folder, or remove {_path}* to begin without accounts. ({e.Message})", e),
                SqliteException => new IOException($"{_path}: {e.Message}", e),
                _ => e,
            };
        }
        _thread = new(WriteAll) { IsBackground = true, Name = "Accounts" };
        _thread.Start();
    }

    /// <summary>How many batches are on the disk.</summary>
    public long Stored => Volatile.Read(ref _stored);

    /// <summary>Nothing can be stored at the moment.</summary>
    public bool IsFailing => _isFailing;

    static SqliteConnection Open(string path, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Mode = mode, Pooling = false, DefaultTimeout = 1 }.ToString());
        connection.Open();
        // Readers never wait for the writer, and what is stored outlives a power cut.
        Execute(connection, "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
        return connection;
    }

    static void Create(SqliteConnection connection)
    {
        using var query = connection.CreateCommand();
        query.CommandText = "PRAGMA user_version";
        var version = (long)query.ExecuteScalar()!;
        if (version is < 0 or > Version) throw new InvalidDataException($"{connection.DataSource} belongs to another version of the server");
        for (; version < Version; version++) Execute(connection, $"BEGIN; {Changes[version]}; PRAGMA user_version = {version + 1}; COMMIT");
    }

    /// <summary>Else the first write that meets the damage would tell of it, and nothing could be stored from then on. It takes a second for 100,000 accounts.</summary>
    static void Check(SqliteConnection connection)
    {
        using var query = connection.CreateCommand();
        query.CommandText = "PRAGMA quick_check(1)";
        if (query.ExecuteScalar() is not "ok" and var damage) throw new SqliteException($"{damage}".ReplaceLineEndings(" ").Trim(), Corrupt);
    }

    static void Execute(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>The account as it was stored last.</summary>
    public (byte[] TokenDigest, byte[] State, Login? Login)? Read(string uid)
    {
        using var row = Ask("SELECT token, state, device, phone, password, sessions FROM accounts LEFT JOIN logins USING (uid) WHERE uid = $uid", ("$uid", uid));
        if (!row.Read()) return null;
        var login = row.IsDBNull(2) ? null : new Login(row.GetString(2), row.GetString(3), row.GetString(4), JsonSerializer.Deserialize<ImmutableList<Login.Session>>(row.GetString(5))!);
        return (row.GetFieldValue<byte[]>(0), row.GetFieldValue<byte[]>(1), login);
    }

    /// <summary>Whose login was stored with a phone number.</summary>
    public List<string> FindByPhone(string phone) => Find("phone", phone);

    /// <summary>Who was logged in last on a device, when it was stored.</summary>
    public List<(string Uid, string Phone, bool HasPassword)> FindByDevice(string device, int most)
    {
        using var row = Ask(
            "SELECT uid, phone, password <> '' FROM logins WHERE device = $device AND phone NOT LIKE '%:%' ORDER BY phone <> '' LIMIT $most",
            ("$device", device), ("$most", most));
        List<(string, string, bool)> logins = [];
        while (row.Read()) logins.Add((row.GetString(0), row.GetString(1), row.GetBoolean(2)));
        return logins;
    }

    /// <summary>The guests among them.</summary>
    public List<string> FindGuests(string device) => Find("SELECT uid FROM logins WHERE device = $value AND phone = ''", ("$value", device));

    /// <summary>Whether somebody logs in over the web as this account. The others belong to the command line.</summary>
    public bool HasLogin(string uid) => Find("uid", uid).Count > 0;

    List<string> Find(string column, string value) => Find($"SELECT uid FROM logins WHERE {column} = $value", ("$value", value));

    public List<string> FindByName(string text, bool isBeginning, int skip, int count) => Find(
        "SELECT uid FROM accounts WHERE name BETWEEN $first AND $last ORDER BY name LIMIT $count OFFSET $skip",
        // No name goes on with the last of all letters.
        ("$first", text), ("$last", isBeginning ? text + "\U0010FFFF" : text), ("$count", count), ("$skip", skip));

    /// <summary>
    /// Whoever has won something in a season, the best first. Damaged accounts are left out: they would fail the whole list. For any thread, as it
    /// takes long.
    /// </summary>
    public List<Seasons.Listed> FindBest(int season, int count)
    {
        using var reading = Open(_path, SqliteOpenMode.ReadOnly);
        using var query = reading.CreateCommand();
        query.CommandText = """
            SELECT uid, name, json_extract(state, '$.Attributes.iconIndex'), rank_score
            FROM accounts WHERE rank_season = $season AND rank_score > 0 AND name <> '' AND json_valid(state) ORDER BY rank_score DESC LIMIT $count
            """;
        query.Parameters.AddWithValue("$season", season);
        query.Parameters.AddWithValue("$count", count);
        using var row = query.ExecuteReader();
        List<Seasons.Listed> best = [];
        while (row.Read()) best.Add(new(row.GetString(0), row.GetString(1), row.GetInt32(2), row.GetInt32(3)));
        return best;
    }

    List<string> Find(string sql, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        using var row = Ask(sql, parameters);
        List<string> uids = [];
        while (row.Read()) uids.Add(row.GetString(0));
        return uids;
    }

    /// <summary>PERF: each question is translated once, which takes longer than most answers.</summary>
    SqliteDataReader Ask(string sql, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        if (!_questions.TryGetValue(sql, out var query))
        {
            _questions.Add(sql, query = _reading.CreateCommand());
            query.CommandText = sql;
        }
        query.Parameters.Clear();
        foreach (var (name, value) in parameters) query.Parameters.AddWithValue(name, value);
        return query.ExecuteReader();
    }

    /// <summary>Stores all of them together, after those of earlier calls.</summary>
    public void Write(List<StoredAccount> accounts) => _batches.Add(accounts);

    void WriteAll()
    {
        foreach (var batch in _batches.GetConsumingEnumerable())
        {
            var isLast = false;
            while (!TryWrite(batch) && !isLast) isLast = _ends.Wait(Pause);
            if (_isFailing)
            {
                // Nor is anything stored that came later: it may be the other half of a gift.
                Logger.Error("accounts lost what changed last");
                return;
            }
            Volatile.Write(ref _stored, _stored + 1);
        }
    }

    bool TryWrite(List<StoredAccount> accounts)
    {
        try
        {
            using var transaction = _writing.BeginTransaction();
            using var state = Prepare("INSERT OR REPLACE INTO accounts VALUES ($0, $1, $2, $3, $4, CAST($5 AS TEXT), $6)", 7);
            using var login = Prepare("INSERT OR REPLACE INTO logins VALUES ($0, $1, $2, $3, $4)", 5);
            foreach (var account in accounts)
            {
                Execute(state, account.Uid, account.TokenDigest, account.Name, account.RankLevel, account.RankScore, Write(account.State), account.RankSeason);
                if (account.Login is { } known) Execute(login, account.Uid, known.Device, known.Phone, known.Password, JsonSerializer.Serialize(known.Sessions));
            }
            transaction.Commit();
            if (_isFailing) Logger.Warning("accounts are saved again");
            _isFailing = false;
            _problem = "";
            return true;
        }
        catch (Exception e)
        {
            var problem = $"accounts cannot be saved, {Explain(e)}";
            if (problem != _problem) Logger.Error(problem);
            _problem = problem;
            _isFailing = true;
            return false;
        }
    }

    /// <summary>What went wrong, and what to do where waiting does not help.</summary>
    public static string Explain(Exception e) => IsDamage(e) ? $"as the database is damaged: stop the server and put back a copy of its folder ({e.Message})" : e.Message;

    static bool IsDamage(Exception e) => e is SqliteException { SqliteErrorCode: Corrupt or NoDatabase };

    SqliteCommand Prepare(string sql, int values)
    {
        var command = _writing.CreateCommand();
        command.CommandText = sql;
        for (var value = 0; value < values; value++) command.Parameters.Add(new($"${value}", null));
        return command;
    }

    static void Execute(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        for (var value = 0; value < values.Length; value++) command.Parameters[value].Value = values[value];
        command.ExecuteNonQuery();
    }

    byte[] Write(AccountState.Copy state)
    {
        _text.ResetWrittenCount();
        _json.Reset(_text);
        state.WriteTo(_json);
        _json.Flush();
        return _text.WrittenSpan.ToArray();
    }

    /// <summary>Writes what still waits. What cannot be written now is lost.</summary>
    public void Dispose()
    {
        _batches.CompleteAdding();
        _ends.Set();
        _thread.Join();
        _reading.Dispose();
        _writing.Dispose();
        _lock.Dispose();
        _batches.Dispose();
        _ends.Dispose();
    }
}
