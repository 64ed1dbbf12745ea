namespace Skarn.Server;

/// <summary>The player's jewels, and the plans in which they lie. One jewel may lie in several plans, as only one of them goes into a battle.</summary>
public sealed partial class Account
{
    const string LastFreeDraw = "jewelFreeDrawDay";

    static Attribute[] JewelAttributes =>
    [
        new(PlayerAttr.jewelPlanNo,         0, Stored: true),
        new(PlayerAttr.jewelType3FreeCount, 0, Stored: true),
        new(LastFreeDraw,                   0, Stored: true),
    ];

    static Record[] JewelRecords =>
    [
        new(PlayerRec.player_jewel_bag_rec, [Text, Number, Number, Number], Stored: true),
        new(PlayerRec.jewel_plan_rec,       [Number, Text, Number], Stored: true),
        new(PlayerRec.jewel_plan_name_rec,  [Number, Text], Stored: true),
        new(PlayerRec.jewel_plan_ref_rec,   [Text, Number, Number], Stored: true),
    ];

    /// <summary>Clients count what is used: 1 when there is no free draw until tomorrow.</summary>
    public void RenewFreeDraw(int day)
    {
        var used = IsSameDay(GetInt(LastFreeDraw), day) ? 1 : 0;
        if (GetInt(PlayerAttr.jewelType3FreeCount) != used) SetAttr(PlayerAttr.jewelType3FreeCount, used);
    }

    /// <summary>False when it is used already.</summary>
    public bool TakeFreeDraw(int day)
    {
        if (IsSameDay(GetInt(LastFreeDraw), day)) return false;
        SetAttr(LastFreeDraw, day);
        RenewFreeDraw(day);
        return true;
    }

    /// <summary>How many of a kind the player has. Those that are missing then are taken out of the plans.</summary>
    public void SetJewels(string jewel, int count)
    {
        for (var plan = 0; plan < Jewels.Plans; plan++)
        {
            while (CountIn(plan, jewel) > count) TakeOut(plan, SlotsOf(plan).Last(slot => slot.Jewel == jewel).Position);
        }
        if (FindRecordRow(PlayerRec.player_jewel_bag_rec, 0, jewel) < 0) AddRow(PlayerRec.player_jewel_bag_rec, jewel, count, 0, Jewels.All[jewel].Level);
        else SetCount(PlayerRec.player_jewel_bag_rec, jewel, count);
    }

    IEnumerable<(string Jewel, int Position)> SlotsOf(int plan) =>
        from row in Enumerable.Range(0, GetRecordRows(PlayerRec.jewel_plan_rec))
        where GetInt(PlayerRec.jewel_plan_rec, row, JewelPlanRec.PlanNo) == plan
        select ((string)QueryRecordGridValue(PlayerRec.jewel_plan_rec, row, (int)JewelPlanRec.JewelId), GetInt(PlayerRec.jewel_plan_rec, row, JewelPlanRec.Pos));

    public IEnumerable<string> JewelsIn(int plan) => SlotsOf(plan).Select(static slot => slot.Jewel);

    public int CountIn(int plan, string jewel) => JewelsIn(plan).Count(one => one == jewel);

    public bool IsInPlan(string jewel) => FindRecordRow(PlayerRec.jewel_plan_ref_rec, (int)JewelPlanRefRec.JewelId, jewel) >= 0;

    /// <summary>In place of the jewel that lies there.</summary>
    public void PutIn(string jewel, int plan, int position)
    {
        var row = FindSlot(plan, position);
        var former = row < 0 ? null : (string)QueryRecordGridValue(PlayerRec.jewel_plan_rec, row, (int)JewelPlanRec.JewelId);
        if (former == jewel) return;
        // Clients offer what fits the next slot as soon as this one is filled: the amounts come before.
        if (former != null) CountUse(former, plan, -1);
        CountUse(jewel, plan, +1);
        if (row < 0) AddRow(PlayerRec.jewel_plan_rec, plan, jewel, position);
        else UpdateRecordGrid(PlayerRec.jewel_plan_rec, row, (int)JewelPlanRec.JewelId, jewel);
    }

    public void TakeOut(int plan, int position)
    {
        if (FindSlot(plan, position) is not (>= 0 and var row)) return;
        CountUse((string)QueryRecordGridValue(PlayerRec.jewel_plan_rec, row, (int)JewelPlanRec.JewelId), plan, -1);
        RemoveRecordRow(PlayerRec.jewel_plan_rec, row);
    }

    public void TakeAllOut(int plan)
    {
        foreach (var (_, position) in SlotsOf(plan).ToList()) TakeOut(plan, position);
    }

    int FindSlot(int plan, int position) => GetRecord(PlayerRec.jewel_plan_rec)!.FindRow((int)JewelPlanRec.PlanNo, plan, (int)JewelPlanRec.Pos, position);

    void CountUse(string jewel, int plan, int change)
    {
        var amount = CountIn(plan, jewel) + change;
        // Whatever no plan needs can be sold without a loss.
        var mostUsed = Enumerable.Range(0, Jewels.Plans).Max(other => other == plan ? amount : CountIn(other, jewel));
        if (FindRecordRow(PlayerRec.player_jewel_bag_rec, 0, jewel) is >= 0 and var owned) UpdateRecordGrid(PlayerRec.player_jewel_bag_rec, owned, (int)JewelBagRec.JewelUsedAmount, mostUsed);
        var row = GetRecord(PlayerRec.jewel_plan_ref_rec)!.FindRow((int)JewelPlanRefRec.JewelId, jewel, (int)JewelPlanRefRec.PageNo, plan);
        if (row < 0) AddRow(PlayerRec.jewel_plan_ref_rec, jewel, plan, amount);
        else if (amount > 0) UpdateRecordGrid(PlayerRec.jewel_plan_ref_rec, row, (int)JewelPlanRefRec.UsedAmount, amount);
        else RemoveRecordRow(PlayerRec.jewel_plan_ref_rec, row);
    }

    public void NamePlan(int plan, string name)
    {
        var row = FindRecordRow(PlayerRec.jewel_plan_name_rec, 0, plan);
        if (row < 0) AddRow(PlayerRec.jewel_plan_name_rec, plan, name);
        else UpdateRecordGrid(PlayerRec.jewel_plan_name_rec, row, (int)JewelPlanNameRec.Name, name);
    }
}
