namespace Skarn.Server;

/// <summary>
/// Something that clients see: a player, a room. It is all data, and knows neither clients nor files. Whoever cares listens to its changes.
/// </summary>
public class ServerObject : QxObject
{
    // The types of columns.
    public const VarType Number = VarType.Int32, Text = VarType.String, Flag = VarType.Boolean;

    /// <summary>An attribute, with the value it begins with. Only what is stored outlives the server.</summary>
    public sealed record Attribute(string Name, VarData Default, bool Stored = false);

    /// <summary>Clients see only what is shown.</summary>
    public sealed record Record(string Name, VarType[] Columns, bool Stored = false, bool Shown = true);

    /// <summary>What all objects of a class have.</summary>
    public sealed record Class(string Name, Attribute[] Attributes, Record[] Records)
    {
        public Record[] ShownRecords { get; } = [.. Records.Where(static record => record.Shown)];

        public string[] StoredAttributes { get; } = [.. from attribute in Attributes where attribute.Stored select attribute.Name];

        public string[] StoredRecords { get; } = [.. from record in Records where record.Stored select record.Name];

        readonly HashSet<string> _stored =
            [.. from attribute in Attributes where attribute.Stored select attribute.Name, .. from record in Records where record.Stored select record.Name];

        /// <summary>Whether an attribute or record outlives the server.</summary>
        public bool IsStored(string name) => _stored.Contains(name);
    }

    public ServerObject(string uid, Class type)
    {
        Uid = uid;
        Type = type;
        attributes = new();
        records = new();
        Action<AttrCallbackPara> tellAttribute = change => AttributeChanged?.Invoke(change);
        Action<RecordOpPara> tellRecord = change => RecordChanged?.Invoke(change);
        foreach (var attribute in type.Attributes)
        {
            attributes.Add(attribute.Name, attribute.Default, true, true);
            AddAttrCallback(attribute.Name, tellAttribute);
        }
        foreach (var record in type.Records)
        {
            AddRecord(record.Name, record.Columns, true, true);
            AddRecordCallback(record.Name, tellRecord);
        }
    }

    public event Action<AttrCallbackPara>? AttributeChanged;

    /// <summary>The change is only valid during the call.</summary>
    public event Action<RecordOpPara>? RecordChanged;

    public string Uid { get; }

    public Class Type { get; }

    public override bool needInvokeCallback => true;

    public override bool delayAddCallback => false;

    /// <summary>Refuses another type: clients would read it as zero, and nobody could load the stored account again.</summary>
    public new bool SetAttr(string name, VarData value)
    {
        if (attributes.TryGetValue(name, out var attribute) && attribute.defValue.nType is var type && value.nType != type)
            throw new InvalidOperationException($"SetAttr failed, {name} is {type} and not {value.nType}");
        return base.SetAttr(name, value);
    }

    public int GetInt(string attribute) => (int)QueryAttr(attribute);

    public string GetText(string attribute) => (string)QueryAttr(attribute);

    public int GetInt(string record, int row, Enum column) => (int)QueryRecordGridValue(record, row, Convert.ToInt32(column));

    public void AddRow(string record, params ReadOnlySpan<VarData> cells)
    {
        var row = VarList.Create(cells.Length);
        for (var column = 0; column < cells.Length; column++) row.Set(column, cells[column]);
        AddRecordRow(record, GetRecordRows(record), row);
        row.Release();
    }
}
