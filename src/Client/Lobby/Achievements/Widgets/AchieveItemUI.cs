/*
 * Shows one achievement in one of three states: a slider while in progress, a button when it can
 * be completed, a sign when it is complete. A press locks the button and raises onGetClick; the
 * item does not change the achievement itself. The next Refresh unlocks the button, or WaitCD does
 * so if none comes in time.
 */
namespace Skarn.Client;

/// <summary>An achievement: how far the player is, and what it brings.</summary>
[FindsControls]
public sealed class AchieveItemUI : Component
{
    /// <summary>Seconds after which an answer counts as lost.</summary>
    const float LongestWait = 10;

    /// <summary>
    /// Reward views only display, so they are prepared with an empty action when cloned.
    /// </summary>
    readonly ViewPool<AchieveRewardItemUI> m_rewards = new();
    Routine? m_Wait;

    public Label nameText = null!, descText = null!, progressText = null!, getText = null!;
    public Slider progressSlider = null!;
    public Rect rewardRoot = null!;
    public AchieveRewardItemUI rewardItemPrefab = null!;
    public Node completeSign = null!;
    public Button getButton = null!;

    public event Action<AchieveData>? onGetClick;

    public AchieveData? m_data { get; private set; }

    protected override void OnCreated() => getButton.onClick += Get;

    public void Refresh(AchieveData data, Color labelColor)
    {
        m_data = data;
        nameText.text = TextManager.GetText(data.title);
        descText.text = TextManager.GetText(data.desc);
        progressSlider.Node.Active = data.order == AchieveData.Order.inProgress;
        progressSlider.Show(data.curValue, data.maxValue, labelColor);
        progressText.text = $"{data.curValue}/{data.maxValue}";

        // The view may now show another achievement. A wait left running could unlock its button
        // too early, and the lock of the old one would remain.
        StopWaiting();
        completeSign.Active = data.order == AchieveData.Order.complete;
        getButton.Node.Active = data.order == AchieveData.Order.canComplete;
        getText.text = TextManager.GetText(data.order switch
        {
            AchieveData.Order.complete => "已达成",
            AchieveData.Order.canComplete => "达成",
            _ => "未达成",
        });

        m_rewards.HideAll();
        // Rewards without an item are passed over and leave no gap.
        foreach (var reward in data.rewards)
            if (reward.item != null) m_rewards.Take(rewardItemPrefab, rewardRoot.Node, static _ => { }).Refresh(reward.item, reward.amount);
    }

    void Get()
    {
        // Locked before the event is raised, so a second press cannot send the same request while
        // the first is under way.
        getButton.interactable = false;
        m_Wait = StartRoutine(WaitCD());
        onGetClick?.Invoke(m_data!);
    }

    Steps WaitCD()
    {
        yield return Wait.Seconds(LongestWait);
        getButton.interactable = true;
    }

    void StopWaiting()
    {
        m_Wait?.Stop();
        // The button is unlocked here as well, since a stopped routine no longer reaches its last
        // step.
        m_Wait = null;
        getButton.interactable = true;
    }
}
