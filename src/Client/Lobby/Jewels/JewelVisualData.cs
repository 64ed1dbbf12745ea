namespace Skarn.Client;

/// <summary>What a panel of drawn jewels shows of one kind.</summary>
public sealed class JewelVisualData
{
    public Sprite? icon;
    public string name = "";
    public long amount = 1;
    public string amountFormatString = "{0}";
}
