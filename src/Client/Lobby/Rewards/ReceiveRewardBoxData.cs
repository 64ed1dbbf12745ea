/*
 * Plays a box of rewards as a coroutine in three phases: the opening, the things one by one, and
 * the total. Things are put in with AddData before the box is played. The coroutine and the view
 * work by turns: a change such as "BeginAction" starts an animation, and the view holds the
 * coroutine back by setting "BeginPlaying" or "TotalPlaying" until it is done.
 */
namespace Skarn.Client;

/// <summary>A box that opens, shows one thing after another, and then all of them.</summary>
public sealed class ReceiveRewardBoxData(string itemId) : ReceiveRewardData
{
    readonly List<ReceiveRewardData> m_Datas = [];
    readonly ToolItemData? m_Item = ToolItemDataSet.GetItem(itemId);
    ReceiveRewardData? m_Data;
    bool m_ShowBegin, m_ShowTotal, m_ShowLeftItem;
    bool m_BeginPlaying, m_ItemPlaying, m_TotalPlaying;
    int m_LeftCount;
    Routine? m_Playing;

    public string id => itemId;

    protected override string dataKey => "Box";

    public override bool playing => m_BeginPlaying || m_ItemPlaying || m_TotalPlaying;

    public void AddData(ReceiveRewardData? data)
    {
        // Null is left out here, because PlayAll uses the entries unchecked.
        if (data != null) m_Datas.Add(data);
    }

    protected override void OnBegin()
    {
        (m_ShowBegin, m_ShowLeftItem, m_ShowTotal) = (false, false, false);
        // Set before the coroutine starts and kept through the opening and all things, so playing
        // does not turn false between two animations.
        m_ItemPlaying = true;
        m_Playing = CoroutineHandler.StartStaticCoroutine(PlayAll());
    }

    /// <summary>Perhaps in the middle, and then it is opened again another time.</summary>
    protected override void OnStop()
    {
        CoroutineHandler.StopStaticCoroutine(m_Playing);
        // After the last thing m_Data still points to it, so its OnStop can run a second time and
        // must bear that.
        m_Data?.Stop();
    }

    Steps PlayAll()
    {
        m_ShowBegin = true;
        SetChanged("ShowBegin");
        // The view has to set "BeginPlaying" while it handles this change; otherwise the loop
        // below does not wait.
        SetChanged("BeginAction");
        while (m_BeginPlaying) yield return null;

        m_ShowLeftItem = true;
        SetChanged("ShowLeftItem");
        CountLeft(m_Datas.Count);
        foreach (var data in m_Datas)
        {
            m_Data = data;
            // The view must have the new thing before Play raises "PlayAction" on it.
            SetChanged("Data");
            data.Play();
            while (data.playing) yield return null;
            // Counts what is still to come: with three things the view sees 3, 2, 1 and 0.
            CountLeft(m_LeftCount - 1);
            data.Stop();
        }

        m_ShowTotal = true;
        SetChanged("ShowTotal");
        SetChanged("TotalAction");
        // Cleared after "TotalAction", by which time the view can have set "TotalPlaying", so that
        // playing holds on without a gap.
        m_ItemPlaying = false;
        while (m_TotalPlaying) yield return null;
    }

    void CountLeft(int count)
    {
        m_LeftCount = count;
        SetChanged("LeftItemCount");
    }

    public override string GetString(string key) => key == "LeftItemCount" ? m_LeftCount.ToString() : base.GetString(key);

    public override Sprite? GetSprite(string key) => key == "Icon" ? m_Item?.GetIcon() : null;

    public override bool GetBool(string key) => key switch
    {
        "ShowBegin" => m_ShowBegin,
        "ShowTotal" => m_ShowTotal,
        "ShowLeftItem" => m_ShowLeftItem,
        "BeginPlaying" => m_BeginPlaying,
        "TotalPlaying" => m_TotalPlaying,
        _ => base.GetBool(key),
    };

    public override void SetBool(string key, bool value)
    {
        switch (key)
        {
            case "BeginPlaying":
                m_BeginPlaying = value;
                break;
            case "TotalPlaying":
                m_TotalPlaying = value;
                break;
            default:
                base.SetBool(key, value);
                break;
        }
    }

    public override IBindableDataProvider? GetData(string key) => key == "Data" ? m_Data : null;

    public override IEnumerable<IBindableDataProvider>? GetArrayData(string key) => key == "Datas" ? m_Datas : null;
}
