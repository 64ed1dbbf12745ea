/*
 * Ties the jewel model to its widgets and to the server. OnInit makes the JewelInstance and hooks
 * the widgets' events to requests; OnShow starts listening to NetJewelInfo, and OnClose undoes
 * that. A change of page runs through OnPageChanged, which first clears what the last page may
 * have left open and then enters the new one. PlayerWatch calls ReadAll, which refreshes the model
 * before the page is entered again.
 */
namespace Skarn.Client;

/// <summary>
/// Plans, bag and draws of jewels. The widgets only show and ask; this window asks the server, and what it hears of changes it writes into
/// the model and the widgets.
/// </summary>
public sealed partial class JewelWindow : Window
{
    /// <summary>
    /// The numbers are the page indices of menuPages and are cast in both directions, so they must
    /// follow the order of its pages.
    /// </summary>
    enum PageType { Equip = 0, Bag = 1, Draw = 2 }

    // Of what changes while the connection is broken nobody tells: after it all is read anew.
    readonly PlayerWatch m_player;
    JewelInstance m_instance = null!;

    public PageContainer menuPages = null!;
    /// <summary>Hides while the stage of the draws is to be seen.</summary>
    public Node background = null!;
    // Marks on the ways to draws and bag.
    public UIComponent jewelshp = null!, jewelbag = null!;
    public JewelEquipMenuUI m_jewelEquipMenuUI = null!;
    public JewelEquipUI m_jewelEquipUI = null!;
    public JewelEquipOpUI m_jewelEquipOpUI = null!;
    public JewelEquipSelectUI m_jewelEquipSelectUI = null!;
    public JewelEquipRenameUI m_jewelEquipRenameUI = null!;
    public JewelSlotOpUI m_jewelSlotOpUI = null!;
    public JewelOpUI m_jewelOpUI = null!;
    public JewelChangeUI m_jewelChangeUI = null!;
    public JewelCompareUI m_jewelCompareUI = null!;
    public JewelBagUI m_jewelBagUI = null!;
    public JewelShopUI m_jewelShopUI = null!;
    public JewelBuyUI m_jewelBuyUI = null!;
    public JewelSellUI m_jewelSellUI = null!;
    public JewelBatchSellUI m_jewelBatchSellUI = null!;
    public JewelDrawUI m_jewelDrawUI = null!;

    static NetJewelInfo Net => NetJewelInfo.Instance;

    /// <summary>
    /// The callback ignores the player it is given, since it reads the whole model and not one
    /// attribute.
    /// </summary>
    public JewelWindow() => m_player = new(_ => ReadAll());

    protected override void OnInit()
    {
        // The model comes first: the bag widget takes its container from it in the next line.
        m_instance = new(JewelDatabase.current);
        m_jewelBagUI.container = m_instance.bag;
        m_jewelDrawUI.Initialize(JewelDatabase.current.draws);
        ConnectPlans();
        ConnectBag();
        m_jewelDrawUI.onDrawClick += RequestDraw;
        m_jewelDrawUI.onDrawJumpClick += StopDraw;
    }

    protected override void OnShow()
    {
        // Subscribed before the index is set, so that a change raised by setting it already
        // reaches OnPageChanged and enters the page.
        menuPages.onCurrentPageChanged += OnPageChanged;
        menuPages.currentPageIndex = (int)PageType.Equip;
        m_player.Begin();
        Net.OnJewelMarkRefresh += RefreshMark;
        Net.OnEnchaseJewele += OnEnchaseJewel;
        Net.OnUnenchaseJewel += OnUnenchaseJewel;
        Net.OnJewelBagAmountChange += OnBagAmountChange;
        Net.OnJewelBagUsedAmountChange += OnBagUsedAmountChange;
        Net.OnJewelPageNameChange += OnPageNameChange;
        Net.OnJewelUsedAmountChnageInPlan += OnUsedAmountChange;
        // The event tells only of later changes, so the marks as they stand now are read once
        // here.
        RefreshMarks();
    }

    /// <summary>
    /// Amounts and names are read before the page is entered, so that its widgets are filled from
    /// the fresh model. With the page of draws open only the model is read; that page is not
    /// entered again.
    /// </summary>
    void ReadAll()
    {
        m_instance.bag.RefreshAllJewelAmount();
        m_instance.equips.RefreshAllName();
        if (CurrentPage == PageType.Equip) EnterEquip();
        else if (CurrentPage == PageType.Bag) EnterBag();
    }

    /// <summary>
    /// Takes back each subscription made in OnShow. One left over would run its handler twice after
    /// the next show, so a new one there needs its counterpart here.
    /// </summary>
    protected override void OnClose()
    {
        m_player.End();
        menuPages.onCurrentPageChanged -= OnPageChanged;
        // None is left when the program ends.
        if (Net is { } net)
        {
            net.OnJewelMarkRefresh -= RefreshMark;
            net.OnEnchaseJewele -= OnEnchaseJewel;
            net.OnUnenchaseJewel -= OnUnenchaseJewel;
            net.OnJewelBagAmountChange -= OnBagAmountChange;
            net.OnJewelBagUsedAmountChange -= OnBagUsedAmountChange;
            net.OnJewelPageNameChange -= OnPageNameChange;
            net.OnJewelUsedAmountChnageInPlan -= OnUsedAmountChange;
        }
        m_instance.jewels = null;
        LeaveDraw();
    }

    // ---- pages

    PageType CurrentPage => (PageType)menuPages.currentPageIndex;

    /// <summary>
    /// The argument is not used; the page is taken from menuPages. Draw, plan list and rename
    /// dialog are ended whichever page was left, so no page has to clean up after another.
    /// </summary>
    void OnPageChanged(Page? page)
    {
        LeaveDraw();
        m_jewelEquipSelectUI.Close();
        m_jewelEquipRenameUI.Close();
        switch (CurrentPage)
        {
            case PageType.Equip:
                EnterEquip();
                break;
            case PageType.Bag:
                EnterBag();
                break;
            case PageType.Draw:
                EnterDraw();
                break;
        }
    }

    void RefreshMark(NetJewelInfo.JewelMark reason)
    {
        // The free draw also decides the price and the countdown on its button, so this reason
        // refreshes more than the marks.
        if (reason == NetJewelInfo.JewelMark.freeDrawJewel) m_jewelDrawUI.RefreshFreeDraw();
        RefreshMarks();
    }

    void RefreshMarks()
    {
        // Either reason is enough to light the mark of the draws; the bag has just one.
        ShowMark(jewelshp, Net.GetShowMark(NetJewelInfo.JewelMark.freeDrawJewel) || Net.GetShowMark(NetJewelInfo.JewelMark.jewelKeysChange));
        ShowMark(jewelbag, Net.GetShowMark(NetJewelInfo.JewelMark.receiveItemJewel));
    }

    static void ShowMark(UIComponent mark, bool isNew)
    {
        mark.Node.Active = isNew;
        // Played only after the node is switched on, and not at all for a mark that stays hidden.
        if (mark.Node.Active) mark.Play("NewMark", loop: true);
    }
}
