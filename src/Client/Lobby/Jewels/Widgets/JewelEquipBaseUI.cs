/*
 * Holds the plan that a widget shows and fills the name and level labels it has; derived widgets
 * call this Refresh first and then add their own.
 */
namespace Skarn.Client;

/// <summary>What tells of one plan.</summary>
[FindsControls]
public abstract class JewelEquipBaseUI : Component
{
    public Label? nameText, levelText;

    public JewelEquip? equip { get; private set; }

    public void Show() => Node.Active = true;

    public void Close() => Node.Active = false;

    public virtual void Refresh(JewelEquip? equip)
    {
        this.equip = equip;
        if (equip == null) return;
        // Before the texts, which read allJewelLevel from the plan.
        equip.Count();
        nameText?.text = TextManager.WithoutTags(equip.name);
        levelText?.text = TextManager.GetText("JewelPlanLevel", equip.allJewelLevel);
    }
}
