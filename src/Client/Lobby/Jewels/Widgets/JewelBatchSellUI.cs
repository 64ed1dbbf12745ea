/*
 * Lists the levels found in the bag and offers the chosen ones for sale. Refresh makes a row for
 * each level, each row reports its choice back to renew the total, and Sell checks the choice
 * before it raises onSellEvent. The sale itself is left to the listener.
 */
namespace Skarn.Client;

/// <summary>Sells whole levels at once.</summary>
[FindsControls]
public sealed class JewelBatchSellUI : Component
{
    /// <summary>Too dear to be sold by the dozen.</summary>
    const int KeptLevel = 4;

    readonly List<JewelBatchSellItemUI> m_items = [];

    public JewelBatchSellItemUI template = null!;
    public Rect itemRoot = null!;
    public Button closeButton = null!, sellButton = null!;
    public Label priceText = null!;

    /// <summary>The levels, and what they bring.</summary>
    public event Action<int[], int>? onSellEvent;

    IEnumerable<JewelBatchSellItemUI> Chosen => m_items.Where(static item => item.Selected);

    /// <summary>
    /// Added up anew at each reading; 0 while nothing is chosen.
    /// </summary>
    int AllPrice => Chosen.Sum(static item => item.instance.price);

    protected override void OnCreated()
    {
        closeButton.onClick += Close;
        sellButton.onClick += Sell;
    }

    public void Show() => Node.Active = true;

    public void Close() => Node.Active = false;

    public void Refresh(JewelContainer bag)
    {
        // Each level once, in rising order and without the kept one: jewels of levels 3, 1, 4, 1
        // give 1, 3.
        int[] levels = [.. bag.GetJewels().Select(static jewel => jewel.data.level).Distinct().Where(static level => level != KeptLevel).Order()];
        while (m_items.Count < levels.Length)
        {
            var item = template.Node.Clone(itemRoot.Node).Get<JewelBatchSellItemUI>()!;
            // Hooked before the row's first Refresh, which sets Selected and so already writes the
            // total.
            item.onSelectChanged += () => priceText.text = AllPrice.ToString();
            m_items.Add(item);
        }
        foreach (var (item, level) in m_items.Zip(levels)) item.Refresh(bag, level);
    }

    void Sell()
    {
        // Must be asked before the price, which is also 0 when nothing is chosen and would bring
        // up the other message. Levels 1 and 3 worth 20 and 50 pass both checks and are sent as
        // [1, 3] and 70.
        if (!Chosen.Any()) PopInfoWindow.ShowInfo(TextManager.GetText("JewelCantSelect"));
        else if (AllPrice <= 0) PopInfoWindow.ShowInfo(TextManager.GetText("HaveNoJewelSell"));
        else onSellEvent?.Invoke([.. Chosen.Select(static item => item.level)], AllPrice);
    }
}
