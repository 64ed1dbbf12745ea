/*
 * Shows the achievements with a menu beside two pages, of which one is active at a time: the
 * overview when m_Group is null, otherwise the page of that group. Clicks in the menu and on the
 * overview's cards end in Choose, and the buttons of the items on both pages end in Claim, which
 * only sends a request. Changes of the table and answers of the server just set m_HasChanged, and
 * OnFrame then redraws the active page once.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>What there is to reach on the island, and the rewards for it.</summary>
public sealed class AchieveWindow : Window
{
    readonly ViewPool<AchieveGroupMenuUI> m_menus = new();
    AchieveDatabase? m_Table;
    AchieveGroup? m_Group;
    bool m_HasChanged;

    public Button overviewButton = null!;
    public Node overviewSign = null!;
    public Rect menuRoot = null!;
    public AchieveGroupMenuUI groupMenuPrefab = null!;
    public AchieveTotalShowUI totalShowUI = null!;
    public AchieveGroupShowUI groupShowUI = null!;

    protected override void OnInit()
    {
        overviewButton.onClick += () => Choose(null);
        totalShowUI.onGroupClick += Choose;
        totalShowUI.onGetAchieve += Claim;
        groupShowUI.onGetAchieve += Claim;
    }

    protected override void OnShow()
    {
        // Kept because a load can replace the current table while the window is open, and OnClose
        // must unsubscribe from the one that was used here.
        m_Table = AchieveDatabase.current;
        m_Table.onChanged += OnChanged;
        NetManager.Instance.regCustomHandler(ServerCustom.achievement, OnAnswer);
        // Choose is subscribed only when a view is cloned, so a menu that is used again does not
        // report a click twice.
        foreach (var group in m_Table.groups.OfType<AchieveGroup>()) m_menus.Take(groupMenuPrefab, menuRoot.Node, menu => menu.onClick += Choose).Refresh(group);
        Choose(null);
    }

    protected override void OnClose()
    {
        m_Table!.onChanged -= OnChanged;
        NetManager.Instance?.unregCustomHandler(ServerCustom.achievement, OnAnswer);
        m_menus.HideAll();
    }

    static void Claim(AchieveData achieve) => NetManager.Instance.SendAchievement(achieve.id);

    /// <summary>None is the overview.</summary>
    void Choose(AchieveGroup? group)
    {
        m_Group = group;
        overviewSign.Active = group == null;
        foreach (var menu in m_menus.shown) menu.Select(group);
        totalShowUI.Node.Active = group == null;
        groupShowUI.Node.Active = group != null;
        // Only a choice resets the scrolling. A redraw after a change goes through Refresh alone
        // and leaves the list where it was.
        groupShowUI.itemScrollRect.verticalPosition = 1;
        Refresh();
    }

    void Refresh()
    {
        // Cleared first, so that a change reported during the redraw is drawn in the next frame.
        m_HasChanged = false;
        if (m_Group == null) totalShowUI.Refresh(m_Table!);
        else groupShowUI.Refresh(m_Group);
    }

    /// <summary>One battle or purchase changes many at once.</summary>
    void OnChanged() => m_HasChanged = true;

    protected override void OnFrame()
    {
        if (m_HasChanged) Refresh();
    }

    /// <summary>What was completed shows itself by the player's record, which comes before.</summary>
    bool OnAnswer(VarList args)
    {
        if (!args.GetBoolean(1)) PopInfoWindow.ShowInfo(TextManager.GetText("AchieveRefused"));
        // Needed after a refusal too: the redraw ends the wait of the pressed button, which would
        // otherwise stay locked until its time runs out.
        m_HasChanged = true;
        return true;
    }
}
