/*
 * Ranks camps by the sum of their members' scores, for the board of pairs. AddToGroup fills
 * m_groupList as players come, RankGroups derives the order of camps from it, and the getters look
 * up a rank in that order. A rank is therefore only as fresh as the last RankGroups.
 */
using Skarn.Sim;

namespace Skarn.Client;

// Pairs are ranked by what both have together.
public sealed partial class MatchRankManager
{
    /// <summary>By camp, in the order in which they were first seen.</summary>
    readonly OrderedDictionary<int, List<ClientObject>> m_groupList = [];

    /// <summary>The camps in the order of their ranks.</summary>
    readonly List<int> m_groupRankList = [];
    VantriDoubleRankWindow? m_doubleMatchRankWindow;

    void AddToGroup(ClientObject player)
    {
        var camp = Read(player, Attr.camp);
        if (!m_groupList.TryGetValue(camp, out var group)) m_groupList[camp] = group = [];
        group.Add(player);
    }

    void RankGroups()
    {
        m_groupRankList.Clear();
        // Scores of 300 and 50 make 350 and beat 200 and 100. The sort is stable, so camps with
        // equal sums stay in the order in which they were first seen.
        m_groupRankList.AddRange(m_groupList.OrderByDescending(static group => group.Value.Sum(static player => Read(player, Attr.score))).Select(static group => group.Key));
        if (!m_doubleMatchRankWindow) return;
        m_doubleMatchRankWindow.RefreshSelfUI((int)m_matchType, GetSelfGroupRankInfo());
        m_doubleMatchRankWindow.RefreshPlayerUI((int)m_matchType, GetGroupRankInfo(1));
    }

    public GroupRankInfo GetGroupRankInfo(int rank)
    {
        if (rank < 1 || rank > m_groupRankList.Count) return GroupRankInfo.Null;
        var camp = m_groupRankList[rank - 1];
        // Names, scores and types are all drawn from this one array, so an index means the same
        // player in each.
        var players = m_groupList[camp].OrderByDescending(static player => Read(player, Attr.score)).ToArray();
        return new(rank, [.. players.Select(static player => (string)player.QueryAttr(Attr.name))], [.. players.Select(static player => Read(player, Attr.score))],
            [.. players.Select(ObjectTypeManager.GetObjectType)], camp, m_SelfCamp);
    }

    /// <summary>
    /// A camp that is not ranked has index -1, thus rank 0, which yields Null.
    /// </summary>
    public GroupRankInfo GetSelfGroupRankInfo() => GetGroupRankInfo(m_groupRankList.IndexOf(m_SelfCamp) + 1);
}
