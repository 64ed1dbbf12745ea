using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace Skarn.Server;

/// <summary>Who has an account at the maker's service. They are kept apart from the game's own accounts. For any thread.</summary>
sealed class TezarPlayers(string folder)
{
    public sealed record Player(string Id, string Password);

    static readonly string[] Names = ["account", "phone"];

    readonly string _path = Path.Combine(folder, "tezar.db");

    /// <summary>By account or phone number: no account looks like one.</summary>
    public Player? Find(string name)
    {
        using var players = Open();
        using var query = Ask(players, "SELECT id, password FROM players WHERE account = $1 OR phone = $1", name);
        using var row = query.ExecuteReader();
        return row.Read() ? new(row.GetString(0), row.GetString(1)) : null;
    }

    /// <summary>None when the account or the phone has somebody already.</summary>
    public string? Add(string? account, string? phone, string password)
    {
        var id = RandomNumberGenerator.GetHexString(16, lowercase: true);
        return Change("INSERT OR IGNORE INTO players VALUES ($1, $2, $3, $4)", id, account, phone, password) ? id : null;
    }

    public void SetPassword(string id, string password) => Change("UPDATE players SET password = $2 WHERE id = $1", id, password);

    /// <summary>False when somebody else has that name, or the player has one of its kind.</summary>
    public bool AddName(string id, string kind, string name) =>
        Names.Contains(kind) && Change($"UPDATE OR IGNORE players SET {kind} = $2 WHERE id = $1 AND {kind} IS NULL", id, name);

    bool Change(string sql, params ReadOnlySpan<string?> values)
    {
        using var players = Open();
        using var change = Ask(players, sql, values);
        return change.ExecuteNonQuery() > 0;
    }

    /// <summary>Logins are rare, so nothing is kept open for them.</summary>
    SqliteConnection Open()
    {
        var players = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = _path, Pooling = false, DefaultTimeout = 1 }.ToString());
        players.Open();
        using var create = Ask(players, "CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, account TEXT UNIQUE COLLATE NOCASE, phone TEXT UNIQUE, password TEXT NOT NULL)");
        create.ExecuteNonQuery();
        return players;
    }

    static SqliteCommand Ask(SqliteConnection players, string sql, params ReadOnlySpan<string?> values)
    {
        var command = players.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i] ?? (object)DBNull.Value);
        return command;
    }
}
