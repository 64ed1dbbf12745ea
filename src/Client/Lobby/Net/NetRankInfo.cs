using Skarn.Net;

namespace Skarn.Client;

/// <summary>The player's place on the ladder, the season's prizes, and the best players of all.</summary>
public sealed class NetRankInfo
{
    public const int RewardStateLock = 0, RewardStateCanGet = 1, RewardStateHasGet = 2;

    static NetRankInfo() => Application.Ended += static () => Instance = null!;

    public sealed record Item(string uid, string name, int icon_index, int level, int rankOrder, int rankLevel, int rankScore);

    readonly (string Attribute, Action<AttrCallbackPara> Handler)[] m_Handlers;

    /// <summary>Answers to earlier questions come too late.</summary>
    int m_Query;

    public NetRankInfo()
    {
        Instance = this;
        m_Handlers = [(PlayerAttr.rankSeason, _ => OnSeasonChanged?.Invoke()), (PlayerAttr.rankLevel, _ => OnLevelChanged?.Invoke()), (PlayerAttr.rankScore, _ => OnScoreChanged?.Invoke())];
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
    }

    public static NetRankInfo Instance { get; private set; } = null!;

    public event Action? OnSeasonChanged;
    public event Action? OnLevelChanged;
    public event Action? OnScoreChanged;

    static QxObject? Player => NetManager.Instance.netMainPlayer;

    void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame)
        {
            foreach (var (attribute, handler) in m_Handlers) Player?.AddAttrCallback(attribute, handler);
            // All may have changed while the connection was away, also by a request whose answer got lost.
            OnSeasonChanged?.Invoke();
            OnLevelChanged?.Invoke();
            OnScoreChanged?.Invoke();
        }
        else if (oldStatus == NetStatus.ingame)
        {
            foreach (var (attribute, handler) in m_Handlers) Player?.RemoveAttrCallback(attribute, handler);
        }
    }

    // ---- the player's own; -1 before the server has told it

    public int season => Player is { } player ? (int)player.QueryAttr(PlayerAttr.rankSeason) is >= 0 and <= byte.MaxValue and var season ? season : 0 : -1;

    public int level => Player is { } player ? (int)player.QueryAttr(PlayerAttr.rankLevel) : -1;

    public int score => Player is { } player ? (int)player.QueryAttr(PlayerAttr.rankScore) : -1;

    // ---- prizes

    static RankSectionScoreRewardInfo.Item[] Sections => RankDatabase.current.rankSectionScoreRewardInfo.items;

    public int GetScoreSectionRewardState(int section)
    {
        if (section < 0 || section >= Sections.Length || score < Sections[section].score || Player == null) return RewardStateLock;
        return UtilFunc.testRecordFlag(PlayerRec.rank_score_reward_rec, section) ? RewardStateHasGet : RewardStateCanGet;
    }

    public bool QueryHasAnyRewardCanTake() => GetFirstHasRewardCanTakeSection() >= 0;

    /// <summary>-1 when none waits.</summary>
    public int GetFirstHasRewardCanTakeSection()
    {
        for (var section = 0; section < Sections.Length; section++)
            if (GetScoreSectionRewardState(section) == RewardStateCanGet) return section;
        return -1;
    }

    /// <summary>Takes a prize. The callback hears whether it has worked.</summary>
    public void GetScoreSectionReward(int section, Action<bool>? onFinish) => NetManager.Instance.Rpc(ClientRpc.ranking, result =>
    {
        var isTaken = result.GetBoolean(0);
        if (!isTaken && result.GetString(1) is not "" and var text) PopInfoWindow.ShowInfo(TextManager.GetText(text));
        onFinish?.Invoke(isTaken);
    }, "getScoreReward", section);

    // ---- the best players

    /// <summary>The last question for them has been answered.</summary>
    public bool isQueryOver { get; private set; }

    /// <summary>When they were last asked for, in seconds of the game's own clock: that of the device may be set back.</summary>
    public double sendTime { get; private set; } = Time.Now;

    /// <summary>The best one first.</summary>
    public List<Item> worldRankListViewItems { get; private set; } = [];

    public void SendQueryRankList()
    {
        isQueryOver = false;
        sendTime = Time.Now;
        var query = ++m_Query;
        var ofSeason = Player is { } player ? (int)player.QueryAttr(PlayerAttr.rankSeason) : 0;
        WebGameApiManager.Instance.QueryWorldRanking(answer =>
        {
            if (query != m_Query) return;
            worldRankListViewItems = [.. answer.items.Select(static (item, index) => new Item(item.accUid, item.name, item.icon, 0, index + 1, item.rank, item.score))];
            isQueryOver = true;
        }, NetManager.Instance.ServerId, ofSeason);
    }
}
