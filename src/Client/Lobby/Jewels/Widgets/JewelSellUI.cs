/*
 * Serves one panel for two kinds of sale, told apart by levelTypes: empty means the single jewel,
 * filled means whole levels. Refresh and BatchSellRefresh each set that field together with
 * picture, text and price. The button reads it at the click to choose the event, and the listeners
 * do the selling.
 */
namespace Skarn.Client;

/// <summary>Asks before a jewel, or whole levels, are sold.</summary>
public sealed class JewelSellUI : JewelUI
{
    int[] levelTypes = [];

    public Label sellText = null!, sellPriceText = null!;
    public Button sellButton = null!;
    /// <summary>Only one jewel has a picture.</summary>
    public Node picture = null!;
    [TextKey] public string equipedSellFormatString = "JewelSellFromPlans";     // {0} is the jewel, {1} the plans that lose it.
    [TextKey] public string emptySellFormatString = "JewelSellOne";
    [TextKey] public string batchSellFormatString = "JewelSellLevels";

    public event Action<Jewel>? onSellEvent;
    public event Action<int[]>? onBatchSellEvent;

    protected override void OnCreated()
    {
        base.OnCreated();
        sellButton.onClick += () =>
        {
            if (levelTypes.Length > 0) onBatchSellEvent?.Invoke(levelTypes);
            else onSellEvent?.Invoke(jewel!);
        };
    }

    public override void Refresh(Jewel? jewel)
    {
        base.Refresh(jewel);
        if (jewel == null) return;
        levelTypes = [];
        picture.Active = true;
        // With no free copy, the text names the plans found by the jewel's ID, without their tags.
        sellText.text = jewel.freeAmount > 0
            ? TextManager.GetText(emptySellFormatString, jewel.data.GetTitleText())
            : TextManager.GetText(equipedSellFormatString, jewel.data.GetTitleText(), TextManager.WithoutTags(string.Join(", ", JewelInstance.GetEquipedName(jewel.data.ID))));
        sellPriceText.text = jewel.data.sellPrice.ToString();
    }

    public void BatchSellRefresh(int[] levels, int price)
    {
        // Kept as given and must not be empty, or the button takes the single path. Only the text
        // is sorted: [3, 1] reads "1, 3".
        levelTypes = levels;
        picture.Active = false;
        sellText.text = TextManager.GetText(batchSellFormatString, string.Join(", ", levels.Order()));
        sellPriceText.text = price.ToString();
    }
}
