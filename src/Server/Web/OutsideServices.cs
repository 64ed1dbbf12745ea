using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace Skarn.Server;

/// <summary>
/// The login services of other makers, as far as the game meets them. They have players of their own, in a database of their own, and each who logs
/// in there gets a session, which the game may look at once. For any thread.
/// </summary>
sealed class OutsideServices : IDisposable
{
    static readonly string[] Names = ["brisko", "velmo", "pluvo"];

    /// <summary>The key keeps a player logged in at the service, the session proves it to the game. Both are digests.</summary>
    sealed record Visit(string Key, string Session);

    readonly Lock _lock = new();
    readonly SqliteConnection _players;

    /// <summary>By service and player, of whom each has one.</summary>
    readonly Dictionary<string, Visit> _visits = [];

    public OutsideServices(string folder)
    {
        _players = new(new SqliteConnectionStringBuilder { DataSource = Path.Combine(folder, "services.db"), Pooling = false, DefaultTimeout = 1 }.ToString());
        _players.Open();
        Ask("CREATE TABLE IF NOT EXISTS players (service TEXT, name TEXT COLLATE NOCASE, uid TEXT, password TEXT, PRIMARY KEY (service, name)) WITHOUT ROWID");
    }

    public static bool Has(string service) => Names.Contains(service);

    /// <summary>The first line of the answer, if there is any.</summary>
    object[]? Ask(string sql, params ReadOnlySpan<string> values)
    {
        lock (_lock)
        {
            using var command = _players.CreateCommand();
            command.CommandText = sql;
            for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
            using var rows = command.ExecuteReader();
            if (!rows.Read()) return null;
            var row = new object[rows.FieldCount];
            rows.GetValues(row);
            return row;
        }
    }

    public (string Uid, string Password)? Find(string service, string name) =>
        Ask("SELECT uid, password FROM players WHERE service = $1 AND name = $2", service, name) is [string uid, string password] ? (uid, password) : null;

    /// <summary>None when somebody else was faster.</summary>
    public string? Add(string service, string name, string password)
    {
        // Some services have numbers only. By chance, so that none comes back should the database be lost.
        var uid = $"{BitConverter.ToInt64(RandomNumberGenerator.GetBytes(8)) & long.MaxValue}";
        return Ask("INSERT INTO players VALUES ($1, $2, $3, $4) ON CONFLICT DO NOTHING RETURNING uid", service, name, uid, password) == null ? null : uid;
    }

    public (string Key, string Session) Open(string service, string uid)
    {
        var (key, session) = (RandomNumberGenerator.GetHexString(64, lowercase: true), RandomNumberGenerator.GetHexString(64, lowercase: true));
        lock (_lock) _visits[$"{service}:{uid}"] = new(Login.Digest(key), Login.Digest(session));
        return (key, session);
    }

    /// <summary>Whether the player is still logged in there.</summary>
    public bool Knows(string service, string uid, string key)
    {
        lock (_lock) return _visits.TryGetValue($"{service}:{uid}", out var visit) && Login.AreEqual(visit.Key, Login.Digest(key));
    }

    public void Close(string service, string uid)
    {
        lock (_lock) _visits.Remove($"{service}:{uid}");
    }

    /// <summary>Whether the session is the player's. After that it is worth nothing.</summary>
    public bool Spend(string service, string uid, string session)
    {
        lock (_lock)
        {
            if (!_visits.TryGetValue($"{service}:{uid}", out var visit) || !Login.AreEqual(visit.Session, Login.Digest(session))) return false;
            _visits[$"{service}:{uid}"] = visit with { Session = "" };
            return true;
        }
    }

    public void Dispose() => _players.Dispose();
}
