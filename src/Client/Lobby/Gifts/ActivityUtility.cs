/*
 * Works out from the player's attributes and records which gifts for days and for online time can
 * be had, and sends the requests for them. Nothing is stored here: each query reads the player and
 * the tables anew. A request passes a countdown under its own key before it is sent, and sending
 * alone does not alter what the queries answer.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>Which gifts wait for the player, and the requests for them.</summary>
public static class ActivityUtility
{
    static QxObject? Player => NetManager.Instance.netMainPlayer;

    // ---- day by day

    public static int daySignMax => DaySignDatabase.current?.max ?? 0;
    public static int daySignCount => Player is { } player ? (int)player.QueryAttr(PlayerAttr.daySignCount) : 0;
    public static bool hasDaySigned => Player is { } player && (bool)player.QueryAttr(PlayerAttr.isDaySigned);
    public static bool canDaySign => Player != null && !hasDaySigned && daySignCount < daySignMax;

    public static void SendDaySign()
    {
        // The countdown is asked last, so a try on a day that cannot be signed does not touch it.
        if (canDaySign && NetCustomCountDownManager.SecondsCountDown("SendDaySign")) NetManager.Instance.SendCustom(ClientCustom.daySign);
    }

    // ---- for time

    /// <summary>Seconds, in all visits.</summary>
    public static long totalOnlineTime
    {
        get
        {
            if (Player is not { } player) return 0;
            // The entry time is an OLE Automation date, a double counting days. The time since
            // then is added to the stored total, and a negative span counts as 0: 3000 stored and
            // 90.7 seconds here make 3090.
            var here = NetManager.Instance.serverTime - DateTime.FromOADate((double)player.QueryAttr(PlayerAttr.clientEntryTime));
            return (long)player.QueryAttr(PlayerAttr.totalOnlineTime) + Math.Max(0, (long)here.TotalSeconds);
        }
    }

    /// <summary>
    /// The table counts in minutes: 30 becomes 1800 seconds.
    /// </summary>
    static long GetSeconds(int index) => (TotalOnlineDatabase.current?.GetTime(index) ?? 0) * 60;

    /// <summary>
    /// The time must be exceeded, not just reached: for 1800 seconds, 1801 is the first total that
    /// counts.
    /// </summary>
    public static bool QueryTotalOnlineRewardEnable(int index) => GetSeconds(index) < totalOnlineTime;
    public static long QuaeryTotalOnlineRewardLeftTime(int index) => Math.Max(0, GetSeconds(index) - totalOnlineTime);
    /// <summary>
    /// Column 0 of the record holds the indexes of rewards already taken. Without a player the
    /// comparison with null is false, so nothing counts as taken.
    /// </summary>
    public static bool QueryTotalOnlineRewardHasGet(int index) => Player?.FindRecordRow(PlayerRec.totalonline_reward_rec, 0, index) >= 0;
    public static bool QueryTotalOnlineRewardCanGet(int index) => !QueryTotalOnlineRewardHasGet(index) && QueryTotalOnlineRewardEnable(index);
    public static bool QueryAnyTotalOnlineCanGet() => Enumerable.Range(0, TotalOnlineDatabase.current?.max ?? 0).Any(QueryTotalOnlineRewardCanGet);

    public static void SendGetTotalOnlineReward(int index)
    {
        if (NetCustomCountDownManager.SecondsCountDown("GetTotalOnlineReward")) NetManager.Instance.SendCustom(ClientCustom.totalOnlineReward, index);
    }

    // ---- all of it

    public static bool QueryHasNewmark() => canDaySign || QueryAnyTotalOnlineCanGet();

    public static bool hasFeedBack => Player is { } player && (bool)player.QueryAttr(PlayerAttr.isFeedBack);

    /// <summary>The callback is called once the code is on its way.</summary>
    public static void SendGiftCode(string code, Action callback) => Send("SendGiftCode", ClientCustom.GiftCode, code, callback);

    /// <summary>The callback is called once the text is on its way.</summary>
    public static void SendFeedBack(string text, Action callback) => Send("SendFeedBack", ClientCustom.feedback, text, callback);

    static void Send(string key, ClientCustom request, string text, Action callback)
    {
        // When the countdown refuses, the callback is not called either, so the caller keeps its
        // text.
        if (!NetCustomCountDownManager.SecondsCountDown(key)) return;
        NetManager.Instance.SendCustom(request, text);
        callback();
    }
}
