using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// Follows how far the player is, as long as he is at home. A reconnect brings a new object for him, and the lobby's scene a new table. Both are
/// followed from then on.
/// </summary>
public static class AchieveManager
{
    static AchieveData[] m_Followed = [];
    static NetManager? m_Net;
    static QxObject? m_Player;

    static AchieveManager() => Application.Ended += static () => (m_Followed, m_Net, m_Player, achieveCompleted) = ([], null, null, null);

    /// <summary>The server has completed one or more.</summary>
    public static event Action? achieveCompleted;

    public static AchieveData[] achieves => AchieveDatabase.current.allAchieves;

    public static bool IsComplete(int achievementId) => UtilFunc.testRecordFlag(PlayerRec.player_achievement_rec, achievementId);

    public static void Start()
    {
        Destroy();
        if (!NetManager.HasInstance()) return;
        m_Net = NetManager.Instance;
        m_Net.onNetStatusChanged += OnNetStatusChanged;
        AchieveDatabase.onLoaded += BindAnew;
        BindAchieves();
    }

    public static void Destroy()
    {
        m_Net?.onNetStatusChanged -= OnNetStatusChanged;
        AchieveDatabase.onLoaded -= BindAnew;
        m_Net = null;
        UnBindAchieves();
    }

    static void OnNetStatusChanged(NetStatus oldStatus, NetStatus newStatus)
    {
        if (newStatus == NetStatus.ingame && m_Net!.netMainPlayer != m_Player) BindAnew();
    }

    static void BindAnew()
    {
        UnBindAchieves();
        BindAchieves();
        // An answer may have been lost with the connection.
        AchieveDatabase.current.OnAchieveChanged(null);
    }

    static void BindAchieves()
    {
        if (m_Net!.netMainPlayer is not { } player) return;
        m_Player = player;
        player.AddRecordCallback(PlayerRec.player_achievement_rec, OnAchievementRecChanged);
        m_Followed = achieves;
        foreach (var achieve in m_Followed) achieve.BindData(player, IsComplete(achieve.id));
    }

    static void UnBindAchieves()
    {
        foreach (var achieve in m_Followed) achieve.UnBindData();
        m_Followed = [];
        m_Player?.RemoveRecordCallback(PlayerRec.player_achievement_rec, OnAchievementRecChanged);
        m_Player = null;
    }

    static void OnAchievementRecChanged(RecordOpPara para)
    {
        var completed = Array.FindAll(m_Followed, static achieve => !achieve.hasComplete && IsComplete(achieve.id));
        foreach (var achieve in completed) achieve.SetComplete();
        if (completed.Length > 0) achieveCompleted?.Invoke();
    }
}
