using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;

namespace Skarn.Server;

/// <summary>An account as it is stored: what others look for, and all the rest as text.</summary>
readonly record struct StoredAccount(string Uid, byte[] TokenDigest, string Name, int RankLevel, int RankScore, string State);

/// <summary>
/// Where accounts are kept. They are written on a thread of its own, many at once: after a crash at any moment all of them are there, or none
/// of the changes. While the disk is full it goes on trying.
/// </summary>
sealed class Database : IDisposable
{
    const int Version = 1;

    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    readonly FileStream _lock;
    readonly SqliteConnection _reading, _writing;
    readonly BlockingCollection<List<StoredAccount>> _batches = [];
    readonly ManualResetEventSlim _ends = new();
    readonly Thread _thread;
    long _stored;
    volatile bool _isFailing;

    /// <summary>Throws <see cref="IOException"/> when another server uses the folder, or the database cannot be read.</summary>
    public Database(string folder)
    {
        Directory.CreateDirectory(folder);
        // Two servers would each know half of what players do.
        _lock = new(Path.Combine(folder, "server.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        var path = Path.Combine(folder, "accounts.db");
        try
        {
            _writing = Open(path);
            Create(_writing);
            _reading = Open(path);
        }
        catch (SqliteException e)
        {
            _writing?.Dispose();
            _lock.Dispose();
            throw new IOException($"{path}: {e.Message}", e);
        }
        _thread = new(WriteAll) { IsBackground = true, Name = "Accounts" };
        _thread.Start();
    }

    /// <summary>How many batches are on the disk.</summary>
    public long Stored => Volatile.Read(ref _stored);

    /// <summary>Nothing can be stored at the moment.</summary>
    public bool IsFailing => _isFailing;

    static SqliteConnection Open(string path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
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
        if (version == Version) return;
        if (version != 0) throw new IOException($"{connection.DataSource} belongs to another version of the server");
        Execute(connection, $"""
            BEGIN;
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
            CREATE INDEX ranks ON accounts (rank_level, rank_score);
            PRAGMA user_version = {Version};
            COMMIT
            """);
    }

    static void Execute(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>The account as it was stored last.</summary>
    public StoredAccount? Read(string uid)
    {
        using var query = _reading.CreateCommand();
        query.CommandText = "SELECT token, name, rank_level, rank_score, state FROM accounts WHERE uid = $uid";
        query.Parameters.AddWithValue("$uid", uid);
        using var row = query.ExecuteReader();
        return row.Read() ? new(uid, row.GetFieldValue<byte[]>(0), row.GetString(1), row.GetInt32(2), row.GetInt32(3), row.GetString(4)) : null;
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
            foreach (var account in accounts) Write(account);
            transaction.Commit();
            if (_isFailing) Logger.Warning("accounts are saved again");
            _isFailing = false;
            return true;
        }
        catch (SqliteException e)
        {
            if (!_isFailing) Logger.Error($"accounts cannot be saved, {e.Message}");
            _isFailing = true;
            return false;
        }
    }

    void Write(StoredAccount account)
    {
        using var command = _writing.CreateCommand();
        command.CommandText = "INSERT OR REPLACE INTO accounts VALUES ($uid, $token, $name, $rankLevel, $rankScore, $state)";
        command.Parameters.AddWithValue("$uid", account.Uid);
        command.Parameters.AddWithValue("$token", account.TokenDigest);
        command.Parameters.AddWithValue("$name", account.Name);
        command.Parameters.AddWithValue("$rankLevel", account.RankLevel);
        command.Parameters.AddWithValue("$rankScore", account.RankScore);
        command.Parameters.AddWithValue("$state", account.State);
        command.ExecuteNonQuery();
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
