/*
 * Keeps the home's chat line, page name, colour and unread tip in step with NetChatInfo while the
 * component is enabled. OnEnabled subscribes and then refreshes once by hand, because whatever was
 * raised while it was disabled has been missed; OnDisabled takes the same handlers off. The
 * refreshes also remember the last line and the last friend's line, from which the two buttons
 * choose where ChatWindow opens.
 */
using static Skarn.Client.NetChatInfo;

namespace Skarn.Client;

/// <summary>What the home shows of the chat: the newest line, and whether friends have written.</summary>
public sealed class HomeChat : Component
{
    Item? mLastChatItem, mLastFriendChatItem;

    public Button chatButton = null!, unreadTipButton = null!;
    public Image chatTypeImage = null!;
    public Label chatTypeName = null!, lastChatContent = null!, unreadCount = null!;
    /// <summary>Of the pages of all, friends, strangers and battles.</summary>
    public Color[] typeColors = [];

    protected override void OnCreated()
    {
        chatButton.onClick += OnChatMenuButtonClick;
        unreadTipButton.onClick += OnUnReadTipButtonClick;
    }

    protected override void OnEnabled()
    {
        NetChatInfo.Instance.onAfterAddShowItem += RefreshLastChatContent;
        NetChatInfo.Instance.onUnReadChanged += OnUnreadChanged;
        NetTeamInfo.Instance.OnEnterTeam += ShowButton;
        NetTeamInfo.Instance.OnLeaveTeam += ShowButton;
        ShowButton();
        RefreshLastChatContent(-1);
        RefreshChatUnreadCount("");
    }

    protected override void OnDisabled()
    {
        // It may be gone when the program ends.
        NetChatInfo.Instance?.onAfterAddShowItem -= RefreshLastChatContent;
        NetChatInfo.Instance?.onUnReadChanged -= OnUnreadChanged;
        NetTeamInfo.Instance?.OnEnterTeam -= ShowButton;
        NetTeamInfo.Instance?.OnLeaveTeam -= ShowButton;
    }

    /// <summary>A team has a line of its own.</summary>
    void ShowButton() => chatButton.Node.Active = !NetTeamInfo.Instance.InTeam();

    /// <summary>
    /// The id is not read: the newest line is fetched anew, so the call from OnEnabled can pass -1.
    /// Without a line the text is emptied and the page is that of all, but the remembered lines
    /// stay.
    /// </summary>
    void RefreshLastChatContent(int id)
    {
        var last = NetChatInfo.Instance.GetLastChatItem(ChatInfoShowScene.lobby, ChatFaceShowType.ChatFaceShowString);
        var page = last == null ? ShowCategoryType.all : NetChatInfo.Instance.GetShowCategoryType(last.chatType, last.ownerUid);
        lastChatContent.text = last == null ? "" : SimpleChatContent.Describe(last);
        chatTypeName.text = TextManager.GetText("chatPage" + page);
        // Needs four colours, as a battle line takes index 3. A page not named here, such as a
        // team's, shares colour 0 with all.
        chatTypeImage.color = typeColors[page switch
        {
            ShowCategoryType.friends => 1,
            ShowCategoryType.stranger => 2,
            ShowCategoryType.battle => 3,
            _ => 0,
        }];
        if (last == null) return;
        mLastChatItem = last;
        // Lines of others leave this as it is: when a friend writes and then a stranger, the tip
        // still leads to the friend.
        if (page == ShowCategoryType.friends) mLastFriendChatItem = last;
    }

    void OnUnreadChanged(ShowCategoryType page, string uid)
    {
        if (page == ShowCategoryType.friends) RefreshChatUnreadCount(uid);
    }

    void RefreshChatUnreadCount(string uid)
    {
        var unread = NetChatInfo.Instance.GetUnreadeCount(ShowCategoryType.friends);
        unreadTipButton.Node.Active = unread > 0;
        unreadCount.text = TextManager.GetText("unreadCountInMain", unread);
        if (unread == 0 && mLastFriendChatItem?.ownerUid == uid) mLastFriendChatItem = null;
    }

    void OnChatMenuButtonClick()
    {
        var page = mLastChatItem is { } last ? NetChatInfo.Instance.GetShowCategoryType(last.chatType, last.ownerUid) : ShowCategoryType.all;
        // The usual pages do without those of teams and battles.
        if (page is not (ShowCategoryType.friends or ShowCategoryType.stranger)) page = ShowCategoryType.all;
        WindowDatabase.ShowWindow<ChatWindow>(window => window.Show(null, page));
    }

    /// <summary>
    /// Goes to the remembered friend first and searches only when there is none. The search stops
    /// at the first friend with unread lines; if it finds nobody, uid is null and no window opens.
    /// </summary>
    void OnUnReadTipButtonClick()
    {
        // Who wrote before somebody else did is the first of those who have unread lines.
        var uid = mLastFriendChatItem?.ownerUid
            ?? NetChatInfo.Instance.GetPlayers(ShowCategoryType.friends)!.Find(static friend => NetChatInfo.Instance.GetPlayersShowCategory(ShowCategoryType.friends)![friend].unreadedCount > 0);
        if (uid != null) ChatWindow.TalkTo(uid);
    }
}
