namespace Skarn.Server;

/// <summary>What the player has bought since it was last forgotten, by the numbers of the goods.</summary>
public sealed partial class Account
{
    const string StoreDay = "storeDay";

    static Attribute[] StoreAttributes => [new(StoreDay, 0, Stored: true)];

    static Record[] StoreRecords => [new(PlayerRec.onlinestore_buycount_rec, [Number, Number], Stored: true)];

    /// <summary>Lets the player buy again what a new day or week brings.</summary>
    public void RefreshStore(int day)
    {
        var last = GetInt(StoreDay);
        if (IsSameDay(last, day)) return;
        SetAttr(StoreDay, day);
        foreach (var group in Store.Groups)
        {
            if (group.Refresh == StoreRefresh.none || (group.Refresh == StoreRefresh.week && WeekOf(last) == WeekOf(day))) continue;
            foreach (var good in group.Goods) SetCount(PlayerRec.onlinestore_buycount_rec, good.Id, 0);
        }
    }
}
