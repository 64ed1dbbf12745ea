namespace Skarn.Client;

/// <summary>A gift for some time in the game.</summary>
public sealed class TotalOnlineRewardData : BindableDataProvider
{
    readonly int m_Index;
    readonly ToolItemData? m_ItemData;
    readonly string m_AmountText, m_ItemDesc;
    bool m_HasGet, m_Enable;
    string m_TimeText = "";

    public TotalOnlineRewardData(int index, TotalOnlineDatabase.Item item)
    {
        m_Index = index;
        m_ItemData = ToolItemDataSet.GetItem(item.id);
        m_AmountText = $"{item.amount}";
        m_ItemDesc = m_ItemData?.GetDescription(item.amount) ?? "";
        RefreshEnable();
        RefreshHasGet();
        RefreshTime();
    }

    public void Refresh()
    {
        if (m_Enable) return;
        RefreshEnable();
        if (!m_Enable && !m_HasGet) RefreshTime();
    }

    void RefreshEnable()
    {
        m_Enable = ActivityUtility.QueryTotalOnlineRewardEnable(m_Index);
        SetChanged("Enable");
        SetChanged("TimerShow");
        SetChanged("HasNewMark");
    }

    public void RefreshHasGet()
    {
        m_HasGet = ActivityUtility.QueryTotalOnlineRewardHasGet(m_Index);
        SetChanged("HasGet");
        SetChanged("TimerShow");
        SetChanged("HasNewMark");
    }

    void RefreshTime()
    {
        m_TimeText = TextManager.GetLeftTimeText("totalonline_time_text", (int)ActivityUtility.QuaeryTotalOnlineRewardLeftTime(m_Index));
        SetChanged("TimeText");
    }

    void OnGetAction(string id)
    {
        if (m_Enable && !m_HasGet && int.TryParse(id, out var index)) ActivityUtility.SendGetTotalOnlineReward(index);
    }

    public override string GetString(string key) => key switch
    {
        "ID" => $"{m_Index}",
        "Name" => TextManager.GetText(m_ItemData?.id),
        "ItemTitle" => m_ItemData?.GetTitle() ?? "",
        "ItemDesc" => m_ItemDesc,
        "AmountText" => m_AmountText,
        "TimeText" => m_TimeText,
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key == "ItemIcon" ? m_ItemData?.GetIcon() : null;

    public override Color GetColor(string key) => key == "QualityColor" && m_ItemData != null ? m_ItemData.GetQualityColor() : Color.White;

    public override bool GetBool(string key) => key switch
    {
        "Enable" => m_Enable,
        "HasGet" => m_HasGet,
        "TimerShow" => !m_Enable && !m_HasGet,
        "HasNewMark" => m_Enable && !m_HasGet,
        _ => false,
    };

    public override BindAction? GetAction(string key) => key == "GetAction" ? OnGetAction : null;
}
