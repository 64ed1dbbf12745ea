/*
 * Draws the overview from the whole table: a total, a card for each group and an item for each
 * achievement that can be completed now. Refresh returns the views of both pools and then fills
 * them in one pass over the groups. Clicks are only passed on, through onGroupClick and
 * onGetAchieve, and the window acts on them.
 */
namespace Skarn.Client;

/// <summary>The first page of the achievements: how far the player is with all of them, and every reward that waits.</summary>
[FindsControls]
public sealed class AchieveTotalShowUI : Component
{
    readonly ViewPool<AchieveGroupItemUI> m_groups = new();
    readonly ViewPool<AchieveItemUI> m_items = new();

    public Slider progressSlider = null!;
    public Label progressText = null!, noItem_text = null!;
    public Rect groupRoot = null!, itemRoot = null!;
    public AchieveGroupItemUI groupUIPrefab = null!;
    public AchieveItemUI itemUIPrefab = null!;
    public Node noItem_Icon = null!;

    public event Action<AchieveData>? onGetAchieve;
    public event Action<AchieveGroup>? onGroupClick;

    /// <summary>
    /// The total counts achievements, not rewards. Its slider keeps the lower limit and the colour
    /// it already has, as it belongs to no single group.
    /// </summary>
    public void Refresh(AchieveDatabase data)
    {
        (progressSlider.maxValue, progressSlider.value) = (data.GetMaxAchievementValue(), data.GetCurAchievementValue());
        progressText.text = $"{data.GetCurAchievementValue()}/{data.GetMaxAchievementValue()}";

        m_groups.HideAll();
        m_items.HideAll();
        foreach (var group in data.groups.OfType<AchieveGroup>())
        {
            // A group gets its card even if nothing in it can be taken.
            m_groups.Take(groupUIPrefab, groupRoot.Node, card => card.onClick += OnGroupClick).Refresh(group);
            // Items follow the order of the groups and take their group's colour, so they need no
            // sorting: they are all in the same state.
            foreach (var achieve in group.QueryAchieves(static achieve => achieve.canComplete))
                m_items.Take(itemUIPrefab, itemRoot.Node, item => item.onGetClick += OnGetAchieveItem).Refresh(achieve, group.labelColor);
        }
        // Checked after the loop, when the shown list holds the items of all groups.
        noItem_Icon.Active = m_items.shown.Count == 0;
        noItem_text.text = TextManager.GetText("achieveNoCanReceive");
    }

    void OnGetAchieveItem(AchieveData achieve) => onGetAchieve?.Invoke(achieve);
    void OnGroupClick(AchieveGroup group) => onGroupClick?.Invoke(group);
}
