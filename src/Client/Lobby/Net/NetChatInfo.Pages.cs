/*
 * Sorts the lines of chat onto pages and counts what is unread. A page holds only ids; the lines
 * themselves lie in mItems. AddShowChatItem picks the page by chat type and friendship, adds the
 * id, raises the count and then calls the listeners. Windows take a page through GetShowCategory
 * and report a line as seen through SetItemReaded. Friends and strangers have a talk for each uid,
 * in a dictionary for lookup, with a list beside it for the order.
 */
using Skarn.Net;

namespace Skarn.Client;

public sealed partial class NetChatInfo
{
    readonly ShowCategory mAllChatInfos = new();
    readonly ShowCategory mTeamChatInfos = new();
    readonly ShowCategory mBattleChatInfos = new();
    readonly Dictionary<string, ShowCategory> mFriendChatInfoDictionary = [];
    readonly Dictionary<string, ShowCategory> mStrangerChatInfoDictionary = [];
    // Who wrote last comes first.
    readonly List<string> mFriends = [];
    readonly List<string> mStrangers = [];
    // Whose lines from the time of the player's absence the server still keeps.
    readonly HashSet<string> mHasOfflineOthers = [];
    /// <summary>
    /// Adding fails for a whisper with the same sender, time and text, which is how OnChat knows
    /// one that comes again.
    /// </summary>
    readonly HashSet<(string Uid, DateTime Time, string Content)> mWhispers = [];

    /// <summary>The pages of the chat's window. <see cref="count"/> stands for none of them.</summary>
    public enum ShowCategoryType { all, team, friends, stranger, battle, count }

    public delegate void UnReadChangedEvent(ShowCategoryType categoryType, string ownerUid);

    public event UnReadChangedEvent? onUnReadChanged;

    /// <summary>A page, or on those of friends and strangers the talk with one of them. It remembers how the window showed it.</summary>
    public sealed class ShowCategory
    {
        public readonly List<int> chatItemList = [];
        public int unreadedCount;
        public int showBeginIndex;
        public int showCount;
        public float scrollPosition;
        /// <summary>What the player began to write there.</summary>
        public string inputContent = "";

        public void Clear()
        {
            // inputContent is left alone, so clearing a page does not take away what the player is
            // writing there.
            chatItemList.Clear();
            (unreadedCount, showBeginIndex, showCount, scrollPosition) = (0, 0, 0, 0);
        }
    }

    void AddShowChatItem(Item item)
    {
        var (page, uid) = (GetShowCategoryType(item.chatType, item.ownerUid), item.ownerUid);
        ShowCategory? category;
        switch (page)
        {
            case ShowCategoryType.friends:
                // Goes to Talk and not to GetShowCategory, which would call ClearOffline and so
                // tell the server that a line was seen when it has only arrived.
                category = Talk(mFriendChatInfoDictionary, uid);
                PutFirst(mFriends, uid);
                break;
            case ShowCategoryType.stranger:
                category = Talk(mStrangerChatInfoDictionary, uid);
                PutFirst(mStrangers, uid);
                NetAttentionPlayerInfo.Instance.AddAttention(uid);
                break;
            default:
                category = GetShowCategory(page, uid);
                break;
        }
        // Null comes from the page count, which chat types without a page get. The line is in
        // mItems by then, but stands on no page.
        if (category == null)
        {
            Logger.Error(NotSupported);
            return;
        }
        // List and count change before the listeners run, so these find the line in its place.
        category.chatItemList.Add(item.id);
        category.unreadedCount++;
        Listeners.Call(onAddShowItem, listener => listener(item.id));
        // Windows that show the line have read it by now.
        if (!item.readed) TellUnread(page, uid);
        Listeners.Call(onAfterAddShowItem, listener => listener(item.id));
    }

    static ShowCategory Talk(Dictionary<string, ShowCategory> talks, string uid)
    {
        if (!talks.TryGetValue(uid, out var talk)) talks.Add(uid, talk = new());
        return talk;
    }

    static void PutFirst(List<string> uids, string uid)
    {
        // Removed first, so that a uid stands in the list once; for a new one this does nothing.
        // In a, b, c, a line from c gives c, a, b.
        uids.Remove(uid);
        uids.Insert(0, uid);
    }

    void TellUnread(ShowCategoryType page, string uid) => Listeners.Call(onUnReadChanged, listener => listener(page, uid));

    /// <summary>
    /// Friendship is looked up at each call, so the same uid may give another page later;
    /// MoveToFriends then takes the old talk along. For types other than whisper and echo the uid
    /// plays no part.
    /// </summary>
    public ShowCategoryType GetShowCategoryType(NetClient.ChatType chatType, string uid) => chatType switch
    {
        NetClient.ChatType.whisper or NetClient.ChatType.echo => NetSociality.Instance.IsFriend(uid) ? ShowCategoryType.friends : ShowCategoryType.stranger,
        NetClient.ChatType.world or NetClient.ChatType.count => ShowCategoryType.all,
        NetClient.ChatType.team or NetClient.ChatType.battleGroup => ShowCategoryType.team,
        NetClient.ChatType.battle => ShowCategoryType.battle,
        _ => ShowCategoryType.count,
    };

    /// <summary>To show it: what was written while the player was away counts as seen from then on.</summary>
    public ShowCategory? GetShowCategory(ShowCategoryType type, string uid)
    {
        switch (type)
        {
            case ShowCategoryType.all: return mAllChatInfos;
            case ShowCategoryType.team: return mTeamChatInfos;
            case ShowCategoryType.battle: return mBattleChatInfos;
            case ShowCategoryType.friends or ShowCategoryType.stranger:
                ClearOffline(uid);
                // Makes an empty talk when there is none yet. That alone does not put the uid into
                // the list that GetPlayers gives; a line that arrives does.
                return Talk(GetPlayersShowCategory(type)!, uid);
            default: return null;
        }
    }

    /// <summary>With whom the player talks; who wrote last comes first.</summary>
    public List<string>? GetPlayers(ShowCategoryType type) => type switch
    {
        ShowCategoryType.friends => mFriends,
        ShowCategoryType.stranger => mStrangers,
        _ => null,
    };

    public Dictionary<string, ShowCategory>? GetPlayersShowCategory(ShowCategoryType pageType) => pageType switch
    {
        ShowCategoryType.friends => mFriendChatInfoDictionary,
        ShowCategoryType.stranger => mStrangerChatInfoDictionary,
        _ => null,
    };

    /// <summary>The last that somebody himself has said in a talk; none when he has only listened.</summary>
    public Item? GetLastChatItemOf(ShowCategoryType page, string uid) =>
        GetPlayersShowCategory(page)?.GetValueOrDefault(uid)?.chatItemList.Select(mItems.GetValueOrDefault).LastOrDefault(item => item?._srcUid == uid);

    /// <summary>
    /// For friends and strangers it adds up their talks: 2, 0 and 3 unread lines make 5. The page
    /// count has no talks and gives 0.
    /// </summary>
    public int GetUnreadeCount(ShowCategoryType pageType) => pageType switch
    {
        ShowCategoryType.all => mAllChatInfos.unreadedCount,
        ShowCategoryType.team => mTeamChatInfos.unreadedCount,
        ShowCategoryType.battle => mBattleChatInfos.unreadedCount,
        _ => GetPlayersShowCategory(pageType)?.Values.Sum(static talk => talk.unreadedCount) ?? 0,
    };

    /// <summary>Marks the copy that is shown, so one line counts once.</summary>
    public void SetItemReaded(ShowCategory? category, ShowCategoryType categoryType, Item? chatItem)
    {
        if (category == null || chatItem is not { readed: false }) return;
        chatItem.readed = true;
        // Stays at 0 when the page was cleared while a window still held the copy of an unread
        // line.
        category.unreadedCount = Math.Max(0, category.unreadedCount - 1);
        TellUnread(categoryType, chatItem.ownerUid);
    }

    public void ClearOffline(string otherUid)
    {
        // The mark goes with the first call, so opening the talk again sends nothing until another
        // offline whisper marks the sender.
        if (mHasOfflineOthers.Remove(otherUid)) NetManager.Instance.SendCustom(ClientCustom.chat, "clearOffline", otherUid);
    }

    public void Clear()
    {
        // mLastId is not set back, so an id that a window still holds finds nothing, and not some
        // new line.
        mItems.Clear();
        mWhispers.Clear();
        mAllChatInfos.Clear();
        mTeamChatInfos.Clear();
        mBattleChatInfos.Clear();
        mFriendChatInfoDictionary.Clear();
        mStrangerChatInfoDictionary.Clear();
        mFriends.Clear();
        mStrangers.Clear();
    }

    public void ClearShowCategory(ShowCategoryType categoryType)
    {
        // Empties only the page: the lines stay in mItems, where GetLastChatItem can still find
        // them. These three pages do not look at the uid, so an empty one will do.
        if (categoryType is ShowCategoryType.all or ShowCategoryType.team or ShowCategoryType.battle) GetShowCategory(categoryType, "")!.Clear();
        else Logger.Error("ClearShowCategory:" + NotSupported);
    }
}
