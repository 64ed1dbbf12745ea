/*
 * Keeps the plans and their names. Get takes the place in the list, while names are looked up by
 * the plan's own index, so plans must be added in the order 0, 1, 2 for the two to agree.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>All plans, by their numbers.</summary>
public sealed class JewelEquipContainer
{
    readonly List<JewelEquip> m_items = [];

    public JewelEquip[] items => [.. m_items];

    public JewelEquip? Get(int index) => m_items.ElementAtOrDefault(index);

    public void Add(int index, IEnumerable<JewelEquipData> datas) => m_items.Add(new(index, datas));

    public void Refresh(int planNo, int pos, Jewel? jewel) => Get(planNo)?.SetJewel(pos, jewel);

    public void Clear() => m_items.Clear();

    public JewelEquip? ChangeJewelEquipName(int pageNo, string name)
    {
        var plan = Get(pageNo);
        plan?.name = name;
        return plan;
    }

    public void RefreshAllName()
    {
        // Without a player or the record the plans keep the names they have.
        if (NetManager.Instance.netMainPlayer?.ExistsRecord(PlayerRec.jewel_plan_name_rec) != true) return;
        foreach (var plan in m_items) plan.name = GetName(plan.index);
    }

    /// <summary>What the player calls it, or its number.</summary>
    public static string GetName(int pageNo)
    {
        var player = NetManager.Instance.netMainPlayer;
        var row = player?.FindRecordRow(PlayerRec.jewel_plan_name_rec, (int)JewelPlanNameRec.PlanNo, pageNo) ?? -1;
        // No player also gives row -1, so the player is there when a name is read. A missing row
        // and an empty name both lead to the default, where plan 0 is shown as 1.
        var name = row < 0 ? "" : (string)player!.QueryRecordGridValue(PlayerRec.jewel_plan_name_rec, row, (int)JewelPlanNameRec.Name);
        return name != "" ? name : TextManager.GetText("JewelPageDefaultName", pageNo + 1);
    }
}
