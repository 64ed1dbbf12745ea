/*
 * Fills through AddItem, then copies the server's counts into the same Jewel objects:
 * RefreshAllJewelAmount reads the whole bag record, AmountChange and UsedAmountChange set a single
 * value and pass over an unknown id. A slot that holds one of the objects sees its new counts at
 * once.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>The bag: every kind there is, by id and in the table's order.</summary>
public sealed class JewelContainer
{
    public readonly OrderedDictionary<string, Jewel> items = [];

    public Jewel[] GetJewels(Func<Jewel, bool>? filter = null) => [.. items.Values.Where(filter ?? (static _ => true))];

    public Jewel? GetJewel(string id) => items.GetValueOrDefault(id);

    /// <summary>
    /// A second asset with the same id takes over the place of the first, but with a new Jewel
    /// whose counts start at 0.
    /// </summary>
    public void AddItem(JewelData data) => items[data.ID] = new(data);

    public void Clear() => items.Clear();

    /// <summary>As the server has them. Nothing changes without the player's record.</summary>
    public void RefreshAllJewelAmount()
    {
        if (NetManager.Instance.netMainPlayer?.GetRecord(PlayerRec.player_jewel_bag_rec) is not { } record) return;
        foreach (var (id, jewel) in items)
        {
            // A kind without a row gets 0 for both counts, so nothing old stays behind.
            var row = record.FindRow((int)JewelBagRec.JewelId, id);
            jewel.amount = row < 0 ? 0 : (int)record.GetGridValue(row, (int)JewelBagRec.JewelAmount);
            jewel.usedAmount = row < 0 ? 0 : (int)record.GetGridValue(row, (int)JewelBagRec.JewelUsedAmount);
        }
    }

    public void AmountChange(string id, int amount) => GetJewel(id)?.amount = amount;

    public void UsedAmountChange(string id, int usedAmount) => GetJewel(id)?.usedAmount = usedAmount;
}
