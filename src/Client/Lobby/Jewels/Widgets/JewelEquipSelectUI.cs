/*
 * Shows a row for each plan and hands the clicks of the rows on to its own events. Refresh fills
 * all rows and marks the plan being edited; RefreshName renews a single row after a change of
 * name.
 */
namespace Skarn.Client;

/// <summary>All plans.</summary>
[FindsControls]
public sealed class JewelEquipSelectUI : Component
{
    readonly List<JewelEquipSelectItemUI> m_items = [];

    public JewelEquipSelectItemUI template = null!;
    public Rect itemRoot = null!;
    public Button closeButton = null!;

    public event Action<JewelEquip>? onEditorBtnClick;
    public event Action<JewelEquip>? onChangeNameClick;

    protected override void OnCreated() => closeButton.onClick += Close;

    public void Show() => Node.Active = true;

    public void Close() => Node.Active = false;

    public void Refresh(JewelEquip[] equips, int curEquipIndex)
    {
        // Only the missing rows are made, and they are hooked up here alone, so a later Refresh
        // does not make a click count twice.
        for (var i = m_items.Count; i < equips.Length; i++)
        {
            var item = template.Node.Clone(itemRoot.Node).Get<JewelEquipSelectItemUI>()!;
            item.onEditorBtnClick += equip => onEditorBtnClick?.Invoke(equip);
            item.onChangeNameClick += equip => onChangeNameClick?.Invoke(equip);
            m_items.Add(item);
        }
        foreach (var (item, equip) in m_items.Zip(equips))
        {
            item.Refresh(equip);
            // Compared by the plan's own index, not by its place in the list.
            item.Editoring = equip.index == curEquipIndex;
        }
    }

    /// <summary>
    /// A plan that has no row is passed over.
    /// </summary>
    public void RefreshName(JewelEquip? equip) => m_items.Find(item => item.equip == equip)?.Refresh(equip);
}
