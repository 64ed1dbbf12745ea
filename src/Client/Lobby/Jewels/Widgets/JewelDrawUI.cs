/*
 * Offers the draws and lets one run at a time. Initialize makes a button for each kind; a click
 * passes OnClick, which locks the widget and raises onDrawClick, and the owner unlocks it with
 * OnEndDraw. RefreshFreeDraw reads from the player whether the free draw is left, and if not,
 * OnFrame counts down to the next day on that button. ShowChances lists the odds from the same
 * draw data.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>The ways to draw jewels. One draw at a time; the first of the cheapest kind is free each day.</summary>
[FindsControls]
public sealed class JewelDrawUI : Component
{
    const JewelDrawType FreeDraw = JewelDrawType.C;

    readonly Dictionary<JewelDrawType, JewelDrawBtnUI> m_buttons = [];
    /// <summary>
    /// m_Click is true from an accepted click until OnEndDraw or the next Show.
    /// </summary>
    bool m_Click, m_CanDrawFree;
    /// <summary>
    /// The whole seconds last written on the button; -1 means none, so that the next countdown
    /// frame writes its text.
    /// </summary>
    long m_RemainingSeconds = -1;

    public JewelDrawBtnUI template = null!;
    public Rect btnContent = null!;
    public Button jumpBtn = null!, chancesButton = null!;

    public event Action<JewelDrawType>? onDrawClick;
    public event Action? onDrawJumpClick;

    protected override void OnCreated()
    {
        jumpBtn.onClick += () => onDrawJumpClick?.Invoke();
        chancesButton.onClick += ShowChances;
    }

    public void Initialize(JewelDrawData?[] draws)
    {
        // The array may have gaps, which OfType leaves out.
        foreach (var draw in draws.OfType<JewelDrawData>())
        {
            var button = m_buttons[draw.type] = template.Node.Clone(btnContent.Node).Get<JewelDrawBtnUI>()!;
            button.Refresh(draw);
            button.onClick += OnClick;
        }
    }

    public JewelDrawBtnUI? GetDrawButton(JewelDrawType type) => m_buttons.GetValueOrDefault(type);

    public void Show()
    {
        Node.Active = true;
        RefreshFreeDraw();
        // A draw cut short by closing would otherwise leave the buttons hidden and clicks ignored.
        OnEndDraw();
    }

    public void Close() => Node.Active = false;

    public void OnEndDraw() => SetDrawing(false);

    void SetDrawing(bool value)
    {
        m_Click = value;
        btnContent.Node.Active = !value;
        // Hidden at the start as well as at the end; during a draw it appears only when
        // ShowJumpBtnt is called.
        jumpBtn.Node.Active = false;
    }

    public void ShowJumpBtnt() => jumpBtn.Node.Active = true;

    void OnClick(JewelDrawType type)
    {
        // Nothing happens while a draw runs. The free draw passes without CanDrawJewel being
        // asked; once it is used up, the same kind must pass that check like the others.
        if (m_Click || !(type == FreeDraw && m_CanDrawFree) && !JewelInstance.CanDrawJewel(type)) return;
        // Locked before the event, so that a listener which ends the draw at once is not overruled
        // afterwards.
        SetDrawing(true);
        onDrawClick?.Invoke(type);
    }

    public void RefreshFreeDraw()
    {
        // Free only while the player's count is 0; without a player it is not free.
        m_CanDrawFree = NetManager.Instance.netMainPlayer is { } player && (int)player.QueryAttr(PlayerAttr.jewelType3FreeCount) == 0;
        m_RemainingSeconds = -1;
        GetDrawButton(FreeDraw)?.ShowPrice(m_CanDrawFree);
        GetDrawButton(FreeDraw)?.timeTexeValue = "";
    }

    protected override void OnFrame()
    {
        if (m_CanDrawFree || GetDrawButton(FreeDraw) is not { } button) return;
        var left = TimeUtility.GetDayRefreshTimeSpan();
        // Runs on every frame, but the text is made anew only when the whole second has changed.
        if ((long)left.TotalSeconds == m_RemainingSeconds) return;
        m_RemainingSeconds = (long)left.TotalSeconds;
        // Hours come from the total, as the hours of a TimeSpan start again at 0 after 23: a full
        // day reads 24:00:00, and 9 h 5 min 7 s reads 09:05:07.
        button.timeTexeValue = TextManager.GetText("JewelFreeLeftTime", $"{(int)left.TotalHours:00}:{left:mm\\:ss}");
    }

    // ---- chances

    static void ShowChances()
    {
        var draws = JewelDatabase.current.draws.OfType<JewelDrawData>();
        DescriptionWindow.Show(TextManager.GetText("JewelChances"), string.Join("\n\n", draws.Select(Describe)));
    }

    static string Describe(JewelDrawData draw)
    {
        var lines = new List<string> { TextManager.GetText("JewelDraw_" + draw.type) };
        // A rare drop takes one place of the amount: a draw of 10 lists 9 from drop and 1 from
        // rareDrop, a draw of 1 only the rare one.
        var rare = draw.rareDrop == null ? 0 : 1;
        if (draw.amount > rare) lines.Add(Describe(draw.amount - rare, draw.drop));
        if (rare > 0) lines.Add(Describe(rare, draw.rareDrop));
        return string.Join("\n", lines);
    }

    /// <summary>How many jewels, and how likely each level is.</summary>
    static string Describe(int amount, JewelDropData? drop) => TextManager.GetText("JewelAmount", amount) + "   " + string.Join(",  ",
        from item in drop?.items ?? []
        group item.ratio by item.jewel!.level into level
        orderby level.Key
        select $"{TextManager.GetText("JewelLevelNumber", level.Key)}: {MathF.Round(100 * level.Sum() / drop!.totalRatio, 1)}%");
}
