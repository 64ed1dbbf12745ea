/*
 * Ties the chat to what happens around it: messages from the receiver, changes in relations,
 * entering a team, game states and the loss of the connection. Listen subscribes to them from the
 * constructor, so the instances it names must exist by then. Announcements and chat go on to
 * AddChatItem, while a change in relations moves a talk from strangers to friends or drops it.
 */
using Skarn.Net;

namespace Skarn.Client;

public sealed partial class NetChatInfo
{
    void Listen()
    {
        var net = NetManager.Instance;
        net.netClient.Receiver.OnInfo += OnInfo;
        net.netClient.Receiver.OnChat += OnChat;
        net.OnAfterDisconnected += Clear;
        NetSociality.Instance.onAdd += OnRelationAdded;
        NetSociality.Instance.onRemove += DropTalk;
        NetSociality.Instance.onChanged += OnRelationChanged;
        NetTeamInfo.Instance.OnEnterTeam += static () => Instance.ClearShowCategory(ShowCategoryType.team);
        GameManager.Instance.OnGameStateChanged += OnGameStateChanged;
    }

    void OnInfo(object? sender, EventInfoArgs e)
    {
        if (e.type != NetClient.InfoType.broadcast) return;
        var text = Utils.Format(e.content, e.paras ?? []);
        AnnounceEvent.Raise(e.type, text, 1);
        // Filed as count, which puts it on the page for all and lets its tags stand. That page has
        // no owner, hence the empty uids.
        AddChatItem(NetClient.ChatType.count, text, DateTime.Now, false, "", "", "", 0, 0);
    }

    void OnChat(object? sender, EventChatArgs e)
    {
        // After a reconnect the server brings again what the player has not looked at yet, or may not have got.
        if (e.chatType == NetClient.ChatType.whisper && !mWhispers.Add((e.srcUid, e.chatTime, e.chatContent)) && e.offline)
        {
            // Live whispers are remembered too, so one seen live and brought again as offline ends
            // here. Its sender is marked once more, so that opening his talk sends the server
            // another clearOffline.
            mHasOfflineOthers.Add(e.srcUid);
            return;
        }
        AddChatItem(e.chatType, e.chatContent, e.chatTime, e.offline, e.srcUid, e.srcUid, e.srcName, e.iconId, e.level);
    }

    void OnRelationAdded(string uid)
    {
        if (NetSociality.Instance.IsFriend(uid)) MoveToFriends(uid);
    }

    void OnRelationChanged(string uid)
    {
        // Asked first, so a friend who is also on the black list loses his talk.
        if (NetSociality.Instance.IsInBlackList(uid)) DropTalk(uid);
        else if (NetSociality.Instance.IsFriend(uid)) MoveToFriends(uid);
    }

    void MoveToFriends(string uid)
    {
        if (!mStrangerChatInfoDictionary.Remove(uid, out var talk)) return;
        mStrangers.Remove(uid);
        // The talk itself moves, with its lines, its unread count and the text begun in it.
        mFriendChatInfoDictionary[uid] = talk;
        PutFirst(mFriends, uid);
    }

    void DropTalk(string uid)
    {
        ShowCategoryType page;
        if (mStrangerChatInfoDictionary.Remove(uid, out var talk)) page = ShowCategoryType.stranger;
        else if (mFriendChatInfoDictionary.Remove(uid, out talk)) page = ShowCategoryType.friends;
        else return;
        GetPlayers(page)!.Remove(uid);
        ClearOffline(uid);
        // Told after the removal, so a listener that counts again no longer finds these lines.
        if (talk.unreadedCount > 0) TellUnread(page, uid);
    }

    void OnGameStateChanged(GameState oldState, GameState newState)
    {
        if (newState == GameState.ReadyBattle) ClearShowCategory(ShowCategoryType.battle);
        else if (newState == GameState.Login) Clear();
    }
}
