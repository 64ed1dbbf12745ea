namespace Skarn.Sim;

/// <summary>
/// What objects of a logic type have. The order of its attributes and records is that of the digests and of the messages to the mirror.
/// </summary>
abstract class ISimObjProto
{
    // Kinds of columns, short for the tables.
    protected const VarType Boolean = VarType.Boolean;
    protected const VarType Int32 = VarType.Int32;
    protected const VarType Int64 = VarType.Int64;
    protected const VarType String = VarType.String;
    protected const VarType Object = VarType.Object;

    public readonly ObjectAttrContainer attrs = new();
    public readonly ObjectRecordContainer records = new();

    public abstract SimObjectType objType { get; }
    public abstract string logicType { get; }

    public abstract void Init();

    protected void Declare(AttrProto[] attributes, RecordProto[]? records = null)
    {
        foreach (var (name, value, seen) in attributes) attrs.Add(name, value, seen.HasFlag(Visibility.Own), seen.HasFlag(Visibility.Public));
        foreach (var (name, columns, seen) in records ?? []) this.records.Add(name, columns, seen.HasFlag(Visibility.Own), seen.HasFlag(Visibility.Public));
    }
}

readonly record struct AttrProto(string Name, VarData Default, Visibility Seen);

readonly record struct RecordProto(string Name, VarType[] Columns, Visibility Seen);

/// <summary>Whose view hears of a change.</summary>
[Flags]
enum Visibility
{
    Hidden = 0,

    /// <summary>That of the player on this machine, of its own object.</summary>
    Own = 1,

    /// <summary>Everybody's.</summary>
    Public = 2,

    /// <summary>Everybody's too; mirrors are told of both marks.</summary>
    Shown = Own | Public,
}
