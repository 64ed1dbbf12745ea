namespace Skarn.Client;

/// <summary>What an achievement brings. Pressing it tells more.</summary>
[FindsControls]
public sealed class AchieveRewardItemUI : BaseItemDescription
{
    public Image iconImage = null!;
    public Label amountText = null!;

    public void Refresh(ToolItemData data, int amount)
    {
        IconSprite = iconImage.sprite = data.GetIcon();
        Title = ToolItemDataSet.GetToolItemTitle(data.id);
        Description = ToolItemDataSet.GetToolItemDescription(data.id, amount);
        // There is only one of each title.
        amountText.text = data is AddTitleItemData ? "" : amount.ToString();
    }
}
