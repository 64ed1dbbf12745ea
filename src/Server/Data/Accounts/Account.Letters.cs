/*
 * Keeps letters as rows of a record that clients are not shown, each found by a serial that
 * AddLetter counts up. LetterAt turns a row back into a Letter for whoever reads them. Letters to
 * everybody lie in another account, the office: TakeCirculars compares its counter with the last
 * serial noted here and returns what is newer, without adding it.
 */
namespace Skarn.Server;

/// <summary>The player's letters, oldest first. Clients ask for them by the page.</summary>
public sealed partial class Account
{
    const string LetterRecord = "letter_rec", LastLetter = "lastLetter";

    /// <summary>The last of the letters to everybody that the player has got.</summary>
    const string LastCircular = "lastCircular";

    // Columns.
    const int LetterRead = 8, LetterTaken = 9;

    static Attribute[] LetterAttributes =>
    [
        new(PlayerAttr.dontBeRequestGift, false, Stored: true),
        new(LastLetter,                   0L, Stored: true),
        new(LastCircular,                 0L, Stored: true),
    ];

    /// <summary>
    /// Serial, time, sender's uid and name, type, title, content, appendix, read, taken: LetterAt,
    /// AddLetter and the two column constants rely on this order.
    /// </summary>
    static Record[] LetterRecords =>
    [
        new(LetterRecord, [VarType.Int64, VarType.Double, Text, Text, Number, Text, Text, Text, Flag, Flag], Stored: true, Shown: false),
    ];

    internal IEnumerable<Letter> Letters => Enumerable.Range(0, GetRecordRows(LetterRecord)).Select(LetterAt);

    Letter LetterAt(int row)
    {
        var cells = QueryRecordRowValues(LetterRecord, row)!;
        return new(cells.GetInt64(0), DateTime.FromOADate(cells.GetDouble(1)), cells.GetString(2), cells.GetString(3), (LetterType)cells.GetInt32(4),
            cells.GetString(5), cells.GetString(6), cells.GetString(7), cells.GetBoolean(LetterRead), cells.GetBoolean(LetterTaken));
    }

    internal Letter? FindLetter(long serial) => FindRecordRow(LetterRecord, 0, serial) is >= 0 and var row ? LetterAt(row) : null;

    /// <summary>It gets the next number.</summary>
    internal void AddLetter(Letter letter)
    {
        // Counts on from the last serial given, not from the rows: when 3 was the last and is
        // removed, the next is still 4.
        var serial = (long)QueryAttr(LastLetter) + 1;
        SetAttr(LastLetter, serial);
        AddRow(LetterRecord, serial, letter.Time.ToOADate(), letter.SourceUid, letter.SourceName, (int)letter.Type, letter.Title, letter.Content, letter.Appendix,
            letter.IsRead, letter.IsTaken);
    }

    /// <summary>
    /// Taking a letter also makes it read, and false leaves an earlier taken mark as it is.
    /// </summary>
    internal void MarkLetter(long serial, bool isTaken)
    {
        var row = FindRecordRow(LetterRecord, 0, serial);
        UpdateRecordGrid(LetterRecord, row, LetterRead, true);
        if (isTaken) UpdateRecordGrid(LetterRecord, row, LetterTaken, true);
    }

    internal void RemoveLetter(long serial)
    {
        if (FindRecordRow(LetterRecord, 0, serial) is >= 0 and var row) RemoveRecordRow(LetterRecord, row);
    }

    /// <summary>Takes over what was written to everybody since the last time.</summary>
    internal IEnumerable<Letter> TakeCirculars(Account office)
    {
        // Read before SkipCirculars moves the mark. With 3 here and 5 at the office, 4 and 5 come
        // out if they still exist, and a second call gives nothing.
        var last = (long)QueryAttr(LastCircular);
        if ((long)office.QueryAttr(LastLetter) <= last) return [];
        SkipCirculars(office);
        return office.Letters.Where(letter => letter.Serial > last);
    }

    internal void SkipCirculars(Account office) => SetAttr(LastCircular, office.QueryAttr(LastLetter));
}
