namespace Skarn.Server;

/// <summary>What the player owns. Only the <see cref="Ledger"/> changes it.</summary>
public sealed partial class Account
{
    /// <summary>Ids in a row of a record of flags.</summary>
    const int FlagsInRow = 64;

    static Attribute[] BagAttributes =>
    [
        new(CapitalName.gold,        0L, Stored: true),
        new(CapitalName.nobind,      0L, Stored: true),
        new(CapitalName.jewelPiece,  0L, Stored: true),
        new(CapitalName.jewelTicket, 0L, Stored: true),
        new(CapitalName.rename,      1L, Stored: true),      // The first change of name is free.
        new(CapitalName.jewelKeys,   0L, Stored: true),
        // What battles have brought, and on which day the last of it came.
        new(DayGold,                 0,  Stored: true),
        new(WeekGold,                0,  Stored: true),
        new(LastGoldDay,             0,  Stored: true),
    ];

    const string DayGold = "battleDayGold", WeekGold = "battleWeekGold", LastGoldDay = "battleGoldDay";

    static Record[] BagRecords =>
    [
        new(PlayerRec.player_bag_material_rec, [Text, Number], Stored: true),
        new(PlayerRec.player_bag_item_rec,     [Text, Number], Stored: true),
        new(PlayerRec.player_icon_rec,         [VarType.Int64], Stored: true),
        new(PlayerRec.player_title_rec,        [VarType.Int64], Stored: true),
    ];

    public long GetCapital(CapitalType type) => (long)QueryAttr(CapitalName.Get(type));

    public void SetCapital(CapitalType type, long value) => SetAttr(CapitalName.Get(type), value);

    /// <summary>How many of something lie in a bag.</summary>
    public int Count(string bag, VarData item) => FindRecordRow(bag, (int)AmountRecColumn.id, item) is >= 0 and var row ? GetInt(bag, row, AmountRecColumn.amount) : 0;

    public void SetCount(string bag, VarData item, int count)
    {
        var row = FindRecordRow(bag, (int)AmountRecColumn.id, item);
        if (count > 0 && row < 0) AddRow(bag, item, count);
        else if (count > 0) UpdateRecordGrid(bag, row, (int)AmountRecColumn.amount, count);
        else if (row >= 0) RemoveRecordRow(bag, row);
    }

    /// <summary>Whether a record of flags holds an id.</summary>
    public bool HasFlag(string record, int id) =>
        id >= 0 && id / FlagsInRow < GetRecordRows(record) && ((long)QueryRecordGridValue(record, id / FlagsInRow, 0) >> id % FlagsInRow & 1) != 0;

    public void AddFlag(string record, int id)
    {
        while (GetRecordRows(record) <= id / FlagsInRow) AddRow(record, 0L);
        UpdateRecordGrid(record, id / FlagsInRow, 0, (long)QueryRecordGridValue(record, id / FlagsInRow, 0) | 1L << id % FlagsInRow);
    }

    /// <summary>Also on the day before the last: the clock was set back then, and nothing of a day may come twice. Who goes back further begins a new day.</summary>
    static bool IsSameDay(int last, int day) => day == last || day == last - 1;

    /// <summary>Weeks begin with days that 7 divides.</summary>
    static int WeekOf(int day) => day / 7;

    /// <summary>Counts gold from a battle against what a day and a week may bring, and says how much of it is left.</summary>
    public int CountBattleGold(int gold, int day)
    {
        if (!IsSameDay(GetInt(LastGoldDay), day))
        {
            if (WeekOf(GetInt(LastGoldDay)) != WeekOf(day)) SetAttr(WeekGold, 0);
            SetAttr(DayGold, 0);
            SetAttr(LastGoldDay, day);
        }
        gold = Math.Clamp(gold, 0, Math.Min(BattleReward.GoldInDay - GetInt(DayGold), BattleReward.GoldInWeek - GetInt(WeekGold)));
        SetAttr(DayGold, GetInt(DayGold) + gold);
        SetAttr(WeekGold, GetInt(WeekGold) + gold);
        return gold;
    }
}
