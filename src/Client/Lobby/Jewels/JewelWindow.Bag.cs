/*
 * Connects the panels of the bag page and sends purchases and sales to the server. A chosen jewel
 * opens the shop panel, which leads to the panel for buying or selling, and from there to
 * BuyJewel, SellJewel or SellJewelAll. None of these touches an amount: new counts enter the bag
 * in OnBagAmountChange and OnBagUsedAmountChange, which then redraw the jewel.
 */
using Skarn.Net;

namespace Skarn.Client;

// The bag, where jewels are bought and sold.
public sealed partial class JewelWindow
{
    /// <summary>
    /// Handlers are only added here, so a second call on the same panels would send each purchase
    /// or sale twice.
    /// </summary>
    void ConnectBag()
    {
        m_jewelBagUI.onSelect += jewel =>
        {
            m_jewelShopUI.Show();
            m_jewelShopUI.Refresh(jewel);
        };
        m_jewelBagUI.onBatchSell += () =>
        {
            m_jewelBatchSellUI.Show();
            m_jewelBatchSellUI.Refresh(m_instance.bag);
        };
        m_jewelShopUI.onBuyEvent += jewel =>
        {
            m_jewelBuyUI.Show();
            m_jewelBuyUI.Refresh(jewel);
        };
        m_jewelShopUI.onSellEvent += jewel =>
        {
            m_jewelSellUI.Show();
            m_jewelSellUI.Refresh(jewel);
        };
        m_jewelBatchSellUI.onSellEvent += (levels, price) =>
        {
            m_jewelSellUI.Show();
            m_jewelSellUI.BatchSellRefresh(levels, price);
        };
        m_jewelBuyUI.onBuyEvent += BuyJewel;
        m_jewelSellUI.onSellEvent += SellJewel;
        m_jewelSellUI.onBatchSellEvent += SellJewelAll;
    }

    void EnterBag()
    {
        // While slots are filled the amounts are those of one plan.
        m_instance.jewels = null;
        // Brings back the totals over all plans, which GetCurEquipJewelDatas has overwritten in
        // the shared jewels. It has to come before the bag is shown.
        m_instance.bag.RefreshAllJewelAmount();
        m_jewelBagUI.Show();
        m_jewelShopUI.Close();
        m_jewelBuyUI.Close();
        m_jewelSellUI.Close();
        m_jewelBatchSellUI.Close();
        Net.RefreshJewelMark(NetJewelInfo.JewelMark.receiveItemJewel, false);
    }

    void BuyJewel(Jewel jewel)
    {
        m_jewelBuyUI.Close();
        // The cast makes the product 64 bits wide, so it cannot overflow an int. Having just
        // enough will do: 3 jewels at 50 need 150 pieces.
        if (JewelInstance.GetCapital(CapitalName.jewelPiece) < (long)jewel.buyAmount * jewel.data.buyPrice) PopInfoWindow.ShowInfo(TextManager.GetText("LackJewel"));
        else Net.BuyJewel(jewel.data.ID, jewel.buyAmount);
    }

    void SellJewel(Jewel jewel)
    {
        m_jewelSellUI.Close();
        if (jewel.amount < 1) PopInfoWindow.ShowInfo(TextManager.GetText("HaveNoJewelSell"));
        else Net.SellJewel(jewel.data.ID);
    }

    void SellJewelAll(int[] levels)
    {
        m_jewelSellUI.Close();
        Net.SellJewelAll(levels, isDone =>
        {
            // The answer comes later, when the panel may be gone.
            if (isDone && m_jewelBatchSellUI) m_jewelBatchSellUI.Refresh(m_instance.bag);
        });
    }

    void OnBagAmountChange(string jewelId, int amount)
    {
        m_instance.bag.AmountChange(jewelId, amount);
        RefreshJewel(jewelId);
    }

    void OnBagUsedAmountChange(string jewelId, int usedAmount)
    {
        // The list for a slot has the amounts of its plan, which come by themselves.
        if (m_instance.jewels == null) m_instance.bag.UsedAmountChange(jewelId, usedAmount);
        RefreshJewel(jewelId);
    }

    void RefreshJewel(string jewelId)
    {
        // On other pages the count is stored but nothing is drawn; EnterBag reads all counts again
        // anyway.
        if (CurrentPage != PageType.Bag || m_instance.bag.GetJewel(jewelId) is not { } jewel) return;
        m_jewelBagUI.Refresh(jewel);
        if (m_jewelShopUI.jewel == jewel) m_jewelShopUI.Refresh(jewel);
    }
}
