using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skarn.Server;

/// <summary>Keeps accounts as files, one each. Whatever changes is saved with the next <see cref="Save"/>.</summary>
public sealed class AccountStore(FileStore files)
{
    static readonly JsonSerializerOptions Readable = new() { WriteIndented = true };

    readonly HashSet<Account> _changed = [];

    /// <summary>None when nobody has that name. A damaged file throws.</summary>
    public Account? Load(string uid)
    {
        if (files.Read(FileName(uid)) is not { } content) return null;
        var stored = JsonSerializer.Deserialize<Stored>(content)!;
        var account = new Account(uid, Convert.FromHexString(stored.TokenDigest));
        foreach (var attribute in account.Type.Attributes)
        {
            if (attribute.Stored && stored.Attributes[attribute.Name] is { } value) account.SetAttr(attribute.Name, ToValue(value, attribute.Default.nType));
        }
        foreach (var record in account.Type.Records)
        {
            if (!record.Stored || stored.Records[record.Name] is not JsonArray rows) continue;
            foreach (var row in rows) account.AddRow(record.Name, [.. row!.AsArray().Zip(record.Columns, (cell, type) => ToValue(cell!, type))]);
        }
        Watch(account);
        return account;
    }

    public void Add(Account account)
    {
        Watch(account);
        _changed.Add(account);
    }

    void Watch(Account account)
    {
        account.AttributeChanged += change =>
        {
            if (account.Type.Attributes.First(attribute => attribute.Name == change.attrName).Stored) _changed.Add(account);
        };
        account.RecordChanged += _ => _changed.Add(account);
    }

    public void Save()
    {
        foreach (var account in _changed)
        {
            var content = JsonSerializer.SerializeToUtf8Bytes(Store(account), Readable);
            files.Write(FileName(account.Uid), () => content);
        }
        _changed.Clear();
    }

    /// <summary>No file system could be trusted with the names that players think of.</summary>
    static string FileName(string uid) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(uid)).AsSpan(0, 16)) + ".json";

    sealed record Stored(string Uid, string TokenDigest, JsonObject Attributes, JsonObject Records);

    static Stored Store(Account account) => new(
        account.Uid,
        Convert.ToHexString(account.TokenDigest),
        new(from attribute in account.Type.Attributes
            where attribute.Stored
            select KeyValuePair.Create(attribute.Name, (JsonNode?)ToJson(account.QueryAttr(attribute.Name)))),
        new(from record in account.Type.Records
            where record.Stored
            select KeyValuePair.Create(record.Name, (JsonNode?)Rows(account.GetRecord(record.Name)!))));

    static JsonArray Rows(ObjectRecord record) =>
        [.. Enumerable.Range(0, record.rows).Select(row => new JsonArray([.. record.columnTypes.Select((_, column) => ToJson(record.GetGridValue(row, column)))]))];

    static JsonNode ToJson(VarData value) => value.nType switch
    {
        VarType.Boolean => (bool)value,
        VarType.Double => (double)value,
        VarType.String => (string)value,
        _ => (long)value,
    };

    static VarData ToValue(JsonNode value, VarType type) => type switch
    {
        VarType.Boolean => value.GetValue<bool>(),
        VarType.Int8 => value.GetValue<byte>(),
        VarType.Int32 => value.GetValue<int>(),
        VarType.Int64 => value.GetValue<long>(),
        VarType.Double => value.GetValue<double>(),
        VarType.String => value.GetValue<string>(),
        _ => throw new InvalidDataException($"illegal type of a stored value, {type}"),
    };
}
