/*
 * Shows one gift by icon, quality effect and amount, and greys it once taken.
 */
namespace Skarn.Client;

/// <summary>Something that lies in a letter.</summary>
[FindsControls]
public sealed class AppendixItem : BaseEffectIconUI
{
    static readonly Color Taken = new(0.6f, 0.6f, 0.6f);

    public Label? amountText;

    public void RefreshContent(NetLetterInfo.Appendix appendix, bool isTaken)
    {
        amountText?.text = appendix.amount.ToString();
        SetIcon(ToolItemDataSet.GetToolItemIcon(appendix.id), ToolItemDataSet.GetItemQualityEffect(appendix.id));
        scrollImage?.color = isTaken ? Taken : Color.White;
        // Must follow SetIcon, which is given the effect anew each time.
        if (isTaken) CloseEffect();
    }
}
