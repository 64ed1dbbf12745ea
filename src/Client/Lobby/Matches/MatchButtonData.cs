/*
 * Gives bound controls the values of one kind of battle by key: lock, extra reward and the wait
 * until that reward is due. The constructor tries Describe at once; while the server's item is
 * missing, Update tries again at each call. Once it is there, Update only counts the time and
 * reports changes. The getters compute nothing lasting, they read the fields that Describe and
 * CountTime have set.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>A kind of battle: whether the player may choose it, and what it brings beside the usual reward once in a while.</summary>
public sealed class MatchButtonData : BindableDataProvider
{
    static readonly Color kRewardEnableColor = Color.White, kRewardWaitColor = new(0.5f, 0.5f, 0.5f, 1);

    /// <summary>
    /// Reported together when the item arrives, since until then the getters give empty values for
    /// them. A new key that depends on the item belongs here too.
    /// </summary>
    static readonly string[] Described = ["IsLock", "LockText", "RewardLeftTime", "ShowRewardLeftTime", "HasReward", "RewardIcon", "RewardTitle", "RewardDesc", "RewardAmount", "ShowRewardAmount"];

    readonly string m_Key;
    readonly Action<string> m_ClickAction;
    readonly DateTime m_LastTakeTime;
    NetBattleInfo.Item? m_BattleItem;
    ToolItemData? m_RewardItemData;
    bool m_LockLevel;
    int m_RewardLeftTime;

    public MatchButtonData(string key, Action<string> clickAction)
    {
        (m_Key, m_ClickAction) = (key, clickAction);
        // Read only here, so a reward taken later shows in a new object, not in this one.
        m_LastTakeTime = GetLastTakeTime(key);
        Describe();
    }

    static DateTime GetLastTakeTime(string battleType)
    {
        // The default lies so far back that an interval of usual length has long passed: without a
        // player or a record the reward is due at once.
        if (NetManager.Instance.netMainPlayer is not { } player) return default;
        var row = player.FindRecordRow(PlayerRec.extrareward_rec, (int)ExtraRewardRecColumn.battleType, battleType);
        // The record holds the time as a double in OLE Automation form, counted in days.
        return row < 0 ? default : DateTime.FromOADate((double)player.QueryRecordGridValue(PlayerRec.extrareward_rec, row, (int)ExtraRewardRecColumn.time));
    }

    /// <summary>The server has not said yet what this kind is like.</summary>
    public bool IsWaiting => m_BattleItem == null;

    void Describe()
    {
        if (NetBattleInfo.Instance.GetBattleItem(m_Key) is not { } item) return;
        m_BattleItem = item;
        // Without a player the level counts as 0, which locks each kind that needs level 1 or
        // more.
        var level = NetManager.Instance.netMainPlayer is { } player ? (int)player.QueryAttr(PlayerAttr.level) : 0;
        // A needLevel below 1 means no lock. With needLevel 10, level 9 is locked and level 10 is
        // open.
        m_LockLevel = item.needLevel >= 1 && level < item.needLevel;
        m_RewardItemData = ToolItemDataSet.GetItem(item.extraItemId);
        // Must come before the reports, so that whoever reads the values on them finds the time
        // already counted.
        CountTime();
        foreach (var key in Described) SetChanged(key);
        SetChanged("RewardColor");
    }

    void CountTime()
    {
        // As the server reckons, whose clock may have been ahead.
        var left = m_BattleItem!.extraInterval - (NetManager.Instance.serverTime - m_LastTakeTime).Duration().TotalSeconds;
        // Rounded up, so that 0 appears only when the wait is truly over. With an interval of 3600
        // and 3599.5 seconds gone, 0.5 is left and 1 is shown.
        m_RewardLeftTime = left <= 0 ? 0 : (int)Math.Ceiling(left);
    }

    public void Update()
    {
        if (IsWaiting)
        {
            Describe();
            return;
        }
        // Without an extra reward there is no time to show.
        if (m_RewardItemData == null) return;
        var shown = m_RewardLeftTime;
        CountTime();
        // Calls within the same second report nothing, which spares the bound controls.
        if (m_RewardLeftTime == shown) return;
        SetChanged("RewardLeftTime");
        SetChanged("ShowRewardLeftTime");
        SetChanged("RewardColor");
    }

    /// <summary>
    /// Before the item has come, each key gives false, as does an unknown one.
    /// </summary>
    public override bool GetBool(string key) => key switch
    {
        "IsLock" => m_LockLevel,
        "HasReward" => m_RewardItemData != null,
        "ShowRewardAmount" => m_BattleItem?.extraItemAmount > 0,
        "ShowRewardLeftTime" => m_RewardLeftTime > 0,
        _ => false,
    };

    /// <summary>
    /// An arm whose condition fails falls through to the empty text, so "LockText" is empty for an
    /// open kind and "RewardLeftTime" for a reward that is due.
    /// </summary>
    public override string GetString(string key) => key switch
    {
        "ID" => m_Key,
        "LockText" when m_LockLevel => TextManager.GetText("MatchLockLevel", m_BattleItem!.needLevel),
        "RewardTitle" => m_RewardItemData?.GetTitle() ?? "",
        "RewardDesc" => m_RewardItemData?.GetDescription() ?? "",
        "RewardAmount" when m_BattleItem != null => $"x{m_BattleItem.extraItemAmount}",
        "RewardLeftTime" when m_RewardLeftTime > 0 => TextManager.GetLeftTimeText("MatchRewardLeftTime", m_RewardLeftTime),
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key == "RewardIcon" ? m_RewardItemData?.GetIcon() : null;

    /// <summary>
    /// Grey only while the reward is still to wait for; other keys get white too.
    /// </summary>
    public override Color GetColor(string key) => key == "RewardColor" && m_RewardLeftTime > 0 ? kRewardWaitColor : kRewardEnableColor;

    public override BindAction? GetAction(string key) => key == "Click" ? OnClickAction : null;

    void OnClickAction(string id)
    {
        // Reported before the action runs, so listeners hear of the click first.
        SetChanged("OnClick");
        m_ClickAction(id);
    }
}
