/*
 * Shows one group's title, icon and sorted achievements, and passes a press on an item's button up
 * through onGetAchieve. It keeps no group, so each change needs another Refresh with the group to
 * show.
 */
namespace Skarn.Client;

/// <summary>All achievements of one group.</summary>
[FindsControls]
public sealed class AchieveGroupShowUI : Component
{
    readonly ViewPool<AchieveItemUI> m_items = new();

    public Label titleText = null!;
    public Image iconImage = null!;
    public ScrollView itemScrollRect = null!;
    public AchieveItemUI itemUIPrefab = null!;

    public event Action<AchieveData>? onGetAchieve;

    public void Refresh(AchieveGroup data)
    {
        titleText.text = TextManager.GetText(data.title);
        iconImage.sprite = data.icon;
        // Gives the views back before they are taken again. Without this the old items would stay
        // in the list beside the new ones.
        m_items.HideAll();
        foreach (var achieve in data.QuerySortedAchieves())
            m_items.Take(itemUIPrefab, itemScrollRect.content!.Node, item => item.onGetClick += OnGetAchieveItem).Refresh(achieve, data.labelColor);
    }

    /// <summary>
    /// Items are bound to this method once, when cloned. It looks up onGetAchieve at the click, so
    /// later subscribers are reached as well.
    /// </summary>
    void OnGetAchieveItem(AchieveData achieve) => onGetAchieve?.Invoke(achieve);
}
