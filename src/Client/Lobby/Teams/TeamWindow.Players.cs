/*
 * Keeps the list of friends or strangers beside the team. RefreshPlayerList builds it whole when
 * the window opens or the page changes; in between, the events attached by FollowPlayers add,
 * remove, redraw or move single rows. Members of the team are left out: who joins loses his row,
 * and who leaves gets it back if he belongs to the open page. ForgetPlayers must detach the same
 * handlers that FollowPlayers attaches.
 */
using Skarn.Net;

namespace Skarn.Client;

// Whom the player can invite. They stand grouped by their state; who changes his own becomes the last of the new group.
public sealed partial class TeamWindow
{
    public PageContainer playerPageContainer = null!;
    public ListView playerListView = null!;
    /// <summary>Shown where there is nobody to invite.</summary>
    public Node? nobody;

    enum PlayerPageType
    {
        friends, stranger, count,
    }

    /// <summary>
    /// Null without a page or with an unknown key. The list then stays empty, since no relation's
    /// group equals null.
    /// </summary>
    SocialityGroup? Group => playerPageContainer.currentPage?.key switch
    {
        PlayerPageType.friends => SocialityGroup.friends,
        PlayerPageType.stranger => SocialityGroup.stranger,
        _ => null,
    };

    void InitPlayers()
    {
        playerPageContainer.SetPageKey(0, PlayerPageType.friends);
        playerPageContainer.SetPageKey(1, PlayerPageType.stranger);
        playerPageContainer.onCurrentPageChanged += _ => RefreshPlayerList();
    }

    void FollowPlayers()
    {
        NetSociality.Instance.onAdd += OnSocialityAdd;
        NetSociality.Instance.onRemove += OnSocialityRemove;
        NetAttentionPlayerInfo.Instance.onItemChanged += OnPlayerInfoChanged;
        Team.OnPlayerResponseInvite += OnPlayerResponseInvite;
        // Who is not watched has no state.
        NetAttentionPlayerInfo.Instance.AddAttention([.. from item in NetSociality.Instance.GetItems(SocialityGroup.friends).Concat(NetSociality.Instance.GetItems(SocialityGroup.stranger)) select item.uid]);
    }

    void ForgetPlayers()
    {
        NetSociality.Instance.onAdd -= OnSocialityAdd;
        NetSociality.Instance.onRemove -= OnSocialityRemove;
        NetAttentionPlayerInfo.Instance.onItemChanged -= OnPlayerInfoChanged;
        Team.OnPlayerResponseInvite -= OnPlayerResponseInvite;
    }

    void RefreshPlayerList()
    {
        // Cleared before the check, so that a page change in a closed window leaves no old rows.
        playerListView.Clear();
        if (!IsShow || Group is not { } group) return;
        var players = NetSociality.Instance.GetItems(group).Where(static item => !Team.IsTeamMate(item.uid)).Select(NetSociality.GenShowData);
        // OrderBy is stable: players of the same state keep the order in which GetItems gives
        // them.
        foreach (var player in players.OrderBy(static player => Place(player.state))) Add(player);
        ShowWhetherEmpty();
    }

    /// <summary>Offline comes last.</summary>
    static int Place(PlayerState state) => state == PlayerState.offline ? int.MaxValue : (int)state;

    void ShowWhetherEmpty() => nobody?.Active = playerListView.viewItemList.Count == 0;

    TeamPlayerListViewItem Add(NetSociality.ShowItem player)
    {
        var item = (TeamPlayerListViewItem)playerListView.AddItem(player.uid)!;
        item.onInviteButtonClicked += () => OnPlayerListInviteButtonClicked(player.uid);
        item.RefreshContent(player);
        return item;
    }

    TeamPlayerListViewItem? FindPlayer(string uid) => playerListView.GetItem(uid) as TeamPlayerListViewItem;

    /// <summary>Behind the others of its state.</summary>
    static void Move(TeamPlayerListViewItem item)
    {
        // At the end the row is out of the way, so the index found below is just where it belongs.
        // With places 1, 1, 3 and a moved row of 1, the first greater place is at index 2, which
        // gives 1, 1, 1, 3. If none is greater, it stays last.
        item.Node.MoveToLast();
        var rows = item.Node.Parent!.Children;
        for (var i = 0; i < rows.Count; i++)
        {
            // Rows that were removed go only at the end of the frame.
            if (!rows[i].Active || rows[i].Get<TeamPlayerListViewItem>() is not { } other || !other || Place(other.State) <= Place(item.State)) continue;
            item.Node.SiblingIndex = i;
            return;
        }
    }

    void OnPlayerInfoChanged(NetAttentionPlayerInfo.Item info)
    {
        if (Team.IsTeamMate(info.uid))
        {
            FindMember(info.uid)?.RefreshContent();
            OnSocialityRemove(info.uid);
        }
        else if (FindPlayer(info.uid) is not { } item)
        {
            // He may belong to the other page or to no group; OnSocialityAdd sorts that out.
            OnSocialityAdd(info.uid);
        }
        else if (NetSociality.Instance.GetItem(info.uid) is { } relation)
        {
            // Read first, because RefreshContent overwrites it. A new name or level alone must not
            // move the row.
            var oldState = item.State;
            item.RefreshContent(NetSociality.GenShowData(relation));
            if (item.State != oldState) Move(item);
        }
    }

    void OnSocialityAdd(string uid)
    {
        // No row for a team mate, for who has one already, for who is no longer known, or for who
        // belongs to the other page.
        if (Team.IsTeamMate(uid) || FindPlayer(uid) != null || NetSociality.Instance.GetItem(uid) is not { } relation || relation.group != Group) return;
        // Add puts the row at the end whatever its state, so Move has to follow.
        Move(Add(NetSociality.GenShowData(relation)));
        ShowWhetherEmpty();
    }

    void OnSocialityRemove(string uid)
    {
        if (playerListView.RemoveItem(FindPlayer(uid))) ShowWhetherEmpty();
    }

    void OnPlayerListInviteButtonClicked(string uid)
    {
        if (Team.IsTeamMate(uid)) return;
        Team.TeamInvite(uid);
        // The request may have been too fast after the last one.
        FindPlayer(uid)?.RefreshInviteButton(Team.QueryIsWaitInvite(uid));
    }

    /// <summary>
    /// Either answer ends the waiting. The row of one who accepts goes when OnTeamAdd hears that he
    /// has joined.
    /// </summary>
    void OnPlayerResponseInvite(string uid, bool accepted) => FindPlayer(uid)?.RefreshInviteButton(waiting: false);
}
