/*
 * Lists the titles as cards and sends the chosen one to the server. Nothing is changed here at the
 * click: the watch on the player's displayTitle reports the new value, and if it differs from the
 * one worn at opening, the list closes. Show may be called again while it is open and then builds
 * the cards anew.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Lets players choose the title by which others know them. It closes as soon as they wear another one.</summary>
[FindsControls]
public sealed class TitleShowUI : Component
{
    readonly PlayerWatch m_Player;
    /// <summary>
    /// The title worn when the list was last built; 0 stands for none, -1 for no player yet.
    /// Neither can be cleared.
    /// </summary>
    int m_Worn = -1;

    public CardList titleList = null!;
    public Button clearTitleBtn = null!, closeBtn = null!;

    public TitleShowUI() => m_Player = new(OnDisplayTitleChange, PlayerAttr.displayTitle);

    protected override void OnCreated()
    {
        closeBtn.onClick += Close;
        clearTitleBtn.onClick += static () => NetManager.Instance.SendDisplayTitle(0);
    }

    public void Show()
    {
        Node.Active = true;
        InitPlayer();
    }

    public void Close() => Node.Active = false;

    /// <summary>What the player owns first.</summary>
    void InitPlayer()
    {
        // Must come before MakeCard and the watch, as both compare with it.
        m_Worn = GetCurDisplayTitle();
        clearTitleBtn.interactable = m_Worn > 0;
        // False sorts before true, hence the negation. Within each half the order of the database
        // stays.
        titleList.Refresh([.. TitleDatabase.items.OrderBy(static item => !TitleDatabase.IsObtained(item.titleId)).Select(MakeCard)]);
        // Ended first, so that a second Show does not begin a watch that already runs.
        m_Player.End();
        m_Player.Begin();
    }

    TitleBarData MakeCard(AddTitleItemData item)
    {
        var card = new TitleBarData
        {
            key = item.titleId,
            titleId = item.titleId,
            title = item.GetTitle(),
            titleSprite = item.GetIcon(),
            content = item.GetDescription(),
            enable = TitleDatabase.IsObtained(item.titleId),
            selected = item.titleId == m_Worn,
        };
        card.onClick += OnBarClick;
        return card;
    }

    /// <summary>
    /// Close only hides the node; the watch ends here, also when something else hides it.
    /// </summary>
    protected override void OnDisabled() => m_Player.End();

    void OnDisplayTitleChange(QxObject player)
    {
        // With title 5 worn, a report of 5 leaves the list open, while 7 or a cleared 0 closes it.
        if ((int)player.QueryAttr(PlayerAttr.displayTitle) != m_Worn) Close();
    }

    static int GetCurDisplayTitle() => NetManager.Instance.netMainPlayer is { } player ? (int)player.QueryAttr(PlayerAttr.displayTitle) : -1;

    /// <summary>Titles that are not owned as well: a word says how they come.</summary>
    static void OnBarClick(BaseCardData card) => NetManager.Instance.SendDisplayTitle(((TitleBarData)card).titleId);
}
