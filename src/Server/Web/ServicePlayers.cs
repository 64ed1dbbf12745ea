using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace Skarn.Server;

/// <summary>
/// Who has an account at the login services that this server plays for others: at each its own players, apart from the game's own accounts. Logins
/// are rare, so nothing is kept open for them, and whoever plays without those services never meets their database. For any thread.
/// </summary>
sealed class ServicePlayers(string folder)
{
    readonly string _path = Path.Combine(folder, "services.db");

    /// <summary>The first line of the answer, if there is any.</summary>
    object[]? Ask(string sql, params ReadOnlySpan<string> values)
    {
        OwnFile.Protect(_path);
        using var players = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = _path, Pooling = false, DefaultTimeout = 1 }.ToString());
        players.Open();
        using var command = players.CreateCommand();
        command.CommandText = "CREATE TABLE IF NOT EXISTS players (service TEXT, name TEXT COLLATE NOCASE, uid TEXT, password TEXT, PRIMARY KEY (service, name)) WITHOUT ROWID";
        command.ExecuteNonQuery();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
        using var rows = command.ExecuteReader();
        if (!rows.Read()) return null;
        var row = new object[rows.FieldCount];
        rows.GetValues(row);
        return row;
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

    /// <summary>A second name. False when somebody else has it, or the player has two.</summary>
    public bool AddName(string service, string uid, string name) => Ask(
        "INSERT OR IGNORE INTO players SELECT service, $3, uid, password FROM players WHERE service = $1 AND uid = $2 GROUP BY uid HAVING COUNT(*) = 1 RETURNING uid",
        service, uid, name) != null;

    public void SetPassword(string service, string uid, string password) => Ask("UPDATE players SET password = $3 WHERE service = $1 AND uid = $2", service, uid, password);
}
