/*
 * Shows one JewelDrawData and reports its type when clicked. Refresh must come first, as both the
 * click and ShowPrice read the stored draw; JewelDrawUI then switches between the price and the
 * free draw.
 */
namespace Skarn.Client;

/// <summary>One way to draw, and its price.</summary>
[FindsControls]
public sealed class JewelDrawBtnUI : Component
{
    JewelDrawData m_draw = null!;

    public Label btnText = null!, timeText = null!, priceText = null!;
    public Button clickBtn = null!;
    /// <summary>The currency's picture.</summary>
    public Node currency = null!;

    public event Action<JewelDrawType>? onClick;

    public string timeTexeValue { set => timeText.text = value; }

    protected override void OnCreated() => clickBtn.onClick += () => onClick?.Invoke(m_draw.type);

    public void Refresh(JewelDrawData draw)
    {
        m_draw = draw;
        btnText.text = TextManager.GetText("JewelDraw_" + draw.type);
        // Starts with the paid price, which needs m_draw set above.
        ShowPrice(isFree: false);
    }

    public void ShowPrice(bool isFree)
    {
        currency.Active = !isFree;
        priceText.text = isFree ? TextManager.GetText("FreePrice") : m_draw.capital.ToString();
    }
}
