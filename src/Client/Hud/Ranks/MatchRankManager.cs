/*
 * Keeps the ranking in step with the players' attributes and hands it to the board of the match
 * type. A new player or a changed attribute only sets m_RankChange; the next update sorts and
 * refreshes once, however many changes came before it. Pairs are kept in m_groupList, all other
 * players in m_clientPlayerRankList, so only one of them is filled in a battle. Stopping or
 * pausing closes the boards and empties both.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>Ranks the players while they fight, and shows it. <c>MatchRankManager.Pairs.cs</c> ranks pairs.</summary>
public sealed partial class MatchRankManager : WorldSystem
{
    readonly BattleObjects<ClientObject> m_players = new(static player => player.simObjType == SimObjectType.player ? player : null);

    /// <summary>Who has left keeps his place.</summary>
    readonly List<ClientObject> m_clientPlayerRankList = [];
    readonly BattleType m_matchType = GameManager.Instance.matchType;
    MatchRankWindow? m_matchRankWindow;
    bool m_RankChange = true, m_WindowVisible = true;
    string m_SelfUid = "";
    int m_SelfCamp = -1;

    public static MatchRankManager? current => World.GetCurrentSystem<MatchRankManager>();

    /// <summary>Whether a new board shows the best players. That of single players always does.</summary>
    public bool isWindowVisible => m_WindowVisible || m_matchType != BattleType.VantriDouble;

    string ScoreAttribute => m_matchType == BattleType.VantriCamp ? Attr.floorOccupyCount : Attr.score;

    /// <summary>
    /// Must name whatever Compare reads for the match type, or a change would leave the order stale
    /// until something else sets m_RankChange.
    /// </summary>
    string[] WatchedAttributes => m_matchType == BattleType.VantriCamp ? [Attr.floorOccupyCount] : [Attr.killCount, Attr.deathCount, Attr.score];

    public override void OnCreate()
    {
        enabled = ready = m_matchType != BattleType.VantriEscape;
        updateType = UpdateType.FixedStep;
        // In VantriEscape there is no ranking: no player is followed and no event of the battle is
        // heard.
        if (!ready) return;
        m_players.OnAdd = OnPlayerCreated;
        m_players.On((_, _) => m_RankChange = true, WatchedAttributes);
        m_players.Follow();
        if (SimClientManager.Instance is not { } battle) return;
        battle.onStart += ShowWindow;
        battle.onResume += ShowWindow;
        battle.onStop += Clear;
        battle.onPause += Clear;
    }

    public override void OnDestroy()
    {
        m_players.Leave();
        ClearPlayers();
    }

    // ---- the board

    void ShowWindow()
    {
        // Other match types have no board here. VantriCamp is still ranked, and its order can be
        // asked for through the getters.
        switch (m_matchType)
        {
            case BattleType.Vantri:
                WindowDatabase.ShowWindow<MatchRankWindow>(window =>
                {
                    m_matchRankWindow = window;
                    Begin();
                });
                break;
            case BattleType.VantriDouble:
                WindowDatabase.ShowWindow<VantriDoubleRankWindow>(window =>
                {
                    m_doubleMatchRankWindow = window;
                    Begin();
                });
                break;
        }

        // Runs once the window is there. Setting m_RankChange fills the new board at the next
        // update, even if no score changes.
        void Begin()
        {
            SetWindowVisible(m_WindowVisible);
            m_RankChange = true;
        }
    }

    /// <summary>Whether the best players are shown. The first ranking on a board shows them again.</summary>
    public void SetWindowVisible(bool visible)
    {
        m_WindowVisible = visible;
        if (m_matchRankWindow) m_matchRankWindow.SetPlayerRankShow(visible);
        if (m_doubleMatchRankWindow) m_doubleMatchRankWindow.SetPlayerRankShow(visible);
    }

    // ---- the players

    void OnPlayerCreated(ClientObject player)
    {
        // Before all others.
        if (player.visualID == VisualManager.localPlayerID)
        {
            m_SelfUid = (string)player.QueryAttr(Attr.uid);
            m_SelfCamp = (int)player.QueryAttr(Attr.camp);
            // Empties the lists before he is added below, so that entries from before do not stand
            // beside the new ones. This is why he has to come first: whoever was listed earlier is
            // dropped.
            ClearPlayers();
        }
        if (m_matchType == BattleType.VantriDouble) AddToGroup(player);
        else m_clientPlayerRankList.Add(player);
        m_RankChange = true;
    }

    /// <summary>
    /// The windows are forgotten as well as closed, so updates no longer refresh them until
    /// ShowWindow brings new ones.
    /// </summary>
    void Clear()
    {
        WindowDatabase.CloseWindow<MatchRankWindow>();
        WindowDatabase.CloseWindow<VantriDoubleRankWindow>();
        (m_matchRankWindow, m_doubleMatchRankWindow) = (null, null);
        ClearPlayers();
    }

    /// <summary>
    /// The uid and camp of the local player stay, as OnPlayerCreated sets them just before calling
    /// this.
    /// </summary>
    void ClearPlayers()
    {
        m_clientPlayerRankList.Clear();
        m_groupList.Clear();
        m_groupRankList.Clear();
    }

    public override void OnUpdate()
    {
        if (!m_RankChange) return;
        m_RankChange = false;
        if (m_matchType == BattleType.VantriDouble)
        {
            RankGroups();
            return;
        }
        // Sorted even without a board, because GetRankInfo reads its ranks from this list.
        m_clientPlayerRankList.Sort(Compare);
        if (!m_matchRankWindow) return;
        m_matchRankWindow.RefreshPlayerUI((int)m_matchType, GetRankInfos(m_matchRankWindow.rankShowAmount));
        m_matchRankWindow.RefreshSelfUI((int)m_matchType, GetSelfRankInfo());
    }

    /// <summary>
    /// A negative result puts a first. A score of 500 comes before 400; at equal scores 3 kills
    /// come before 2, and at equal kills 1 death before 4. In VantriCamp only the floors count, and
    /// a tie there stays a tie.
    /// </summary>
    int Compare(ClientObject a, ClientObject b)
    {
        var byScore = Read(b, ScoreAttribute).CompareTo(Read(a, ScoreAttribute));
        if (byScore != 0 || m_matchType == BattleType.VantriCamp) return byScore;
        var byKills = Read(b, Attr.killCount).CompareTo(Read(a, Attr.killCount));
        return byKills != 0 ? byKills : Read(a, Attr.deathCount).CompareTo(Read(b, Attr.deathCount));
    }

    static int Read(ClientObject player, string attribute) => (int)player.QueryAttr(attribute);

    // ---- what the ranking says

    public RankInfo GetRankInfo(int rank)
    {
        if (rank < 1 || rank > m_clientPlayerRankList.Count) return RankInfo.Null;
        var player = m_clientPlayerRankList[rank - 1];
        var camp = Read(player, Attr.camp);
        // The local player is asked for first, since his camp would otherwise make him a mere
        // friend.
        var type = IsSelf(player) ? ObjectType.MainPlayer : camp == m_SelfCamp ? ObjectType.Friend : ObjectType.Enemy;
        return new(type, rank, (string)player.QueryAttr(Attr.name), Read(player, ScoreAttribute), camp);
    }

    /// <summary>
    /// Ranks beyond the last player are left out: with 2 players and a count of 3 the array has 2
    /// entries. The count must not be negative, or Range throws.
    /// </summary>
    public RankInfo[] GetRankInfos(int count) => [.. Enumerable.Range(1, count).Select(GetRankInfo).Where(static info => !info.IsNull)];

    /// <summary>
    /// If the local player is not listed, FindIndex gives -1, and rank 0 yields Null.
    /// </summary>
    public RankInfo GetSelfRankInfo() => GetRankInfo(m_clientPlayerRankList.FindIndex(IsSelf) + 1);

    bool IsSelf(ClientObject player) => (string)player.QueryAttr(Attr.uid) == m_SelfUid;
}
