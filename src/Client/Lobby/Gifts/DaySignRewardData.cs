namespace Skarn.Client;

/// <summary>The gift of one day, as things stand when it is made.</summary>
public sealed class DaySignRewardData : BindableDataProvider
{
    readonly string m_DayText, m_AmountText, m_Desc;
    readonly ToolItemData? m_ItemData;
    readonly bool m_HasGet, m_IsLock, m_UseSmallIcon, m_HasSigned;

    public DaySignRewardData(int index, DaySignDatabase.Item item)
    {
        var count = ActivityUtility.daySignCount;
        m_HasSigned = ActivityUtility.hasDaySigned;
        m_DayText = TextManager.GetText("daysign_daytext", index + 1);
        m_ItemData = ToolItemDataSet.GetItem(item.id);
        m_AmountText = $"{item.amount}";
        m_Desc = m_ItemData?.GetDescription(item.amount) ?? "";
        m_UseSmallIcon = item.iconStyle == "small";
        m_HasGet = index < count;
        m_IsLock = m_HasSigned ? index >= count : index > count;
    }

    public override string GetString(string key) => key switch
    {
        "DayText" => m_DayText,
        "Name" => TextManager.GetText(m_ItemData?.id),
        "Title" => m_ItemData?.GetTitle() ?? "",
        "Desc" => m_Desc,
        "AmountText" => m_AmountText,
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key != "Icon" ? null : m_UseSmallIcon ? m_ItemData?.GetSmallIcon() : m_ItemData?.GetIcon();

    public override Color GetColor(string key) => key == "QualityColor" && m_ItemData != null ? m_ItemData.GetQualityColor() : Color.White;

    public override bool GetBool(string key) => key switch
    {
        "HasGet" => m_HasGet,
        "IsLock" => m_IsLock,
        "HasNewMark" => !m_HasSigned && !m_HasGet && !m_IsLock,
        _ => false,
    };
}
