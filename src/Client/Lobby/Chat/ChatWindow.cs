using Skarn.Net;
using static Skarn.Client.NetChatInfo;

namespace Skarn.Client;

/// <summary>
/// Everything that players write to each other, on a page for each kind of talk. This file has the pages; <c>Lines</c> what is said on them,
/// <c>Players</c> with whom the player talks in private.
/// </summary>
public sealed partial class ChatWindow : Window
{
    static readonly ShowCategoryType[] UsualPages = [ShowCategoryType.all, ShowCategoryType.friends, ShowCategoryType.stranger];

    public ChatInputWindow inputWindow = null!;
    public ChatInputErrorWindow errorWindow = null!;
    public ChatContentView chatContentView = null!;
    public OtherPlayerInfoWindow playerInfoWindow = null!;
    /// <summary>Its pages are those of <see cref="ShowCategoryType"/>, in their order.</summary>
    public PageContainer pageContainer = null!;

    static NetChatInfo Chat => Instance;

    /// <summary><see cref="ShowCategoryType.count"/> for none.</summary>
    ShowCategoryType mCurrentPageType
    {
        get => pageContainer.currentPageIndex is >= 0 and var index ? (ShowCategoryType)index : ShowCategoryType.count;
        set => pageContainer.currentPageIndex = (int)value;
    }

    static bool IsPrivate(ShowCategoryType page) => page is ShowCategoryType.friends or ShowCategoryType.stranger;

    protected override void OnInit()
    {
        chatContentView.onUnreadMessageClicked += ForceScrollContentViewToEnd;
        chatListView.onChanged += position => OnChatViewScrolled(position.Y);
        inputWindow.OnInputConfirm += OnInputChatContent;
        playerListView.onItemSelected += selection => OnPlayerListItemSelected(selection.New as ChatPlayerListItem);
    }

    protected override void OnShow()
    {
        // Not sooner: the first page comes while half of the window still sleeps.
        pageContainer.onCurrentPageChanged += OnPageChanged;
        NetSociality.Instance.onAdd += OnRelationChanged;
        NetSociality.Instance.onRemove += OnRelationChanged;
        NetSociality.Instance.onChanged += OnRelationChanged;
        NetAttentionPlayerInfo.Instance.onItemChanged += OnPlayerInfoChanged;
        Chat.onAddShowItem += OnChatItemAdded;
        Chat.onUnReadChanged += RefreshUnreadCount;
    }

    protected override void OnClose()
    {
        errorWindow.Node.Active = false;
        KeepDraft();
        pageContainer.onCurrentPageChanged -= OnPageChanged;
        // They may be gone when the program ends.
        if (Chat == null) return;
        NetSociality.Instance.onAdd -= OnRelationChanged;
        NetSociality.Instance.onRemove -= OnRelationChanged;
        NetSociality.Instance.onChanged -= OnRelationChanged;
        NetAttentionPlayerInfo.Instance.onItemChanged -= OnPlayerInfoChanged;
        Chat.onAddShowItem -= OnChatItemAdded;
        Chat.onUnReadChanged -= RefreshUnreadCount;
    }

    public override bool TakesBackKey => true;

    /// <summary>A question over it answers first.</summary>
    protected override void OnAfterFrame()
    {
        if (!Input.BackReleased || !HasBackKey) return;
        // Pressed and let go within one frame, the key would ask whether to leave, too.
        Input.UseBack();
        TryClose();
    }

    /// <summary>With these pages; none for the usual ones.</summary>
    public void Show(ShowCategoryType[]? types, ShowCategoryType defaultPage)
    {
        Show();
        pageContainer.HideAllPage();
        foreach (var type in types ?? UsualPages) pageContainer.SetPageActive((int)type, true);
        mSelectedFriendUid = mSelectedStrangerUid = "";
        mCurrentPageType = defaultPage;
        for (var page = ShowCategoryType.all; page < ShowCategoryType.count; page++) PageButtonOf(page)?.RefreshUnreadCount(Chat.GetUnreadeCount(page));
    }

    /// <summary>Opens the window at the talk with somebody.</summary>
    public static void TalkTo(string uid, string name = "", int icon = 0, int level = 0, PlayerState state = PlayerState.offline) =>
        WindowDatabase.ShowWindow<ChatWindow>(window =>
        {
            window.m_isWhispering = true;
            window.Show(null, PageOf(uid));
            window.Whisper(uid, name, icon, level, state);
        });

    static ShowCategoryType PageOf(string uid) => NetSociality.Instance.IsFriend(uid) ? ShowCategoryType.friends : ShowCategoryType.stranger;

    /// <summary>Shows the talk with somebody. What is given counts for those of whom nothing is known yet.</summary>
    public void Whisper(string uid, string name, int icon, int level, PlayerState state)
    {
        m_isWhispering = true;
        if (PageOf(uid) is var page && mCurrentPageType != page) mCurrentPageType = page;
        m_isWhispering = false;
        if (playerListView.GetItem(uid) == null)
        {
            if (NetAttentionPlayerInfo.Instance.GetPlayerInfo(uid) is { } info) (name, icon, level, state) = (info.name, info.icon, info.level, info.state);
            AddPlayer(uid, name, icon, level, state);
        }
        playerListView.currentSelected = playerListView.GetItem(uid);
        inputWindow.inputField.Activate();
    }

    // ---- pages

    void OnPageChanged(Page? shown)
    {
        playerInfoWindow.Node.Active = false;
        var page = mCurrentPageType;
        if (page == ShowCategoryType.count)
        {
            Logger.Error("chatWindow RefreshConent failed, not found current page");
            return;
        }
        ShowPlayerList(IsPrivate(page));
        if (IsPrivate(page)) RefreshPlayers();
        else RefreshChatContent(Chat.GetShowCategory(page, ""));
    }

    ChatPageButton? PageButtonOf(ShowCategoryType page) => pageContainer.GetPageByIndex((int)page)?.button as ChatPageButton;

    void RefreshUnreadCount(ShowCategoryType page, string uid)
    {
        PageButtonOf(page)?.RefreshUnreadCount(Chat.GetUnreadeCount(page));
        if (page != mCurrentPageType) return;
        chatContentView.RefreshUnreadCount(mCurrentCategoryChatInfo?.unreadedCount ?? 0);
        if (IsPrivate(page)) (playerListView.GetItem(uid) as ChatPlayerListItem)?.RefreshUnreadCount(GetUnreadCount(page, uid));
    }

    static int GetUnreadCount(ShowCategoryType page, string uid) => Chat.GetPlayersShowCategory(page)!.GetValueOrDefault(uid)?.unreadedCount ?? 0;
}
