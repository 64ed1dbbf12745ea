/*
 * Shows a group as a card with its progress and reports clicks with the group that was last given
 * to Refresh. The slider helper beside it also serves the items of single achievements.
 */
namespace Skarn.Client;

/// <summary>How far the player is in a group.</summary>
[FindsControls]
public sealed class AchieveGroupItemUI : Component
{
    public Label nameText = null!, progressText = null!;
    public Image iconImage = null!;
    public Slider progressSlider = null!;
    public Button button = null!;

    public event Action<AchieveGroup>? onClick;

    public AchieveGroup? m_data { get; private set; }

    /// <summary>
    /// Reads m_data at the time of the click, so a card that is used again reports its present
    /// group.
    /// </summary>
    protected override void OnCreated() => button.onClick += () => onClick?.Invoke(m_data!);

    public void Refresh(AchieveGroup data)
    {
        m_data = data;
        nameText.text = TextManager.GetText(data.title);
        iconImage.sprite = data.icon;
        progressSlider.Show(data.curPoint, data.maxPoint, data.labelColor);
        progressText.text = $"{data.curPoint}/{data.maxPoint}";
    }
}

static class AchieveSlider
{
    /// <summary>
    /// The range is assigned before the value, from left to right, so the value meets the new
    /// limits and not those of the group shown before.
    /// </summary>
    public static void Show(this Slider slider, int value, int maxValue, Color color)
    {
        (slider.minValue, slider.maxValue, slider.value) = (0, maxValue, value);
        slider.fillRect?.Node.Get<Image>()?.color = color;
    }
}
