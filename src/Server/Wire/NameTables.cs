namespace Skarn.Server;

/// <summary>Messages name attributes and records by their places in these tables, which every client gets with its entry. One name has one type for all classes.</summary>
sealed class NameTables
{
    readonly OrderedDictionary<string, VarType> _attributes = [];
    readonly OrderedDictionary<string, VarType[]> _records = [];

    public NameTables(params ServerObject.Class[] classes)
    {
        foreach (var attribute in classes.SelectMany(type => type.Attributes)) _attributes[attribute.Name] = attribute.Default.nType;
        foreach (var record in classes.SelectMany(type => type.ShownRecords)) _records[record.Name] = record.Columns;
    }

    public short Attribute(string name, out VarType type)
    {
        var index = _attributes.IndexOf(name);
        type = _attributes.GetAt(index).Value;
        return (short)index;
    }

    public short Record(string name) => (short)_records.IndexOf(name);

    public void WriteTo(StoreArchive writer)
    {
        writer.WriteInt16((short)_attributes.Count);
        foreach (var (name, type) in _attributes)
        {
            writer.WriteString(name);
            writer.WriteInt8((byte)type);
        }
        writer.WriteInt16((short)_records.Count);
        foreach (var (name, columns) in _records)
        {
            writer.WriteString(name);
            writer.WriteInt8((byte)columns.Length);
            foreach (var column in columns) writer.WriteInt8((byte)column);
        }
    }
}
