using Skarn.Net;
using static Skarn.Client.NetChatInfo;

namespace Skarn.Client;

// On the pages of friends and strangers: with whom the player has talked, the last one first, and below them whom else he knows.
public sealed partial class ChatWindow
{
    string mSelectedFriendUid = "", mSelectedStrangerUid = "";
    /// <summary>With whom to talk is known. What others have written stays unread.</summary>
    bool m_isWhispering;

    public ListView playerListView = null!;
    /// <summary>All that belongs to the list.</summary>
    public Rect playerList = null!;
    public Label? ListViewCount;
    /// <summary>Between the players and what they say.</summary>
    public int whiteSpace;

    void ShowPlayerList(bool isShown)
    {
        playerList.Node.Active = isShown;
        chatContentView.Node.Get<Rect>()!.left = isShown ? playerList.left + playerList.width + whiteSpace : 0;
    }

    void RefreshPlayers()
    {
        var page = mCurrentPageType;
        playerListView.Clear();
        var relations = NetSociality.Instance.GetItems(page == ShowCategoryType.friends ? SocialityGroup.friends : SocialityGroup.stranger);
        NetAttentionPlayerInfo.Instance.AddAttention(relations.Select(static relation => relation.uid));
        foreach (var uid in Chat.GetPlayers(page)!) AddPlayer(uid);
        foreach (var player in relations.Select(NetSociality.GenShowData).OrderBy(static player => SocialityData.GetPlace(player.state)))
            if (playerListView.GetItem(player.uid) == null) AddPlayer(player.uid, NameOf(player), player.icon, player.level, player.state);

        var selected = page == ShowCategoryType.friends ? mSelectedFriendUid : mSelectedStrangerUid;
        var item = m_isWhispering ? null : playerListView.GetItem(selected) ?? playerListView.viewItemList.FirstOrDefault();
        // The rows are new, so the selection changes with any of them.
        if (item != null) playerListView.currentSelected = item;
        else OnPlayerListItemSelected(null);
        RefreshCounter();
        StartRoutine(CenterOnSelected());
    }

    Steps CenterOnSelected()
    {
        yield return Wait.EndOfFrame;
        if (playerListView.currentSelected is { } item) playerListView.CenterOnItem(item.Node.Get<Rect>());
    }

    static string NameOf(NetSociality.ShowItem player) => player.comment != "" ? player.comment : player.name;

    ChatPlayerListItem AddPlayer(string uid)
    {
        var player = NetSociality.GenShowData(uid);
        // Until the server has told more of a stranger, he is who he said he was.
        if (NetAttentionPlayerInfo.Instance.GetPlayerInfo(uid) == null && Chat.GetLastChatItemOf(mCurrentPageType, uid) is { } line)
            return AddPlayer(uid, line.srcName, line.srcIconIndex, line.srcLevel, PlayerState.online);
        return AddPlayer(uid, NameOf(player), player.icon, player.level, player.state);
    }

    ChatPlayerListItem AddPlayer(string uid, string name, int icon, int level, PlayerState state)
    {
        var item = (ChatPlayerListItem)playerListView.AddItem(uid)!;
        item.iconImage?.onClick += () => playerInfoWindow.Show(item.srcUid, item.srcName, item.iconIndex, item.level);
        item.RefreshContent(uid, name, icon, level, state);
        item.RefreshUnreadCount(GetUnreadCount(mCurrentPageType, uid));
        return item;
    }

    /// <summary>Of those whom the player knows.</summary>
    void RefreshCounter()
    {
        var known = playerListView.viewItemList.Cast<ChatPlayerListItem>().Where(item => IsOnPage(item.srcUid)).ToList();
        ListViewCount?.text = TextManager.GetText(
            mCurrentPageType == ShowCategoryType.friends ? "ChatPlayerCounterFriend" : "ChatPlayerCounterStranger",
            known.Count(static item => item.state != PlayerState.offline), known.Count);
    }

    bool IsOnPage(string uid) => NetSociality.Instance.GetGroup(uid) switch
    {
        SocialityGroup.friends => mCurrentPageType == ShowCategoryType.friends,
        SocialityGroup.stranger => mCurrentPageType == ShowCategoryType.stranger,
        _ => false,
    };

    void OnPlayerListItemSelected(ChatPlayerListItem? item)
    {
        var uid = item?.srcUid ?? "";
        if (mCurrentPageType == ShowCategoryType.friends) mSelectedFriendUid = uid;
        else mSelectedStrangerUid = uid;
        RefreshChatContent(item == null ? null : Chat.GetShowCategory(mCurrentPageType, uid));
    }

    // ---- while the window is open

    /// <summary>Somebody has become a friend, or is one no more. His talk has moved, or is gone, by now.</summary>
    void OnRelationChanged(string uid)
    {
        if (!IsPrivate(mCurrentPageType)) return;
        var isTalkedTo = (playerListView.currentSelected as ChatPlayerListItem)?.srcUid == uid;
        if (isTalkedTo && mCurrentPageType == ShowCategoryType.stranger && NetSociality.Instance.IsFriend(uid))
        {
            mSelectedFriendUid = uid;
            mCurrentPageType = ShowCategoryType.friends;
            return;
        }
        var isListed = IsOnPage(uid) || Chat.GetPlayers(mCurrentPageType)!.Contains(uid);
        if (playerListView.GetItem(uid) is { } item)
        {
            if (isListed) return;
            playerListView.RemoveItem(item);
            if (isTalkedTo) RefreshPlayers();
        }
        else if (isListed)
        {
            MoveToState(AddPlayer(uid));
        }
        RefreshCounter();
    }

    void OnPlayerInfoChanged(NetAttentionPlayerInfo.Item info)
    {
        if (playerListView.GetItem(info.uid) is not ChatPlayerListItem item) return;
        var former = item.state;
        item.RefreshContent(info.uid, NameOf(NetSociality.GenShowData(info.uid)), info.icon, info.level, info.state);
        if (item.state == former) return;
        MoveToState(item);
        RefreshCounter();
    }

    /// <summary>Becomes the last of those who are where he is. With whom the player has talked keeps his place.</summary>
    void MoveToState(ChatPlayerListItem moved)
    {
        var partners = Chat.GetPlayers(mCurrentPageType)!;
        if (partners.Contains(moved.srcUid)) return;
        var place = SocialityData.GetPlace(moved.state);
        playerListView.MoveItem(moved, playerListView.viewItemList.Cast<ChatPlayerListItem>()
            .Count(item => item != moved && (partners.Contains(item.srcUid) || SocialityData.GetPlace(item.state) <= place)));
    }
}
