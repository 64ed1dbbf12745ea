namespace Skarn.Server;

/// <summary>
/// Ladder and adventure have seasons. A clock that is wrong for a while leads into an earlier or a later one: what the player has in a
/// season is kept when he leaves it, and given back when he returns.
/// </summary>
public sealed partial class Account
{
    /// <summary>What belongs to a season: the attribute with its number, others, and records of flags. A record keeps it of those that were left, in the same order.</summary>
    sealed record SeasonKind(string Season, string Left, string[] Attributes, string[] Flags);

    /// <summary>The next on the way to another season. Those between that a wrong clock had brought too early end on the way.</summary>
    int NextSeason(SeasonKind kind, int season) =>
        Enumerable.Range(0, GetRecordRows(kind.Left)).Select(row => (int)QueryRecordGridValue(kind.Left, row, 0))
            .Where(left => left > GetInt(kind.Season) && left < season).Append(season).Min();

    /// <summary>Keeps the present season and brings another. False when the player was never in it: then only the flags are as at its beginning.</summary>
    bool ChangeSeason(SeasonKind kind, int season)
    {
        if (kind.Attributes.Any(name => attributes.TryGetValue(name, out var attribute) && attribute.value != attribute.defValue) || kind.Flags.Any(record => GetRecordRows(record) > 0))
            AddRow(kind.Left, [GetInt(kind.Season), .. kind.Attributes.Select(QueryAttr), .. kind.Flags.Select(PackFlags)]);
        foreach (var record in kind.Flags)
            if (GetRecordRows(record) > 0) ClearRecord(record);
        SetAttr(kind.Season, season);

        if (FindRecordRow(kind.Left, 0, season) is not (>= 0 and var row)) return false;
        var column = 1;
        foreach (var name in kind.Attributes) SetAttr(name, QueryRecordGridValue(kind.Left, row, column++));
        foreach (var record in kind.Flags) UnpackFlags(record, (string)QueryRecordGridValue(kind.Left, row, column++));
        RemoveRecordRow(kind.Left, row);
        return true;
    }

    VarData PackFlags(string record) => string.Join(' ', Enumerable.Range(0, GetRecordRows(record)).Select(row => (long)QueryRecordGridValue(record, row, 0)));

    void UnpackFlags(string record, string flags)
    {
        foreach (var row in flags.Split(' ', StringSplitOptions.RemoveEmptyEntries)) AddRow(record, long.Parse(row));
    }
}
