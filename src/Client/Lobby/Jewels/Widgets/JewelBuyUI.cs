/*
 * Lets the player set an amount for one jewel and passes the jewel on when it is bought. The
 * amount lives in the Jewel, not here: the buttons change it there, and RefreshBuyAmount shows
 * what came of it. Refresh with a jewel must come before any button is pressed.
 */
namespace Skarn.Client;

/// <summary>Asks how many to buy.</summary>
public sealed class JewelBuyUI : JewelUI
{
    public Button subAmountButton = null!, addAmountButton = null!, maxAmountButton = null!, buyButton = null!;
    public Label buyPriceText = null!, buyAmountText = null!, buyAllPriceText = null!;
    [TextKey] public string buyPriceFormatString = "JewelPriceEach";

    public event Action<Jewel>? onBuyEvent;

    protected override void OnCreated()
    {
        base.OnCreated();
        subAmountButton.onClick += () => Change(static jewel => jewel.AddBuyAmount(-1));
        addAmountButton.onClick += () => Change(static jewel => jewel.AddBuyAmount(1));
        maxAmountButton.onClick += () => Change(static jewel => jewel.MaxBuyAmount());
        buyButton.onClick += Buy;
    }

    void Change(Action<Jewel> change)
    {
        change(jewel!);
        RefreshBuyAmount(jewel!);
    }

    void Buy()
    {
        // When nothing more can be bought the player is told so and the dialog closes, without an
        // event.
        if (jewel!.buyMaxAmount > 0)
        {
            onBuyEvent?.Invoke(jewel);
            return;
        }
        PopInfoWindow.ShowInfo(TextManager.GetText("HadMaxCantBuy"));
        Close();
    }

    public override void Refresh(Jewel? jewel)
    {
        base.Refresh(jewel);
        if (jewel == null) return;
        // Before the amount is shown, so that the texts tell what it leaves.
        jewel.Clear();
        buyPriceText.text = TextManager.GetText(buyPriceFormatString, jewel.data.buyPrice);
        RefreshBuyAmount(jewel);
    }

    /// <summary>
    /// Both texts come from the same amount: 4 at a price of 30 show 4 and 120.
    /// </summary>
    void RefreshBuyAmount(Jewel jewel)
    {
        buyAmountText.text = jewel.buyAmount.ToString();
        buyAllPriceText.text = (jewel.data.buyPrice * jewel.buyAmount).ToString();
    }
}
