/*
 * Turns the summed properties of a plan into one bar for each line of text. Refresh adds bars as
 * they are needed and keeps them for later plans; the two buttons only raise events.
 */
namespace Skarn.Client;

/// <summary>What all jewels of a plan give together.</summary>
public sealed class JewelEquipOpUI : JewelEquipBaseUI
{
    readonly List<JewelPropItemUI> barList = [];

    public JewelPropItemUI propBar = null!;
    public Rect content = null!;
    public Button? allUnequipButton, bagButton;
    /// <summary>Shown while the plan is empty.</summary>
    public Node? nothing;

    public event Action? onAllUnequipEvent;
    public event Action? onBagEvent;

    protected override void OnCreated()
    {
        allUnequipButton?.onClick += () => onAllUnequipEvent?.Invoke();
        bagButton?.onClick += () => onBagEvent?.Invoke();
    }

    public override void Refresh(JewelEquip? equip)
    {
        base.Refresh(equip);
        if (equip == null) return;
        var lines = JewelData.PropertyItem.GetPropertyText(JewelType.None, [.. equip.allJewelProperties]);
        // A plan that gives nothing has nothing to take out.
        allUnequipButton?.interactable = lines.Count > 0;
        nothing?.Active = lines.Count == 0;
        while (barList.Count < lines.Count) barList.Add(propBar.Node.Clone(content.Node).Get<JewelPropItemUI>()!);
        // Bars left from a fuller plan are hidden, not destroyed: with 5 bars and 3 lines, 0 to 2
        // are filled and 3 and 4 switched off.
        for (var i = 0; i < barList.Count; i++)
        {
            barList[i].Node.Active = i < lines.Count;
            if (i < lines.Count) barList[i].SetProp(lines[i]);
        }
    }
}
