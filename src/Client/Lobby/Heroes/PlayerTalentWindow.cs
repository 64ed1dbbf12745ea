using System.Numerics;
using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// The tree of talents. The server owns levels and points: a request changes nothing here, its answer does. The window is kept when it
/// closes, as the button that takes all back stays locked for a while.
/// </summary>
public sealed class PlayerTalentWindow : Window
{
    readonly Dictionary<string, TalentItemUI> m_itemTemplateDict = [];
    readonly Dictionary<Int2, TalentItemUI> m_itemUIs = [];
    readonly PlayerWatch m_player;
    PlayerTalentData m_talentData = null!;
    TalentItemUI? m_curItemUI;
    QxObject? m_shown;
    double m_deadline;
    Routine? m_waitRefresh, m_clearing;

    public TalentItemUI[] itemUITemplates = [];
    public Rect? itemRootRect;
    public LineControl? linkLineControl;
    public TalentOperateUI? talentOperateUI;
    /// <summary>How many rows and columns the tree has, at least 2 of each.</summary>
    public Int2 itemGridRowCol = new(5, 5);
    public Color activeLineColor = new(1, 0.9215686f, 0.015686275f, 1), deactiveLineColor = Color.Black;
    public float lineWidth = 10;

    public PlayerTalentWindow() => m_player = new(ShowPlayer, PlayerAttr.level, PlayerAttr.remainTalentPoint);

    protected override void OnCreated()
    {
        foreach (var template in itemUITemplates) m_itemTemplateDict[template.key] = template;
        base.OnCreated();
    }

    protected override void OnInit()
    {
        m_talentData = TalentDatabase.config.CreateData();
        talentOperateUI?.onActiveClick += OnActiveTalent;
        talentOperateUI?.onSureWashClick += OnSureWashPointClick;
        CreateItemUIs();
        CreateItemLinks();
        SelectBeginItem();
    }

    protected override void OnShow()
    {
        // Keys are lost whenever their elements are switched off.
        foreach (var (cell, ui) in m_itemUIs) ui.Node.GetOrAdd<UIComponent>().SetRuntimeKey($"talent_{CellName(cell)}_button");
        m_player.Begin();
        m_waitRefresh = StartRoutine(CountDown());
    }

    protected override void OnClose()
    {
        m_player.End();
        Follow(null);
        m_waitRefresh?.Stop();
        m_clearing?.Stop();
    }

    // ---- the tree

    static string CellName(Int2 cell) => $"({cell.x}, {cell.y})";

    void CreateItemUIs()
    {
        if (itemRootRect is not { } root) return;
        var area = root.area;
        foreach (var item in m_talentData.items)
        {
            if (GetTemplate(item.config.templateKey) is not { } template) continue;
            var cell = item.config.position;
            var ui = template.Node.Clone(root.Node).Get<TalentItemUI>()!;
            ui.Node.Active = true;
            ui.Node.Name = $"item {CellName(cell)}";
            m_itemUIs[cell] = ui;
            var offset = Offset(cell);
            ui.SetPosition(area.X + area.Width * offset.X, area.Y + area.Height * offset.Y);
            ui.window = this;
            ui.Hide();
        }
    }

    /// <summary>The cell's place as a share of the tree's rectangle. Rows count from the top.</summary>
    Vector2 Offset(Int2 cell) => new((float)cell.y / (itemGridRowCol.y - 1), 1 - (float)cell.x / (itemGridRowCol.x - 1));

    void CreateItemLinks()
    {
        if (linkLineControl is not { } lines) return;
        lines.Clear();
        foreach (var (source, target) in TalentDatabase.config.connects)
        {
            if (m_talentData.GetItem(source) is { } from && m_talentData.GetItem(target) is { } to)
                lines.AddLine(Offset(from.config.position), Offset(to.config.position), lineWidth, deactiveLineColor);
        }
    }

    public TalentItemUI? GetTemplate(string key) => m_itemTemplateDict.GetValueOrDefault(key);

    public TalentItem? GetItem(int id) => m_talentData.GetItem(id);

    public TalentItemUI? GetItemUI(Int2 cell) => m_itemUIs.GetValueOrDefault(cell);

    public void SelectItem(TalentItemUI? ui)
    {
        if (ui == m_curItemUI) return;
        m_curItemUI?.selected = false;
        m_curItemUI = ui;
        if (ui == null) return;
        ui.selected = true;
        talentOperateUI?.Refresh(m_talentData.items.FirstOrDefault(item => GetItemUI(item.config.position) == ui));
    }

    public void SelectBeginItem()
    {
        if (m_talentData.beginItem is { } begin) SelectItem(GetItemUI(begin.config.position));
    }

    void Refresh()
    {
        foreach (var item in m_talentData.items)
        {
            if (GetItemUI(item.config.position) is not { } ui) continue;
            ui.Refresh(item);
            if (ui == m_curItemUI) talentOperateUI?.Refresh(item);
        }
        var links = TalentDatabase.config.connects;
        for (var i = 0; i < links.Count; i++)
            linkLineControl?.SetColor(i, m_talentData.QuerConnectActive(links[i].source, links[i].target) ? activeLineColor : deactiveLineColor);
    }

    // ---- what the server says

    void ShowPlayer(QxObject player)
    {
        ReadPoints(player);
        // After a reconnect the player is another object.
        if (player != m_shown) Follow(player);
        else Refresh();
    }

    void ReadPoints(QxObject player)
    {
        m_talentData.playerLevel = (int)player.QueryAttr(PlayerAttr.level);
        m_talentData.remainTalentPoint = (int)player.QueryAttr(PlayerAttr.remainTalentPoint);
        talentOperateUI?.RefreshHasTalent(m_talentData.remainTalentPoint);
    }

    void Follow(QxObject? player)
    {
        m_shown?.RemoveRecordCallback(PlayerRec.player_talent_rec, OnTalentRecChanged);
        m_shown = player;
        if (player == null) return;
        player.AddRecordCallback(PlayerRec.player_talent_rec, OnTalentRecChanged);
        ForgetLevels();
        ReadLevels(null);
        Refresh();
    }

    void ForgetLevels()
    {
        foreach (var item in m_talentData.items) item.level = 0;
    }

    bool isClearing => m_clearing is { IsDone: false };

    void OnTalentRecChanged(RecordOpPara para)
    {
        // All was taken back before the window was closed and opened again, and only now the answer comes.
        if (!isClearing && m_shown!.GetRecordRows(PlayerRec.player_talent_rec) == 0) ForgetLevels();
        ReadLevels(static ui => ui.onActive.Raise());
        Refresh();
    }

    void ReadLevels(Action<TalentItemUI>? onRaised)
    {
        for (var row = 0; row < m_shown!.GetRecordRows(PlayerRec.player_talent_rec); row++)
        {
            var level = (int)m_shown.QueryRecordGridValue(PlayerRec.player_talent_rec, row, (int)TalentRecColumn.level);
            if (GetItem((int)m_shown.QueryRecordGridValue(PlayerRec.player_talent_rec, row, (int)TalentRecColumn.id)) is not { } item || item.level == level) continue;
            item.level = level;
            if (GetItemUI(item.config.position) is { } ui) onRaised?.Invoke(ui);
        }
    }

    // ---- what the player wants

    void OnActiveTalent(TalentItem item)
    {
        // What is raised now would be forgotten with all the others.
        if (!isClearing && NetManager.HasInstance()) NetManager.Instance.SendUpgradeTalent(item.config.id);
    }

    void OnSureWashPointClick()
    {
        if (NetManager.HasInstance()) NetManager.Instance.SendTalentWash();
        m_deadline = Time.Now;
        talentOperateUI!.washPointButton.interactable = false;
        m_clearing = StartRoutine(ClearTalents());
        m_waitRefresh?.Stop();
        m_waitRefresh = StartRoutine(CountDown());
    }

    /// <summary>Rows that the server takes away lower nothing, so that the tree empties at one moment.</summary>
    Steps ClearTalents()
    {
        yield return Wait.Seconds(0.5f);
        m_talentData.Reset();
        if (m_shown != null) ReadPoints(m_shown);
        Refresh();
        SelectBeginItem();
    }

    Steps CountDown()
    {
        if (talentOperateUI is not { } operate) yield break;
        while (!operate.washPointButton.interactable && Time.Now - m_deadline <= operate.countDown) yield return Wait.Seconds(1);
        operate.washPointButton.interactable = true;
    }
}
