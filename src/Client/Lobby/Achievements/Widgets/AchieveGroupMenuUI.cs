/*
 * Adds a foldable list of sub menus to a menu line. A click toggles the list and then raises
 * onClick; the window answers by calling Select on its menus, which folds those that do not hold
 * the chosen group. Fold is the one place that sets the state, the list and the arrow together.
 */
using System.Numerics;

namespace Skarn.Client;

/// <summary>A group with smaller ones inside folds them out when it is chosen, and in when it is chosen again.</summary>
public sealed class AchieveGroupMenuUI : AchieveSubGroupMenuUI
{
    readonly ViewPool<AchieveSubGroupMenuUI> m_subMenus = new();

    public AchieveSubGroupMenuUI subMenuPrefab = null!;
    public Rect subMenuRoot = null!;
    public Node arrowImg = null!;

    public bool m_subMenuIsOn { get; private set; }

    protected override void Click()
    {
        ToggleSubMenusShow();
        base.Click();
    }

    public void ToggleSubMenusShow() => Fold(!m_subMenuIsOn);

    public void ResetToDefault() => Fold(false);

    void Fold(bool isOn)
    {
        // A group without sub groups stays folded. Folding in does not read m_data, so it also
        // works before the first Refresh.
        m_subMenuIsOn = isOn && m_data!.hasSubGroup;
        subMenuRoot.Node.Active = m_subMenuIsOn;
        arrowImg.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, m_subMenuIsOn ? -MathF.PI / 2 : 0);
    }

    public override void Refresh(AchieveGroup data)
    {
        base.Refresh(data);
        arrowImg.Active = data.hasSubGroup;
        m_subMenus.HideAll();
        // A sub menu's click is passed on through this menu's own onClick, so the window needs to
        // listen to the top menus only.
        foreach (var group in data.subGroups.OfType<AchieveGroup>()) m_subMenus.Take(subMenuPrefab, subMenuRoot.Node, menu => menu.onClick += Choose).Refresh(group);
        // Applies the present state to the new group, which closes the list if that group has no
        // sub groups.
        Fold(m_subMenuIsOn);
    }

    public override void Select(AchieveGroup? shown)
    {
        base.Select(shown);
        foreach (var menu in m_subMenus.shown) menu.Select(shown);
        // Those of another group would be in the way.
        if (shown != m_data && !m_subMenus.shown.Any(menu => menu.m_data == shown)) ResetToDefault();
    }
}
