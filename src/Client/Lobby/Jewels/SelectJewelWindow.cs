using Skarn.Net;

namespace Skarn.Client;

/// <summary>Beside the choice of the hero: the plan of jewels for the coming battle. What is marked is what the server says.</summary>
public sealed class SelectJewelWindow : Window
{
    const int openLevel = 5;

    readonly PlayerWatch m_player;
    readonly List<SelectJewelBar> m_bars = [];
    JewelInstance m_instance = null!;

    public Button switchButton = null!;
    public Label curJewelPageName = null!;
    /// <summary>All plans and what the marked one gives. They are shown while the switch is on.</summary>
    public Node open = null!;
    public Rect jewelBarList = null!;
    public SelectJewelBar jewelBar = null!;
    public JewelEquipOpUI jewelEquipOpUI = null!;

    public SelectJewelWindow() => m_player = new(player => Mark((int)player.QueryAttr(PlayerAttr.jewelPlanNo)), PlayerAttr.jewelPlanNo);

    /// <summary>Nothing for those whose slots are all locked.</summary>
    public static void Open()
    {
        if (NetManager.Instance.netMainPlayer is { } player && (int)player.QueryAttr(PlayerAttr.level) >= openLevel) WindowDatabase.ShowWindow<SelectJewelWindow>();
    }

    protected override void OnInit() => switchButton.onClick += () => open.Active = !open.Active;

    /// <summary>The hero may be settled before this is loaded.</summary>
    protected override bool OnPreShow() => WindowDatabase.GetWindow<SelectWindow>() is { IsShow: true };

    protected override void OnShow()
    {
        m_instance = new(JewelDatabase.current);
        m_instance.equips.RefreshAllName();
        foreach (var plan in m_instance.equips.items.Skip(m_bars.Count))
        {
            var bar = jewelBar.Node.Clone(jewelBarList.Node).Get<SelectJewelBar>()!;
            bar.onClick += static plan => NetJewelInfo.Instance.SellJewelAll(plan.index);
            m_bars.Add(bar);
        }
        foreach (var (bar, plan) in m_bars.Zip(m_instance.equips.items)) bar.Refresh(plan);
        open.Active = false;
        m_player.Begin();
    }

    protected override void OnClose() => m_player.End();

    void Mark(int index)
    {
        foreach (var bar in m_bars) bar.Selected = bar.equip!.index == index;
        m_instance.equipIndex = index;
        jewelEquipOpUI.Refresh(m_instance.currentEquip);
        curJewelPageName.text = TextManager.WithoutTags(m_instance.currentEquip?.name ?? "");
    }
}
