/*
 * Keeps the rows of one relation group sorted by presence and in step with the network singletons.
 * Enabling the page subscribes to their events and builds the whole list; after that each event
 * touches single rows, found by uid. Because nothing sorts the list again, a row that arrives or
 * changes its state has to go through MoveToState to keep the order. The counter and the empty
 * notice are computed from the rows, so they are refreshed after the rows have changed.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Everybody of one group: who is here comes first, who is away last.</summary>
[FindsControls]
public sealed class SocialityMemberPage : Component
{
    public SocialityGroup group;
    public ListView memberListView = null!;
    [TextKey] public string memberCounterStringKey = "MemberCounter";
    public Label? memberCounterText;
    /// <summary>Shown while nobody is listed.</summary>
    public Node? nobody;

    protected override void OnEnabled()
    {
        NetAttentionPlayerInfo.Instance.onItemChanged += OnInfoChanged;
        var sociality = NetSociality.Instance;
        sociality.onAdd += OnRelationChanged;
        sociality.onRemove += OnRelationChanged;
        sociality.onChanged += OnRelationChanged;
        sociality.onFriendPointChanged += OnFriendPointChanged;
        sociality.onSendFriendPointClear += RefreshAllFriendPoints;
        // Events are not heard while the page is disabled, so the list is built from scratch each
        // time.
        RefreshAllItem();
    }

    protected override void OnDisabled()
    {
        // They may be gone when the program ends.
        NetAttentionPlayerInfo.Instance?.onItemChanged -= OnInfoChanged;
        if (NetSociality.Instance is not { } sociality) return;
        sociality.onAdd -= OnRelationChanged;
        sociality.onRemove -= OnRelationChanged;
        sociality.onChanged -= OnRelationChanged;
        sociality.onFriendPointChanged -= OnFriendPointChanged;
        sociality.onSendFriendPointClear -= RefreshAllFriendPoints;
    }

    void RefreshAllItem()
    {
        memberListView.Clear();
        var members = NetSociality.Instance.GetItems(group).ConvertAll(NetSociality.GenShowData);
        // Within one place the newest relation stands first here, whereas rows moved later by
        // MoveToState go to the end of their place.
        foreach (var member in members.OrderBy(static member => SocialityData.GetPlace(member.state)).ThenByDescending(static member => member.addTime)) AddItem(member);
        RefreshCounter();
    }

    SocialityPlayerListViewItem AddItem(NetSociality.ShowItem member)
    {
        var item = (SocialityPlayerListViewItem)memberListView.AddItem(member.uid)!;
        Refresh(item, member);
        return item;
    }

    static void Refresh(SocialityPlayerListViewItem item, NetSociality.ShowItem member)
    {
        item.RefreshContent(member);
        item.RefreshFriendShipButton(member);
    }

    SocialityPlayerListViewItem? GetItem(string uid) => (SocialityPlayerListViewItem?)memberListView.GetItem(uid);

    void RefreshCounter()
    {
        var members = memberListView.viewItemList;
        // Passes the number of rows that are not offline, then the number of all rows: five rows
        // with two offline give 3 and 5.
        memberCounterText?.text = TextManager.GetText(memberCounterStringKey, members.Count(static item => ((SocialityPlayerListViewItem)item).state != PlayerState.offline), members.Count);
        nobody?.Active = members.Count == 0;
    }

    /// <summary>Becomes the last of those who are where he is.</summary>
    void MoveToState(SocialityPlayerListViewItem item)
    {
        var place = SocialityData.GetPlace(item.state);
        // The index is the number of other rows whose place is not behind his. With others at
        // places 0, 0, 1 and 2, a row of place 1 gets index 3, between the 1 and the 2. This holds
        // only while the other rows are already in order.
        memberListView.MoveItem(item, memberListView.viewItemList.Count(other => other != item && SocialityData.GetPlace(((SocialityPlayerListViewItem)other).state) <= place));
    }

    void OnInfoChanged(NetAttentionPlayerInfo.Item info)
    {
        if (GetItem(info.uid) is not { } item) return;
        // Has to be read before Refresh, which overwrites the state in the row.
        var former = item.state;
        Refresh(item, NetSociality.GenShowData(info.uid));
        if (item.state == former) return;
        MoveToState(item);
        RefreshCounter();
    }

    /// <summary>Somebody has come into the group, or left it.</summary>
    void OnRelationChanged(string uid)
    {
        var (item, isMember) = (GetItem(uid), NetSociality.Instance.GetGroup(uid) == group);
        // Goes on only if list and group disagree. Repeated events and those about other groups
        // end here, and below, a player who is no member surely has a row.
        if (isMember == (item != null)) return;
        // AddItem fills the row first, since MoveToState reads the state from it.
        if (isMember) MoveToState(AddItem(NetSociality.GenShowData(uid)));
        else memberListView.RemoveItem(item);
        RefreshCounter();
    }

    void OnFriendPointChanged(string uid) => GetItem(uid)?.RefreshFriendShipButton();

    void RefreshAllFriendPoints()
    {
        foreach (var item in memberListView.viewItemList) ((SocialityPlayerListViewItem)item).RefreshFriendShipButton();
    }
}
