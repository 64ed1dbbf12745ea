/*
 * Keeps a view for each slot index and one chosen slot. A click goes through OnClickSlot, which
 * moves the choice and then raises onClickSlot for an empty slot or onClickJewel for a filled one.
 * SelectNextCanUesJewelSlot takes the same path, so listeners cannot tell it from a click.
 * ClearSelect drops the choice and raises onCancelClickJewel.
 */
namespace Skarn.Client;

/// <summary>The board with the slots of the edited plan, of which one can be chosen.</summary>
[FindsControls]
public sealed class JewelEquipUI : Component
{
    /// <summary>
    /// By slot index, so that another plan reuses the views made for the first.
    /// </summary>
    readonly Dictionary<int, JewelSlotUI> slotDicts = [];
    JewelEquip? m_equip;
    JewelSlot? curJewelSlot;

    public JewelSlotUI template = null!;
    public Rect slotRoot = null!;

    public event Action<JewelSlot>? onClickSlot;
    public event Action<JewelSlot>? onClickJewel;
    public event Action? onCancelClickJewel;

    public void Show() => Node.Active = true;

    public void Close() => Node.Active = false;

    public JewelSlotUI? GetSlotUI(int index) => slotDicts.GetValueOrDefault(index);

    /// <summary>
    /// Null leaves the board as it is. Of the locked slots only those with the lowest needed level
    /// are announced: with 8, 8 and 12 these are the two at 8.
    /// </summary>
    public void Refresh(JewelEquip? equip)
    {
        if (equip == null) return;
        m_equip = equip;
        foreach (var slot in equip.slots)
        {
            if (!slotDicts.TryGetValue(slot.index, out var view))
            {
                slotDicts[slot.index] = view = template.Node.Clone(slotRoot.Node).Get<JewelSlotUI>()!;
                view.onClick += OnClickSlot;
            }
            view.Refresh(slot);
        }
        // Those that open next say when.
        foreach (var next in equip.slots.Where(static slot => slot.locked).GroupBy(static slot => slot.data.needLevel).OrderBy(static group => group.Key).Take(1).SelectMany(static group => group))
            GetSlotUI(next.index)!.NextLevelOpen();
    }

    void OnClickSlot(JewelSlot slot)
    {
        // Before the events, so that listeners find the new slot already chosen.
        SelectJewelSlot(slot);
        if (slot.empty) onClickSlot?.Invoke(slot);
        else onClickJewel?.Invoke(slot);
    }

    void SelectJewelSlot(JewelSlot? slot)
    {
        // The old one is let go first; the other way round, choosing the same slot again would
        // leave it unmarked.
        if (curJewelSlot != null) GetSlotUI(curJewelSlot.index)?.Select = false;
        curJewelSlot = slot;
        if (slot != null) GetSlotUI(slot.index)?.Select = true;
    }

    public void ClearSelect()
    {
        SelectJewelSlot(null);
        onCancelClickJewel?.Invoke();
    }

    /// <summary>The next free one, if there is one of the same type that; none when the player has let go of the slot meanwhile.</summary>
    public void SelectNextCanUesJewelSlot()
    {
        if (curJewelSlot is not { } current || m_equip == null) return;
        var slots = m_equip.slots;
        var place = Array.IndexOf(slots, current);
        // Searches from behind the current slot round to itself: of six slots with the third
        // chosen, the places come as 3, 4, 5, 0, 1, 2. A slot not in this plan has place -1, and
        // the search then starts at the front.
        var free = slots[(place + 1)..].Concat(slots[..(place + 1)]).Where(static slot => slot is { empty: true, locked: false }).ToList();
        // The same type wins even if another free slot comes sooner.
        if ((free.Find(slot => slot.type == current.type) ?? free.FirstOrDefault()) is { } next) OnClickSlot(next);
        else ClearSelect();
    }
}
