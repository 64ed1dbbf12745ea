namespace Skarn.Server;

/// <summary>What others wrote to the player while he was away.</summary>
public sealed partial class Account
{
    const string Kept = "offline_chat_rec";
    const int MostFromOne = 20, MostKept = 200;

    static Record[] ChatRecords => [new(Kept, [Text, VarType.Double, Text, Text, Number, Number], Stored: true)];

    public sealed record KeptLine(string Uid, DateTime Time, string Text, string Name, int Icon, int Level);

    public IEnumerable<KeptLine> KeptLines =>
        from row in Enumerable.Range(0, GetRecordRows(Kept))
        let line = QueryRecordRowValues(Kept, row)
        select new KeptLine(line.GetString(0), DateTime.FromOADate(line.GetDouble(1)), line.GetString(2), line.GetString(3), line.GetInt32(4), line.GetInt32(5));

    /// <summary>The last lines of each count. False when too many others have written.</summary>
    public bool KeepLine(Account from, string text, DateTime time)
    {
        if (KeptLines.Count(line => line.Uid == from.Uid) >= MostFromOne) RemoveRecordRow(Kept, FindRecordRow(Kept, 0, from.Uid));
        if (GetRecordRows(Kept) >= MostKept && !MakeRoom(from)) return false;
        AddRow(Kept, from.Uid, time.ToOADate(), text, from.GetText(PlayerAttr.name), from.GetInt(PlayerAttr.iconIndex), from.GetInt(PlayerAttr.level));
        return true;
    }

    /// <summary>For friends alone, in place of somebody else: whoever has ten accounts could keep them all out.</summary>
    bool MakeRoom(Account from) =>
        GroupOf(from.Uid) == SocialityGroup.friends && KeptLines.FirstOrDefault(line => GroupOf(line.Uid) != SocialityGroup.friends) is { } line && Unlist(Kept, line.Uid);

    public void ForgetLines(string uid)
    {
        while (Unlist(Kept, uid)) { }
    }
}
