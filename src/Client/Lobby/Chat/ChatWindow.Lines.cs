using Skarn.Net;
using static Skarn.Client.NetChatInfo;

namespace Skarn.Client;

// The lines of a talk. Its newest ones are shown; older ones come when the player scrolls up to them, later ones when he is at the end.
public sealed partial class ChatWindow
{
    const int EarlierLines = 20;
    const float LeastHeight = 90, LeastSystemHeight = 40;
    /// <summary>Whoever is so near to the end reads along.</summary>
    const float EndMargin = 5;

    ShowCategory? mCurrentCategoryChatInfo;

    public ListView chatListView = null!;
    /// <summary>Stands where nobody is to talk with.</summary>
    public Label nobodyText = null!;
    /// <summary>In the list, while the player reads along.</summary>
    public int maxShowItemCount = 100;
    public Color systemChatTitleColor = Color.Black, systemChatContentColor = Color.Black;

    /// <summary>None for nobody to talk with.</summary>
    void RefreshChatContent(ShowCategory? category)
    {
        KeepDraft();
        mCurrentCategoryChatInfo = category;
        ShowNewestLines();
        inputWindow.Node.Active = category != null;
        nobodyText.text = category != null ? "" : TextManager.GetText(mCurrentPageType == ShowCategoryType.friends ? "NoFriendsYet" : "NoStrangers");
        inputWindow.content = category?.inputContent ?? "";
        RefreshUnreadCount(mCurrentPageType, (playerListView.currentSelected as ChatPlayerListItem)?.srcUid ?? "");
    }

    void KeepDraft()
    {
        if (inputWindow.content is not "" and var draft) mCurrentCategoryChatInfo?.inputContent = draft;
    }

    void ShowNewestLines()
    {
        chatListView.Clear();
        if (mCurrentCategoryChatInfo is not { } category) return;
        var total = category.chatItemList.Count;
        category.showBeginIndex = Math.Max(0, total - maxShowItemCount);
        category.showCount = total - category.showBeginIndex;
        // Whoever sees the end does not go back for all that was said before.
        category.unreadedCount = Math.Min(category.unreadedCount, category.showCount);
        foreach (var id in category.chatItemList[category.showBeginIndex..]) Read(AddLine(id));
        ScrollToEnd();
    }

    void ScrollToEnd()
    {
        Layout.Refresh(chatListView.content!);
        chatListView.verticalPosition = 0;
    }

    void ForceScrollContentViewToEnd()
    {
        if (HasLaterLines) ShowNewestLines();
        else ScrollToEnd();
    }

    bool HasLaterLines => mCurrentCategoryChatInfo is { } category && category.showBeginIndex + category.showCount < category.chatItemList.Count;

    /// <summary>Below the others.</summary>
    (ChatContentViewItem Line, Item Item) AddLine(int id)
    {
        var item = Chat.GetChatItem(id, ChatFaceShowType.ChatFaceShowImage)!;
        var isSystem = item.chatType == NetClient.ChatType.count;
        var isOwn = item.chatType == NetClient.ChatType.echo || item._srcUid == NetManager.Instance.AccUid;
        var template = isSystem ? chatContentView.systemChatItem : isOwn ? chatContentView.selfChatItem : chatContentView.otherChatItem;
        var line = (ChatContentViewItem)chatListView.AddItem(item._srcUid, template)!;
        (line.systemContentTitleColor, line.systemContentColor) = (systemChatTitleColor, systemChatContentColor);
        line.onIconClick += () => playerInfoWindow.Show(item._srcUid, item.srcName, item.srcIconIndex, item.srcLevel);
        line.SetContent(item, chatListView.content!.width, isSystem ? LeastSystemHeight : LeastHeight);
        return (line, item);
    }

    void Read((ChatContentViewItem Line, Item Item) shown) => Chat.SetItemReaded(mCurrentCategoryChatInfo, mCurrentPageType, shown.Item);

    // ---- while the window is open

    void OnChatItemAdded(int id)
    {
        if (Chat.GetChatItem(id, ChatFaceShowType.ChatFaceShowImage) is not { } item) return;
        var page = Chat.GetShowCategoryType(item.chatType, item.ownerUid);
        if (page != mCurrentPageType) return;
        if (IsPrivate(page) && playerListView.GetItem(item.ownerUid) == null)
        {
            AddPlayer(item.ownerUid, item.srcName, item.srcIconIndex, item.srcLevel, NetAttentionPlayerInfo.Instance.GetPlayerInfo(item.ownerUid)?.state ?? PlayerState.online);
            // Shows the line, too.
            if (playerListView.viewItemList is [var only]) playerListView.currentSelected = only;
        }
        if (IsPrivate(page) && (playerListView.currentSelected as ChatPlayerListItem)?.srcUid != item.ownerUid) return;
        if (!HasLaterLines) return;
        if (IsAtEnd) FollowChat();
        else if (item._srcUid == NetManager.Instance.AccUid) ForceScrollContentViewToEnd();
    }

    bool IsAtEnd
    {
        get
        {
            var hidden = chatListView.content!.height - chatListView.Node.Get<Rect>()!.height;
            return hidden <= 0 || chatListView.verticalPosition * hidden <= EndMargin;
        }
    }

    /// <summary>The next line appears, and the oldest one goes.</summary>
    void FollowChat()
    {
        AddNextLine();
        while (mCurrentCategoryChatInfo!.showCount > maxShowItemCount)
        {
            chatListView.RemoveItemByIndex(0);
            mCurrentCategoryChatInfo.showBeginIndex++;
            mCurrentCategoryChatInfo.showCount--;
        }
        ScrollToEnd();
    }

    void AddNextLine()
    {
        var category = mCurrentCategoryChatInfo!;
        Read(AddLine(category.chatItemList[category.showBeginIndex + category.showCount++]));
    }

    void OnChatViewScrolled(float position)
    {
        if (mCurrentCategoryChatInfo is not { } category) return;
        if (position > 0.9999f && category.showBeginIndex > 0) ShowEarlierLines(category);
        else if (position < 0.01f && HasLaterLines) AddNextLine();
    }

    /// <summary>Above the others, which stay where they are.</summary>
    void ShowEarlierLines(ShowCategory category)
    {
        var content = chatListView.content!;
        var (count, height) = (Math.Min(EarlierLines, category.showBeginIndex), content.height);
        category.showBeginIndex -= count;
        category.showCount += count;
        for (var index = 0; index < count; index++) chatListView.MoveItem(AddLine(category.chatItemList[category.showBeginIndex + index]).Line, index);
        // A drag would go on from where it began, and pull all of them down at once.
        chatListView.LetGo();
        Layout.Refresh(content);
        content.y += content.height - height;
    }

    // ---- what the player writes

    void OnInputChatContent(string content)
    {
        var uid = "";
        NetClient.ChatType type;
        switch (mCurrentPageType)
        {
            case ShowCategoryType.all:
                type = NetClient.ChatType.world;
                break;
            case ShowCategoryType.team:
                // In a battle those of a camp need not be a team.
                type = NetTeamInfo.Instance.InTeam() ? NetClient.ChatType.team : NetClient.ChatType.battleGroup;
                break;
            case ShowCategoryType.battle:
                type = NetClient.ChatType.battle;
                break;
            default:
                if (playerListView.currentSelected is not ChatPlayerListItem other) return;
                (type, uid) = (NetClient.ChatType.whisper, other.srcUid);
                AddWhisperEcho(uid, content);
                break;
        }
        Chat.SendChat(type, content, uid);
        mCurrentCategoryChatInfo?.inputContent = "";
    }

    /// <summary>The server brings a whisper to the other one alone.</summary>
    static void AddWhisperEcho(string otherUid, string content)
    {
        if (NetManager.Instance.netMainPlayer is not { } player) return;
        Chat.AddChatItem(
            NetClient.ChatType.echo, content, DateTime.Now, false, otherUid, NetManager.Instance.AccUid,
            (string)player.QueryAttr(PlayerAttr.name), (int)player.QueryAttr(PlayerAttr.iconIndex), (int)player.QueryAttr(PlayerAttr.level));
    }
}
