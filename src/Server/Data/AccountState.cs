using System.Buffers;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skarn.Server;

/// <summary>What of an account outlives the server. Battles wait only for its copies: to write one as text is the work of another thread.</summary>
sealed class AccountState
{
    readonly Account _account;
    readonly string[] _attributes, _records;

    /// <summary>As they were copied last: most changes leave most records as they are.</summary>
    readonly Dictionary<string, Rows> _copied = [];

    public AccountState(Account account)
    {
        _account = account;
        _attributes = account.Type.StoredAttributes;
        _records = account.Type.StoredRecords;
        account.RecordChanged += change => _copied.Remove(change.recName);
    }

    public Copy Take() => new(_attributes, Array.ConvertAll(_attributes, _account.QueryAttr), _records, Array.ConvertAll(_records, RowsOf));

    Rows RowsOf(string record)
    {
        if (!_copied.TryGetValue(record, out var rows)) _copied.Add(record, rows = new(_account.GetRecord(record)!));
        return rows;
    }

    sealed record Text(JsonObject Attributes, JsonObject Records);

    public static void Read(string text, Account account)
    {
        var state = JsonSerializer.Deserialize<Text>(text)!;
        foreach (var attribute in account.Type.Attributes)
        {
            if (attribute.Stored && state.Attributes[attribute.Name] is { } value) account.SetAttr(attribute.Name, ToValue(value, attribute.Default.nType));
        }
        foreach (var record in account.Type.Records)
        {
            if (!record.Stored || state.Records[record.Name] is not JsonArray rows) continue;
            foreach (var row in rows) account.AddRow(record.Name, [.. row!.AsArray().Zip(record.Columns, (cell, type) => ToValue(cell!, type))]);
        }
    }

    /// <summary>The state at one moment.</summary>
    public sealed class Copy(string[] attributes, VarData[] values, string[] records, Rows[] rows)
    {
        public void WriteTo(Utf8JsonWriter writer)
        {
            writer.WriteStartObject();
            writer.WriteStartObject("Attributes");
            for (var attribute = 0; attribute < values.Length; attribute++)
            {
                writer.WritePropertyName(attributes[attribute]);
                WriteValue(writer, values[attribute]);
            }
            writer.WriteEndObject();
            writer.WriteStartObject("Records");
            for (var record = 0; record < rows.Length; record++)
            {
                writer.WritePropertyName(records[record]);
                rows[record].WriteTo(writer);
            }
            writer.WriteEndObject();
            writer.WriteEndObject();
        }
    }

    /// <summary>All rows of a record. Once they have been written only their text is kept, for the next time.</summary>
    public sealed class Rows(ObjectRecord record)
    {
        VarData[][]? _cells = [.. Enumerable.Range(0, record.rows).Select(row => Cells(record.GetRowValues(row)!))];
        byte[] _text = [];

        static VarData[] Cells(VarList row) => [.. Enumerable.Range(0, row.Count).Select(row.GetVarData)];

        public void WriteTo(Utf8JsonWriter writer)
        {
            if (_cells != null)
            {
                _text = Write(_cells);
                _cells = null;
            }
            writer.WriteRawValue(_text, skipInputValidation: true);
        }

        static byte[] Write(VarData[][] rows)
        {
            var text = new ArrayBufferWriter<byte>();
            using var writer = new Utf8JsonWriter(text);
            writer.WriteStartArray();
            foreach (var row in rows)
            {
                writer.WriteStartArray();
                foreach (var cell in row) WriteValue(writer, cell);
                writer.WriteEndArray();
            }
            writer.WriteEndArray();
            writer.Flush();
            return text.WrittenSpan.ToArray();
        }
    }

    static void WriteValue(Utf8JsonWriter writer, VarData value)
    {
        switch (value.nType)
        {
            case VarType.Boolean:
                writer.WriteBooleanValue((bool)value);
                break;
            case VarType.Double:
                writer.WriteNumberValue((double)value);
                break;
            case VarType.String:
                writer.WriteStringValue((string)value);
                break;
            default:
                writer.WriteNumberValue((long)value);
                break;
        }
    }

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
