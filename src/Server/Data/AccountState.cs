using System.Buffers;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Skarn.Server;

/// <summary>What of an account outlives the server. Battles wait only for its copies: to write one as text is the work of another thread.</summary>
sealed class AccountState
{
    static readonly string[] Attributes = Account.Player.StoredAttributes, Records = Account.Player.StoredRecords;
    static readonly Dictionary<string, int> AttributeIndex = Index(Attributes), RecordIndex = Index(Records);

    readonly Account _account;

    // PERF: kept side by side, as minutes change all players at once, and their accounts lie all over the memory.
    readonly VarData[] _values;

    /// <summary>As they were copied last, none for what has changed since: most changes leave most records as they are.</summary>
    readonly Rows?[] _rows = new Rows?[Records.Length];

    /// <summary>The same row by row, once a record has been copied: who changes a line of a long list has only that copied again.</summary>
    readonly List<VarData[]?>?[] _cells = new List<VarData[]?>?[Records.Length];

    public AccountState(Account account)
    {
        _account = account;
        _values = Array.ConvertAll(Attributes, account.QueryAttr);
        account.AttributeChanged += change =>
        {
            if (AttributeIndex.TryGetValue(change.attrName, out var attribute)) _values[attribute] = account.QueryAttr(change.attrName);
        };
        account.RecordChanged += change =>
        {
            if (!RecordIndex.TryGetValue(change.recName, out var record)) return;
            _rows[record] = null;
            if (_cells[record] is { } cells) Forget(cells, change);
        };
    }

    static void Forget(List<VarData[]?> cells, RecordOpPara change)
    {
        switch (change)
        {
            case RecordAddRowCallbackPara added:
                cells.Insert(added.row, null);
                break;
            case RecordRemoveRowCallbackPara removed:
                cells.RemoveAt(removed.row);
                break;
            case RecordUpdateRowCallbackPara updated:
                cells[updated.row] = null;
                break;
            case RecordUpdateGridCallbackPara updated:
                cells[updated.row] = null;
                break;
            case RecordClearCallbackPara:
                cells.Clear();
                break;
        }
    }

    static Dictionary<string, int> Index(string[] names) => names.Index().ToDictionary(static name => name.Item, static name => name.Index);

    public Copy Take()
    {
        for (var record = 0; record < _rows.Length; record++) _rows[record] ??= new(CopyRows(record));
        return new([.. _values], [.. _rows!]);
    }

    VarData[][] CopyRows(int index)
    {
        var record = _account.GetRecord(Records[index])!;
        var cells = _cells[index] ??= [.. new VarData[]?[record.rows]];
        for (var row = 0; row < cells.Count; row++) cells[row] ??= Cells(record.GetRowValues(row)!);
        return [.. cells!];
    }

    static VarData[] Cells(VarList row)
    {
        var cells = new VarData[row.Count];
        for (var column = 0; column < cells.Length; column++) cells[column] = row.GetVarData(column);
        return cells;
    }

    /// <summary>Gives an account that is new in memory what was stored of it. PERF: all else waits meanwhile, and JsonNode takes thrice as long.</summary>
    public static AccountState Read(ReadOnlyMemory<byte> text, Account account)
    {
        using var stored = JsonDocument.Parse(text);
        // In the order of the text, as a look for each name would begin anew.
        foreach (var value in stored.RootElement.GetProperty("Attributes").EnumerateObject())
        {
            if (value.Value.ValueKind != JsonValueKind.Null && AttributeIndex.ContainsKey(value.Name)) account.SetAttr(value.Name, ToValue(value.Value, account.QueryAttr(value.Name).nType));
        }
        var texts = new Rows?[Records.Length];
        foreach (var rows in stored.RootElement.GetProperty("Records").EnumerateObject())
        {
            if (rows.Value.ValueKind != JsonValueKind.Array || rows.Value.GetArrayLength() == 0 || !RecordIndex.TryGetValue(rows.Name, out var record)) continue;
            Read(rows.Value, account.GetRecord(rows.Name)!);
            texts[record] = new(JsonMarshal.GetRawUtf8Value(rows.Value).ToArray());
        }
        var state = new AccountState(account);
        texts.CopyTo(state._rows, 0);
        return state;
    }

    static void Read(JsonElement rows, ObjectRecord record)
    {
        var cells = VarList.Create(record.columnTypes.Length);
        foreach (var row in rows.EnumerateArray())
        {
            var column = 0;
            foreach (var cell in row.EnumerateArray())
            {
                if (column == cells.Count) break;
                cells.Set(column, ToValue(cell, record.columnTypes[column]));
                column++;
            }
            if (column < cells.Count) throw new InvalidDataException($"a row of {record.name} is too short");
            record.AddRowValues(record.rows, cells);
        }
        cells.Release();
    }

    /// <summary>The state at one moment.</summary>
    public sealed class Copy(VarData[] values, Rows[] rows)
    {
        public void WriteTo(Utf8JsonWriter writer)
        {
            writer.WriteStartObject();
            writer.WriteStartObject("Attributes");
            for (var attribute = 0; attribute < values.Length; attribute++)
            {
                writer.WritePropertyName(Attributes[attribute]);
                WriteValue(writer, values[attribute]);
            }
            writer.WriteEndObject();
            writer.WriteStartObject("Records");
            for (var record = 0; record < rows.Length; record++)
            {
                writer.WritePropertyName(Records[record]);
                rows[record].WriteTo(writer);
            }
            writer.WriteEndObject();
            writer.WriteEndObject();
        }
    }

    /// <summary>All rows of a record. Once they have been written only their text is kept, for the next time.</summary>
    public sealed class Rows
    {
        VarData[][]? _cells;
        byte[] _text = [];

        public Rows(VarData[][] cells) => _cells = cells;

        public Rows(byte[] text) => _text = text;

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
