using System.Buffers;
using System.Text.Json;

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

    /// <summary>PERF: all battles wait while an account is read, and JsonNode takes thrice as long.</summary>
    public static void Read(ReadOnlyMemory<byte> text, Account account)
    {
        using var state = JsonDocument.Parse(text);
        // In the order of the text, as a look for each name would begin anew.
        foreach (var stored in state.RootElement.GetProperty("Attributes").EnumerateObject())
        {
            if (stored.Value.ValueKind != JsonValueKind.Null && account.Type.FindStoredAttribute(stored.Name) is { } attribute)
                account.SetAttr(attribute.Name, ToValue(stored.Value, attribute.Default.nType));
        }
        foreach (var stored in state.RootElement.GetProperty("Records").EnumerateObject())
        {
            if (stored.Value.ValueKind != JsonValueKind.Array || account.Type.FindStoredRecord(stored.Name) is not { } record) continue;
            foreach (var row in stored.Value.EnumerateArray()) account.AddRow(record.Name, [.. row.EnumerateArray().Zip(record.Columns, ToValue)]);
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

    static VarData ToValue(JsonElement value, VarType type) => type switch
    {
        VarType.Boolean => value.GetBoolean(),
        VarType.Int8 => value.GetByte(),
        VarType.Int32 => value.GetInt32(),
        VarType.Int64 => value.GetInt64(),
        VarType.Double => value.GetDouble(),
        VarType.String => value.GetString() ?? throw new InvalidDataException("a stored text is missing"),
        _ => throw new InvalidDataException($"illegal type of a stored value, {type}"),
    };
}
