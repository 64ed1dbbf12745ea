/*
 * Gives the view of one prize its texts, icon, flags and select action by key. The state is not
 * kept here but read from NetRankInfo at each question, so SetStateChanged has nothing to update
 * and just makes the views ask again. Whether the prize is the next one cannot be read there; the
 * owner of the track sets it through isNext.
 */
namespace Skarn.Client;

/// <summary>A prize of the season: locked, to take, or taken.</summary>
public sealed class RankRewardData(RankSectionScoreRewardInfo.Item data, BindAction onSelect) : BindableDataProvider
{
    /// <summary>
    /// The keys whose answers hang on State. A new one has to be added here, or its view keeps the
    /// old look after the prize is taken.
    /// </summary>
    static readonly string[] m_StateKeys = ["HasSubmit", "IsLock", "CanTake", "IconColor"];
    static readonly Color m_Faded = Color.White with { A = 0.5f };

    /// <summary>The next one to reach.</summary>
    public bool isNext
    {
        get;
        set
        {
            field = value;
            SetChanged("IsNextReward");
        }
    }

    static ToolItemData? Find(string id) => ToolItemDataSet.GetItem(id);

    int State => NetRankInfo.Instance.GetScoreSectionRewardState(data.section);

    public bool IsCanTakeReward() => State == NetRankInfo.RewardStateCanGet;

    public void SetStateChanged()
    {
        foreach (var key in m_StateKeys) SetChanged(key);
    }

    string GetName()
    {
        // An unknown item has an empty name. An amount of 1 is still written out, as "x 1"; below
        // 1 the title stands alone.
        if (Find(data.itemId) is not { } item) return "";
        return data.itemAmount >= 1 ? $"{item.GetTitle()} x {data.itemAmount}" : item.GetTitle();
    }

    public override string GetString(string key) => key switch
    {
        "ID" => $"{data.section}",
        "Name" => GetName(),
        "Desc" => Find(data.itemId)?.GetDescription() ?? "",
        "Style" => $"{data.style}",
        "TrainTarget" => $"rank_Target_{data.section}",
        _ => "",
    };

    public override Sprite? GetSprite(string key) => key == "Icon" ? Find(data.itemId)?.GetIcon() : null;

    public override float GetFloat(string key) => key == "Scale" ? data.iconScale : 0;

    public override bool GetBool(string key) => key switch
    {
        "HasSubmit" => State == NetRankInfo.RewardStateHasGet,
        "IsLock" => State == NetRankInfo.RewardStateLock,
        "CanTake" => IsCanTakeReward(),
        "IsNextReward" => isNext,
        _ => false,
    };

    /// <summary>What is taken fades.</summary>
    public override Color GetColor(string key) => key == "IconColor" && State == NetRankInfo.RewardStateHasGet ? m_Faded : Color.White;

    public override BindAction? GetAction(string key) => key == "Select" ? onSelect : null;
}
