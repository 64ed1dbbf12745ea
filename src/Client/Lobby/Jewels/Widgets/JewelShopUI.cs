/*
 * Adds prices and two buttons to the jewel panel, and hands the current jewel to the listeners,
 * who buy or sell. The buttons rely on Refresh having brought a jewel first.
 */
namespace Skarn.Client;

/// <summary>The jewel that is chosen in the bag, with its prices.</summary>
public sealed class JewelShopUI : JewelUI
{
    public Button buyButton = null!, sellButton = null!;
    public Label buyPriceText = null!, sellPriceText = null!;

    public event Action<Jewel>? onBuyEvent;
    public event Action<Jewel>? onSellEvent;

    protected override void OnCreated()
    {
        base.OnCreated();
        buyButton.onClick += () => onBuyEvent?.Invoke(jewel!);
        sellButton.onClick += () => onSellEvent?.Invoke(jewel!);
    }

    public override void Refresh(Jewel? jewel)
    {
        base.Refresh(jewel);
        if (jewel == null) return;
        buyPriceText.text = jewel.data.buyPrice.ToString();
        sellPriceText.text = jewel.data.sellPrice.ToString();
        // This asks amount, not freeAmount, so a jewel with no free copy can still be sold.
        sellButton.interactable = jewel.amount > 0;
    }
}
