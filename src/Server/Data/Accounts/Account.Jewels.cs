namespace Skarn.Server;

/// <summary>The player's jewels, and the plans in which they lie. One jewel may lie in several plans, as only one of them goes into a battle.</summary>
public sealed partial class Account
{
    public const string Jewels = "player_jewel_bag_rec", PlanNames = "jewel_plan_name_rec", PlanInUse = "jewelPlanNo";

    const string FilledSlots = "jewel_plan_rec", PlanUses = "jewel_plan_ref_rec";
    const string FreeDraws = "jewelType3FreeCount", LastFreeDraw = "jewelFreeDrawDay";

    // Columns.
    const int UsedAmount = 2;
    const int SlotPlan = 0, SlotJewel = 1, SlotPosition = 2;
    const int UseJewel = 0, UsePlan = 1, UseAmount = 2;

    static Attribute[] JewelAttributes =>
    [
        new(PlanInUse,    0, Stored: true),
        new(FreeDraws,    0, Stored: true),
        new(LastFreeDraw, 0, Stored: true),
    ];

    static Record[] JewelRecords =>
    [
        new(Jewels,      [Text, Number, Number, Number], Stored: true),
        new(FilledSlots, [Number, Text, Number], Stored: true),
        new(PlanNames,   [Number, Text], Stored: true),
        new(PlanUses,    [Text, Number, Number], Stored: true),
    ];

    /// <summary>Clients count what is used: 1 when there is no free draw until tomorrow.</summary>
    public void RenewFreeDraw(int day)
    {
        var used = GetInt(LastFreeDraw) == day ? 1 : 0;
        if (GetInt(FreeDraws) != used) SetAttr(FreeDraws, used);
    }

    /// <summary>False when it is used already.</summary>
    public bool TakeFreeDraw(int day)
    {
        if (GetInt(LastFreeDraw) == day) return false;
        SetAttr(LastFreeDraw, day);
        RenewFreeDraw(day);
        return true;
    }

    /// <summary>How many of a kind the player has. Those that are missing then are taken out of the plans.</summary>
    public void SetJewels(string jewel, int count)
    {
        for (var plan = 0; plan < Server.Jewels.Plans; plan++)
        {
            while (CountIn(plan, jewel) > count) TakeOut(plan, SlotsOf(plan).Last(slot => slot.Jewel == jewel).Position);
        }
        if (FindRecordRow(Jewels, 0, jewel) < 0) AddRow(Jewels, jewel, count, 0, Server.Jewels.All[jewel].Level);
        else SetCount(Jewels, jewel, count);
    }

    IEnumerable<(string Jewel, int Position)> SlotsOf(int plan) =>
        from row in Enumerable.Range(0, GetRecordRows(FilledSlots))
        where (int)QueryRecordGridValue(FilledSlots, row, SlotPlan) == plan
        select ((string)QueryRecordGridValue(FilledSlots, row, SlotJewel), (int)QueryRecordGridValue(FilledSlots, row, SlotPosition));

    public IEnumerable<string> JewelsIn(int plan) => SlotsOf(plan).Select(static slot => slot.Jewel);

    public int CountIn(int plan, string jewel) => JewelsIn(plan).Count(one => one == jewel);

    public bool IsInPlan(string jewel) => FindRecordRow(PlanUses, UseJewel, jewel) >= 0;

    /// <summary>In place of the jewel that lies there.</summary>
    public void PutIn(string jewel, int plan, int position)
    {
        var row = FindSlot(plan, position);
        var former = row < 0 ? null : (string)QueryRecordGridValue(FilledSlots, row, SlotJewel);
        if (former == jewel) return;
        // Clients offer what fits the next slot as soon as this one is filled: the amounts come before.
        if (former != null) CountUse(former, plan, -1);
        CountUse(jewel, plan, +1);
        if (row < 0) AddRow(FilledSlots, plan, jewel, position);
        else UpdateRecordGrid(FilledSlots, row, SlotJewel, jewel);
    }

    public void TakeOut(int plan, int position)
    {
        if (FindSlot(plan, position) is not (>= 0 and var row)) return;
        CountUse((string)QueryRecordGridValue(FilledSlots, row, SlotJewel), plan, -1);
        RemoveRecordRow(FilledSlots, row);
    }

    public void TakeAllOut(int plan)
    {
        foreach (var (_, position) in SlotsOf(plan).ToList()) TakeOut(plan, position);
    }

    int FindSlot(int plan, int position) => GetRecord(FilledSlots)!.FindRow(SlotPlan, plan, SlotPosition, position);

    void CountUse(string jewel, int plan, int change)
    {
        var amount = CountIn(plan, jewel) + change;
        // Whatever no plan needs can be sold without a loss.
        var mostUsed = Enumerable.Range(0, Server.Jewels.Plans).Max(other => other == plan ? amount : CountIn(other, jewel));
        if (FindRecordRow(Jewels, 0, jewel) is >= 0 and var owned) UpdateRecordGrid(Jewels, owned, UsedAmount, mostUsed);
        var row = GetRecord(PlanUses)!.FindRow(UseJewel, jewel, UsePlan, plan);
        if (row < 0) AddRow(PlanUses, jewel, plan, amount);
        else if (amount > 0) UpdateRecordGrid(PlanUses, row, UseAmount, amount);
        else RemoveRecordRow(PlanUses, row);
    }

    public void NamePlan(int plan, string name)
    {
        var row = FindRecordRow(PlanNames, 0, plan);
        if (row < 0) AddRow(PlanNames, plan, name);
        else UpdateRecordGrid(PlanNames, row, 1, name);
    }
}
