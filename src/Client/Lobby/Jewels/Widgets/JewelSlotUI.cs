namespace Skarn.Client;

/// <summary>A slot on the board.</summary>
[FindsControls]
public sealed class JewelSlotUI : BaseEffectIconUI, IPointerClick
{
    JewelSlot? m_slot;

    public Image backImage = null!, lockImage = null!;
    public Label needLevelText = null!;
    /// <summary>Shown around the chosen slot, and over one that is locked.</summary>
    public Node select = null!, cover = null!;
    [TextKey] public string unlockTips = "JewelSlotLocked";     // {0} is the player's level that opens it.

    public event Action<JewelSlot>? onClick;

    public bool Select { set => select.Active = value; }

    public void Refresh(JewelSlot slot)
    {
        m_slot = slot;
        var data = slot.data;
        backImage.sprite = data.backIcon;
        SetIcon(slot.jewel?.data.icon, slot.jewel == null ? null : JewelDatabase.GetJewelMaterial(slot.jewel.data.ID));
        if (slot.empty) CloseIcon();
        cover.Active = slot.locked;
        lockImage.Enabled = true;
        lockImage.sprite = data.lockIcon;
        needLevelText.text = "";
    }

    /// <summary>Tells when it opens, in place of the lock.</summary>
    public void NextLevelOpen()
    {
        lockImage.Enabled = false;
        needLevelText.text = m_slot!.data.GetNeedLevelString();
    }

    public void OnPointerClick(PointerEvent pointer) => Click();

    public void Click()
    {
        if (m_slot == null) return;
        if (m_slot.locked) PopInfoWindow.ShowInfo(TextManager.GetText(unlockTips, m_slot.data.needLevel));
        else onClick?.Invoke(m_slot);
    }
}
