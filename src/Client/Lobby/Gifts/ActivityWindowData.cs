/*
 * Serves the gift window's bindings by string keys: they read through the Get methods, write
 * through the Set methods, and learn from SetChanged when to read again. OnShow begins the watches
 * on the player and fills the list of online rewards; OnClose ends the watches. In between, Update
 * has to be called regularly, because online rewards fall due by time alone.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>
/// Keys must match those of the bindings exactly: an unknown one reads as false, empty or null
/// here, and writing it does nothing.
/// </summary>
public sealed class ActivityWindowData : BindableDataProvider
{
    /// <summary>
    /// Each of these needs its case in both GetBool and SetBool.
    /// </summary>
    static readonly string[] PageKeys = ["TotalOnlineShow", "DaySignShow", "GiftCodeShow", "FeedBackShow"];

    readonly List<DaySignRewardData> m_DaySignRewards = [];
    readonly List<TotalOnlineRewardData> m_TotalOnlineRewards = [];
    readonly PlayerWatch m_DayWatch, m_OnlineWatch, m_FeedBackWatch;
    bool m_TotalOnlineShow = true, m_DaySignShow, m_GiftCodeShow, m_FeedBackShow;
    /// <summary>
    /// The values last told to the bindings. GetBool returns these, so a mark changes only with the
    /// next Update.
    /// </summary>
    bool m_TotalOnlineHasNewMark, m_DaySignHasNewMark;
    string m_GiftCode = "", m_FeedBack = "";

    public ActivityWindowData()
    {
        m_DayWatch = new(_ => OnDayChanged(), PlayerAttr.daySignCount, PlayerAttr.isDaySigned);
        // Taking a reward changes only its state, so the items are refreshed in place and the list
        // is not rebuilt.
        m_OnlineWatch = new(_ => m_TotalOnlineRewards.ForEach(static reward => reward.RefreshHasGet())) { records = [PlayerRec.totalonline_reward_rec] };
        // The text depends on isFeedBack, so it must be read again when that changes.
        m_FeedBackWatch = new(_ => SetChanged("FeedBackRewardText"), PlayerAttr.isFeedBack);
    }

    public void OnShow()
    {
        m_DayWatch.Begin();
        m_FeedBackWatch.Begin();
        m_TotalOnlineRewards.Clear();
        // The position in the table goes along as the reward's index, counted from 0 as in
        // ActivityUtility. Without a table the list is empty.
        m_TotalOnlineRewards.AddRange((TotalOnlineDatabase.current?.items ?? []).Select(static (item, index) => new TotalOnlineRewardData(index, item)));
        SetChanged("TotalOnlineRewards");
        // Begun after the list is filled, so that its callback finds the rewards of this showing.
        m_OnlineWatch.Begin();
        SetChanged("GiftCodeIsReady");
        SetChanged("FeedBackIsReady");
    }

    public void OnClose()
    {
        m_DayWatch.End();
        m_OnlineWatch.End();
        m_FeedBackWatch.End();
    }

    void OnDayChanged()
    {
        // The list is built anew, as are its items, so references to the old ones must not be
        // kept. The two flags are not stored but computed on reading, and have to be announced as
        // well.
        m_DaySignRewards.Clear();
        m_DaySignRewards.AddRange((DaySignDatabase.current?.items ?? []).Select(static (item, index) => new DaySignRewardData(index, item)));
        foreach (var key in (string[])["CanDaySign", "HasDaySigned", "DaySignRewards"]) SetChanged(key);
    }

    /// <summary>Every second: gifts come with time.</summary>
    public void Update()
    {
        m_TotalOnlineRewards.ForEach(static reward => reward.Refresh());
        SetMark(ref m_TotalOnlineHasNewMark, ActivityUtility.QueryAnyTotalOnlineCanGet(), "TotalOnlineHasNewMark");
        SetMark(ref m_DaySignHasNewMark, ActivityUtility.canDaySign, "DaySignHasNewMark");
    }

    void SetMark(ref bool mark, bool value, string key)
    {
        // Update comes again and again with mostly the same answer; the bindings are told only
        // when it differs.
        if (mark == value) return;
        mark = value;
        SetChanged(key);
    }

    // ---- what the player sends

    void OnSendGiftCode(string id)
    {
        // An empty code is not sent. The field is cleared only if the request went out; after a
        // refusal by the countdown the code stays for another try.
        if (m_GiftCode != "") ActivityUtility.SendGiftCode(m_GiftCode, () => CoroutineHandler.StartStaticCoroutine(ClearGiftCode()));
    }

    Steps ClearGiftCode()
    {
        yield return Wait.Seconds(1);
        SetString("GiftCode", "");
        // SetString announces only that readiness has changed, so the emptied text needs its own
        // call to reach the input field.
        SetChanged("GiftCode");
    }

    void OnSendFeedBack(string id)
    {
        if (m_FeedBack != "") ActivityUtility.SendFeedBack(m_FeedBack, () => CoroutineHandler.StartStaticCoroutine(ClearFeedBack()));
    }

    Steps ClearFeedBack()
    {
        yield return Wait.Seconds(1);
        // The thanks follow a second after sending and do not wait for an answer.
        PopInfoWindow.ShowInfo(TextManager.GetText("thank_feedback"));
        SetString("FeedBack", "");
        SetChanged("FeedBack");
    }

    // ---- what the window shows

    public override bool GetBool(string key) => key switch
    {
        "TotalOnlineShow" => m_TotalOnlineShow,
        "DaySignShow" => m_DaySignShow,
        "GiftCodeShow" => m_GiftCodeShow,
        "FeedBackShow" => m_FeedBackShow,
        "TotalOnlineHasNewMark" => m_TotalOnlineHasNewMark,
        "DaySignHasNewMark" => m_DaySignHasNewMark,
        "CanDaySign" => ActivityUtility.canDaySign,
        "HasDaySigned" => ActivityUtility.hasDaySigned,
        "GiftCodeIsReady" => m_GiftCode != "",
        "FeedBackIsReady" => m_FeedBack != "",
        _ => false,
    };

    public override void SetBool(string key, bool value)
    {
        switch (key)
        {
            case "TotalOnlineShow":
                m_TotalOnlineShow = value;
                break;
            case "DaySignShow":
                m_DaySignShow = value;
                break;
            case "GiftCodeShow":
                m_GiftCodeShow = value;
                break;
            case "FeedBackShow":
                m_FeedBackShow = value;
                break;
            default:
                return;
        }
        // Each flag is written by itself: turning DaySignShow on leaves TotalOnlineShow as it was
        // until that key is written too. Turning a page off tells nobody; turning one on makes the
        // bindings read all four again.
        if (!value) return;
        foreach (var page in PageKeys) SetChanged(page);
    }

    /// <summary>
    /// The reward text is given 1 while the player's feedback is still outstanding, and 0
    /// afterwards.
    /// </summary>
    public override string GetString(string key) => key switch
    {
        "GiftCode" => m_GiftCode,
        "FeedBack" => m_FeedBack,
        "FeedBackRewardText" => TextManager.GetText("feedback_reward_text", ActivityUtility.hasFeedBack ? 0 : 1),
        _ => "",
    };

    public override void SetString(string key, string value)
    {
        if (key == "GiftCode")
        {
            m_GiftCode = value;
            SetChanged("GiftCodeIsReady");
        }
        else if (key == "FeedBack")
        {
            m_FeedBack = value;
            SetChanged("FeedBackIsReady");
        }
    }

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key switch
    {
        "DaySignRewards" => m_DaySignRewards,
        "TotalOnlineRewards" => m_TotalOnlineRewards,
        _ => null,
    };

    /// <summary>
    /// The day's action needs no check here, since SendDaySign tests canDaySign itself.
    /// </summary>
    public override BindAction? GetAction(string key) => key switch
    {
        "DaySignAction" => static _ => ActivityUtility.SendDaySign(),
        "SendGiftCodeAction" => OnSendGiftCode,
        "SendFeedBackAction" => OnSendFeedBack,
        _ => null,
    };
}
