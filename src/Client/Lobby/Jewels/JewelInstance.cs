using Skarn.Net;

namespace Skarn.Client;

/// <summary>The player's jewels as a window shows them. It changes nothing on the server, and only follows it when its window tells it to.</summary>
public sealed class JewelInstance
{
    public readonly JewelContainer bag = new();
    public readonly JewelEquipContainer equips = new();

    /// <summary>The plan that is being edited.</summary>
    public int equipIndex;

    /// <summary>What the player can choose from for a slot; none while he does not.</summary>
    public Jewel[]? jewels;

    public JewelInstance(JewelDatabase database)
    {
        foreach (var data in database.datas.OfType<JewelData>()) bag.AddItem(data);
        for (var plan = 0; plan < database.equipCount; plan++) equips.Add(plan, database.equips);
    }

    public JewelEquip? currentEquip => GetJewelEquip(equipIndex);

    static QxObject? Player => NetManager.HasInstance() ? NetManager.Instance.netMainPlayer : null;

    /// <summary>The plan with the jewels that lie in it now.</summary>
    public JewelEquip? GetJewelEquip(int index)
    {
        if (equips.Get(index) is not { } plan) return null;
        if (Player?.GetRecord(PlayerRec.jewel_plan_rec) is not { } record) return plan;
        // Whatever was sold meanwhile is in no row any more.
        plan.Empty();
        for (var row = 0; row < record.rows; row++)
        {
            if ((int)record.GetGridValue(row, (int)JewelPlanRec.PlanNo) != index) continue;
            plan.SetJewel((int)record.GetGridValue(row, (int)JewelPlanRec.Pos), bag.GetJewel((string)record.GetGridValue(row, (int)JewelPlanRec.JewelId)));
        }
        return plan;
    }

    /// <summary>An empty id empties the slot.</summary>
    public void RefreshJewelEquip(int planNo, int pos, string jewelId) => equips.Refresh(planNo, pos, bag.GetJewel(jewelId));

    /// <summary>What the player has for slots of a type, with how much of it the edited plan uses.</summary>
    public Jewel[] GetCurEquipJewelDatas(JewelType type)
    {
        jewels = bag.GetJewels(jewel => jewel.data.type == type && jewel.amount > 0);
        if (Player?.ExistsRecord(PlayerRec.jewel_plan_ref_rec) != true) return jewels;
        foreach (var jewel in jewels) jewel.usedAmount = UsesOf(jewel.data.ID).LastOrDefault(use => use.PageNo == equipIndex).Amount;
        return jewels;
    }

    /// <summary>The jewel, if the player can choose it now.</summary>
    public Jewel? RefreshUsedAmount(int page, string jewelId, int useAmount)
    {
        if (page != equipIndex || jewels == null || Array.Find(jewels, jewel => jewel.data.ID == jewelId) is not { } jewel) return null;
        jewel.usedAmount = useAmount;
        return jewel;
    }

    static IEnumerable<(int PageNo, int Amount)> UsesOf(string jewelId)
    {
        if (Player?.GetRecord(PlayerRec.jewel_plan_ref_rec) is not { } record) yield break;
        for (var row = 0; row < record.rows; row++)
        {
            if ((string)record.GetGridValue(row, (int)JewelPlanRefRec.JewelId) == jewelId)
                yield return ((int)record.GetGridValue(row, (int)JewelPlanRefRec.PageNo), (int)record.GetGridValue(row, (int)JewelPlanRefRec.UsedAmount));
        }
    }

    /// <summary>The names of the plans in which a jewel lies.</summary>
    public static string[] GetEquipedName(string Id) => [.. UsesOf(Id).Where(static use => use.PageNo >= 0).Select(static use => JewelEquipContainer.GetName(use.PageNo))];

    /// <summary>Whether the player can pay for a draw; else he is told.</summary>
    public static bool CanDrawJewel(JewelDrawType jewelDrawType)
    {
        if (Array.Find(JewelDatabase.current.draws, draw => draw.type == jewelDrawType) is not { } draw) return false;
        var currency = CapitalName.Get(draw.capitalType);
        if (draw.capital == 0 || GetCapital(currency) >= draw.capital) return true;
        PopInfoWindow.ShowInfo(TextManager.GetText("Lack_" + currency));
        return false;
    }

    public static long GetCapital(string prop) => Player is { } player ? (long)player.QueryAttr(prop) : 0;
}
