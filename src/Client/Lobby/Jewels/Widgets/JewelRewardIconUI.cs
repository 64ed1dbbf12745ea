/*
 * Fills one reward cell from a picture and text keys, and passes over each control that is not
 * set.
 */
namespace Skarn.Client;

/// <summary>One of the jewels that a draw has brought.</summary>
public sealed class JewelRewardIconUI : Component
{
    public Image? iconImage;
    public Label? nameText, amountText;

    public void Refresh(Sprite? icon, string name)
    {
        // Without an icon the former picture stays.
        if (icon != null) iconImage?.sprite = icon;
        nameText?.text = TextManager.GetText(name);
    }

    public void SetAmount(string formatString, long amount) => amountText?.text = TextManager.GetText(formatString, amount);
}
