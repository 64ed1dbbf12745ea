/*
 * Runs the page on which plans are edited: a board of slots, one panel beside it, and dialogs to
 * choose or rename a plan. Clicks lead through the Show methods to a request, and the board stays
 * as it is until OnEnchaseJewel or OnUnenchaseJewel brings the result, redraws the plan and picks
 * the next panel. The plan at m_instance.equipIndex is the one being edited, and m_instance.jewels
 * is set while a jewel is being chosen for a slot.
 */
namespace Skarn.Client;

// The plans: which jewel lies in which slot.
public sealed partial class JewelWindow
{
    void ConnectPlans()
    {
        m_jewelEquipMenuUI.onRename += ShowRename;
        m_jewelEquipMenuUI.onSelect += ShowPlans;
        m_jewelEquipSelectUI.onEditorBtnClick += EditPlan;
        m_jewelEquipSelectUI.onChangeNameClick += ShowRename;
        m_jewelEquipRenameUI.onRename += ChangeJewelPageName;

        m_jewelEquipUI.onClickSlot += ShowSlotChoice;
        m_jewelEquipUI.onClickJewel += ShowJewelOfSlot;
        m_jewelEquipUI.onCancelClickJewel += ShowSums;
        // The target is read when the event comes, not when it is connected, so the jewel goes
        // into the slot the panel has by then.
        m_jewelSlotOpUI.onSelect += jewel => EnchaseJewel(jewel, m_jewelSlotOpUI.target!);
        m_jewelSlotOpUI.onGetEvent += () => menuPages.currentPageIndex = (int)PageType.Draw;
        m_jewelSlotOpUI.clickCloseBtn += m_jewelEquipUI.ClearSelect;
        m_jewelOpUI.onChangeEvent += ShowChange;
        m_jewelOpUI.onUnequipEvent += () => Net.UnenchaseJewel(m_instance.equipIndex, m_jewelOpUI.target!.index);
        m_jewelOpUI.clickCloseBtn += m_jewelEquipUI.ClearSelect;

        m_jewelChangeUI.onSelect += jewel => m_jewelCompareUI.Show(m_jewelOpUI.jewel!, jewel);
        // The slot comes from the panel of the jewel, which is hidden by now but keeps its target.
        // An exchange is the same request as filling an empty slot.
        m_jewelChangeUI.onChange += jewel => EnchaseJewel(jewel, m_jewelOpUI.target!);
        m_jewelChangeUI.onBack += EndChange;
        m_jewelEquipOpUI.onAllUnequipEvent += () => Net.UnenchaseJewelAll(m_instance.equipIndex);
        m_jewelEquipOpUI.onBagEvent += () => menuPages.currentPageIndex = (int)PageType.Bag;
    }

    void EnterEquip()
    {
        // Reads the plan's record again, so the board starts from what the server has.
        var plan = m_instance.currentEquip;
        m_jewelEquipMenuUI.Refresh(plan);
        m_jewelEquipUI.Refresh(plan);
        m_jewelEquipUI.Show();
        m_jewelCompareUI.Close();
        m_jewelEquipUI.ClearSelect();
    }

    /// <summary>One of the panels beside the board.</summary>
    void ShowBeside(Component panel)
    {
        // Just the given panel stays active. The handlers below look at Node.Active to tell which
        // step the player is at, so these panels should be switched here.
        foreach (var other in (Component[])[m_jewelEquipOpUI, m_jewelSlotOpUI, m_jewelOpUI, m_jewelChangeUI]) other.Node.Active = other == panel;
    }

    void ShowSums()
    {
        // Ends the choice: RefreshUsedAmount now ignores changes, and OnBagUsedAmountChange stores
        // the totals again.
        m_instance.jewels = null;
        m_jewelEquipOpUI.Refresh(m_instance.currentEquip);
        ShowBeside(m_jewelEquipOpUI);
    }

    void ShowSlotChoice(JewelSlot slot)
    {
        ShowBeside(m_jewelSlotOpUI);
        m_jewelSlotOpUI.Show(slot, m_instance.GetCurEquipJewelDatas(slot.type));
    }

    void ShowJewelOfSlot(JewelSlot slot)
    {
        // Called for what it sets, not for its result: the used amounts become those of the edited
        // plan, and later changes to them are accepted.
        m_instance.GetCurEquipJewelDatas(slot.type);
        ShowBeside(m_jewelOpUI);
        m_jewelOpUI.Show(slot);
    }

    void ShowChange(Jewel jewel)
    {
        ShowBeside(m_jewelChangeUI);
        // Leaves out the jewel that is to be replaced. Comparing references is enough, as slots
        // and lists hold the bag's own objects.
        m_jewelChangeUI.Show(m_instance.GetCurEquipJewelDatas(jewel.data.type).Where(other => other != jewel));
        m_jewelEquipUI.Close();
        m_jewelCompareUI.Show(jewel, null);
    }

    void EndChange()
    {
        m_jewelCompareUI.Close();
        m_jewelEquipUI.Show();
        // After an exchange the slot already holds the new jewel, because OnEnchaseJewel updates
        // the plan before it calls EndChange.
        ShowJewelOfSlot(m_jewelOpUI.target!);
    }

    void EnchaseJewel(Jewel jewel, JewelSlot slot) => Net.EnchaseJewel(jewel.data.ID, m_instance.equipIndex, slot.index);

    // ---- all plans

    void ShowPlans()
    {
        // Fills every plan from the record. This is needed because the handlers below keep only
        // the edited plan up to date.
        for (var plan = 0; plan < m_instance.equips.items.Length; plan++) m_instance.GetJewelEquip(plan);
        m_jewelEquipSelectUI.Show();
        m_jewelEquipSelectUI.Refresh(m_instance.equips.items, m_instance.equipIndex);
    }

    void EditPlan(JewelEquip plan)
    {
        m_jewelEquipSelectUI.Close();
        // Must be set before EnterEquip, which finds its plan by this number.
        m_instance.equipIndex = plan.index;
        EnterEquip();
    }

    void ShowRename(JewelEquip plan)
    {
        m_jewelEquipRenameUI.Show();
        m_jewelEquipRenameUI.Refresh(plan);
    }

    /// <summary>
    /// The plan gets its new name in OnPageNameChange, not here. If the request fails, the dialog
    /// stays open.
    /// </summary>
    void ChangeJewelPageName(JewelEquip plan, string name) => Net.ChangeJewelPageName(plan.index, name, isDone =>
    {
        if (isDone && m_jewelEquipRenameUI) m_jewelEquipRenameUI.Close();
    });

    // ---- what the server has changed

    void OnEnchaseJewel(int planNo, int pos, string jewelId)
    {
        // Other plans can be skipped, as ShowPlans and EnterEquip read them from the record before
        // they are shown.
        if (planNo != m_instance.equipIndex) return;
        m_instance.RefreshJewelEquip(planNo, pos, jewelId);
        RefreshPlan();
        if (CurrentPage != PageType.Equip) return;
        // An open change panel means that a jewel was exchanged, so its own panel comes back.
        // Otherwise an empty slot was filled and the board goes on to another.
        if (m_jewelChangeUI.Node.Active) EndChange();
        else m_jewelEquipUI.SelectNextCanUesJewelSlot();
    }

    void OnUnenchaseJewel(int planNo, int pos)
    {
        if (planNo != m_instance.equipIndex) return;
        m_instance.RefreshJewelEquip(planNo, pos, "");
        RefreshPlan();
        if (CurrentPage != PageType.Equip) return;
        // While the sums are shown they are only counted anew. The panel of a jewel gives way to
        // the choice for its slot only if that very slot was emptied; news of another slot leaves
        // it open.
        if (m_jewelEquipOpUI.Node.Active) m_jewelEquipOpUI.Refresh(m_instance.equips.Get(planNo));
        else if (m_jewelOpUI.Node.Active && m_jewelOpUI.target!.index == pos) ShowSlotChoice(m_jewelOpUI.target);
    }

    void RefreshPlan()
    {
        // Get does not read the record, unlike currentEquip, so this draws what the handler has
        // just set.
        var plan = m_instance.equips.Get(m_instance.equipIndex);
        m_jewelEquipMenuUI.Refresh(plan);
        m_jewelEquipUI.Refresh(plan);
    }

    void OnPageNameChange(int planNo, string name)
    {
        var plan = m_instance.equips.ChangeJewelEquipName(planNo, name);
        if (planNo == m_instance.equipIndex) m_jewelEquipMenuUI.Refresh(plan);
        m_jewelEquipSelectUI.RefreshName(plan);
    }

    void OnUsedAmountChange(int planNo, string jewelId, int usedAmount)
    {
        // The amount is stored for any jewel in the current choice, even while another panel is
        // open, but only the slot panel is redrawn. Numbers for other plans give null and change
        // nothing.
        if (m_instance.RefreshUsedAmount(planNo, jewelId, usedAmount) is { } jewel && m_jewelSlotOpUI.Node.Active) m_jewelSlotOpUI.Refresh(jewel);
    }
}
