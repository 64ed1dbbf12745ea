/*
 * Fills a list with the season's best players or with the player's friends, and keeps the player's
 * own row up to date. Both pages go through RefreshPlayerList, which empties the list and turns to
 * FillFriends or FillWorld; both of these end in Finish. The world page may first have to wait in
 * a coroutine until the ranking has come. FillWorld leaves its copy of the ranking in
 * worldRankList, by which FillFriends later settles equal scores.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>The best players of the season, and how the player stands among his friends.</summary>
public sealed class RankListWindow : Window
{
    public enum PlayerPageType { world, friend, count }

    /// <summary>In seconds: the ranking is asked for no more often.</summary>
    const double QueryPause = 10;

    const float HalfTurn = 180;

    public PageContainer playerPageContainer = null!;
    public ListView playerListView = null!;

    /// <summary>The player's own row, which is always there.</summary>
    public RankListViewItem myRankListViewItem = null!;

    /// <summary>Turns while the ranking is awaited. What stands around it is shown with it.</summary>
    public Image? iconImg;

    /// <summary>
    /// isReashSelf tells Finish whether the fill has met the player's uid, so it must be cleared
    /// before a new fill starts.
    /// </summary>
    bool m_rotate, isReashSelf;
    List<NetRankInfo.Item> worldRankList = [];
    Routine? m_Waiting;

    static NetRankInfo Ranks => NetRankInfo.Instance;

    protected override void OnInit()
    {
        Ranks.SendQueryRankList();
        playerPageContainer.SetPageKey(0, PlayerPageType.world);
        playerPageContainer.SetPageKey(1, PlayerPageType.friend);
        playerPageContainer.currentPageIndex = 0;
        // Added after the first page is chosen, so that this choice does not fill the list yet;
        // OnShow does that.
        playerPageContainer.onCurrentPageChanged += _ => RefreshPlayerList();
    }

    protected override void OnShow()
    {
        // A query still under way is not sent again: AwaitWorld waits for its answer.
        if (Ranks.isQueryOver && Time.Now - Ranks.sendTime >= QueryPause) Ranks.SendQueryRankList();
        RefreshPlayerList();
    }

    protected override void OnClose() => StopWaiting();

    void StopWaiting()
    {
        CoroutineHandler.StopStaticCoroutine(m_Waiting);
        m_Waiting = null;
    }

    public void RefreshPlayerList()
    {
        // A ranking that still comes for another page would fill this one.
        StopWaiting();
        playerListView.Clear();
        ShowLoading(true);
        isReashSelf = false;
        // Any key but friend, and a missing page too, leads to the world ranking.
        if (playerPageContainer.currentPage?.key is PlayerPageType.friend) FillFriends();
        else if (Ranks.isQueryOver) FillWorld();
        else m_Waiting = CoroutineHandler.StartStaticCoroutine(AwaitWorld());
    }

    Steps AwaitWorld()
    {
        while (!Ranks.isQueryOver) yield return null;
        FillWorld();
    }

    void FillWorld()
    {
        worldRankList = [.. Ranks.worldRankListViewItems];
        foreach (var item in worldRankList)
        {
            var row = (RankListViewItem)playerListView.AddItem(item.uid)!;
            if (item.uid == NetManager.Instance.AccUid) ShowSelf(item.rankOrder);
            row.RefreshWorldContent(item);
        }
        Finish();
    }

    void FillFriends()
    {
        var self = NetManager.Instance.AccUid;
        var name = (string)(NetManager.Instance.netMainPlayer?.QueryAttr(PlayerAttr.name) ?? "");
        var friends = NetSociality.Instance.GetItems(SocialityGroup.friends).Append(new(self, SocialityGroup.friends, name, default, "", false));
        // A friend outside the ranking gets int.MaxValue below and so comes after ranked ones of
        // the same score. While worldRankList is still empty, equal scores keep their order, with
        // the player last, because the sort is stable.
        var places = worldRankList.ToLookup(static item => item.uid, static item => item.rankOrder);
        var order = 1;
        foreach (var friend in friends.OrderByDescending(static friend => NetSociality.GenShowData(friend.uid).rankScore).ThenBy(friend => places[friend.uid].FirstOrDefault(int.MaxValue)))
        {
            var row = (RankListViewItem)playerListView.AddItem(friend.uid)!;
            if (friend.uid == self) ShowSelf(order);
            row.RefreshContent(friend, order++, null);
        }
        Finish();
    }

    void ShowSelf(int order)
    {
        isReashSelf = true;
        myRankListViewItem.Node.Active = true;
        myRankListViewItem.RefreshMySelfInfo(order);
    }

    void Finish()
    {
        // The fill has not met the player, so the own row is filled here, with 0 as its place.
        if (!isReashSelf) ShowSelf(0);
        ShowLoading(false);
        playerListView.scrollPosition = 1;
    }

    void ShowLoading(bool isLoading)
    {
        m_rotate = isLoading;
        iconImg?.Node.Parent!.Active = isLoading;
    }

    protected override void OnFrame()
    {
        // Half a turn a second at any frame rate: a frame of 0.1 s turns by -18 degrees, given in
        // radians.
        if (m_rotate && iconImg) iconImg.Node.LocalRotation *= System.Numerics.Quaternion.CreateFromAxisAngle(System.Numerics.Vector3.UnitZ, -HalfTurn * Time.Delta * MathF.PI / 180);
    }
}
