/*
 * Creates the records of an object and finds them by name, in a fixed order for walks, copies and
 * texts. Add is the way in for new records and throws on a name that is taken, so a record is not
 * silently replaced.
 */
using System.Diagnostics.CodeAnalysis;

namespace Skarn.Foundation;

/// <summary>The records of an object, in the order in which they were added: texts and digests depend on it.</summary>
public sealed class ObjectRecordContainer
{
    readonly OrderedDictionary<string, ObjectRecord> records = [];

    public OrderedDictionary<string, ObjectRecord>.ValueCollection Values => records.Values;

    public ObjectRecord this[string name] => records[name];

    public ObjectRecord Add(string name, VarType[] columnTypes, bool privateVisible, bool publicVisible)
    {
        var record = new ObjectRecord(name, columnTypes, privateVisible, publicVisible);
        records.Add(name, record);
        return record;
    }

    public bool TryGetValue(string name, [MaybeNullWhen(false)] out ObjectRecord record) => records.TryGetValue(name, out record);

    public bool ContainsKey(string name) => records.ContainsKey(name);

    public void Reset()
    {
        // Empties the tables but keeps the records and their handlers, which are not told.
        foreach (var record in Values) record.Reset();
    }

    public ObjectRecordContainer Clone()
    {
        var copy = new ObjectRecordContainer();
        // Copies start without rows and handlers, and share the columnTypes array with their
        // source.
        foreach (var record in Values) copy.records.Add(record.name, record.Clone());
        return copy;
    }

    public override string ToString() => string.Concat(Values.Select(record => $"{record}\n"));
}
