/*
 * Offers one level of the adventure to bound views: its prizes, its stretch of values and whether
 * the player stands on it. The constructor sets the lower end, and MaxValue must be set afterwards
 * to give the upper one. Later progress comes in through SetValue. Both setters run ShowPosition,
 * which creates or drops m_CurPosition, and then report the keys that depend on the new number.
 */
namespace Skarn.Client;

/// <summary>A level of the adventure with its prizes, and the way to the next one.</summary>
public sealed class AdventureRewardItemData : BindableDataProvider
{
    readonly int m_Level, m_MinValue;
    readonly Action m_OpenAction;
    readonly AdventureRewardData? m_Reward, m_PayReward;
    /// <summary>
    /// Starts at 0, so until MaxValue is set the level looks like the last one, without a next.
    /// </summary>
    int m_MaxValue, m_Value;

    /// <summary>As long as the player is on this level.</summary>
    AdventureCurPositionData? m_CurPosition;

    public AdventureRewardItemData(int level, AdventureDatabase.AdventureLevelInfo.Item data, int value, int sizeX, Action onOpen, BindAction onSelect)
    {
        (m_Level, m_MinValue, m_Value, size, m_OpenAction) = (level, data.adventureValue, value, sizeX, onOpen);
        if (data.freeReward != null) m_Reward = new(level, false, data.freeReward, onSelect);
        // A level without a golden prize keeps null here, and GetData passes that on. The check
        // also covers the null that the next use rules out.
        if (data.hasPayReward) m_PayReward = new(level, true, data.vipReward!, onSelect);
    }

    public int level => m_Level;

    public int size { get; }

    public int MinValue => m_MinValue;

    /// <summary>0 for the last one.</summary>
    public int MaxValue
    {
        get => m_MaxValue;
        set
        {
            // Stored before ShowPosition, which compares the player's value with it.
            m_MaxValue = value;
            ShowPosition();
            SetChanged("MaxValue");
            SetChanged("HasNext");
        }
    }

    /// <summary>
    /// The upper end belongs to the next level: from 100 to 200, a value of 100 is here and 200 is
    /// not. With a maximum of 0 and a minimum of 0 or more, this is false for each value.
    /// </summary>
    public bool IsHere => m_MinValue <= m_Value && m_Value < m_MaxValue;

    /// <summary>
    /// Stays true further on: at 250, levels starting at 100 and 200 are both passed, though only
    /// the second can be the player's place.
    /// </summary>
    bool m_Passed => m_Value >= m_MinValue;

    void ShowPosition()
    {
        // Leaves an existing position alone while the player moves within the level, so
        // CurPosition is reported only on entering or leaving. Creating one needs a loaded
        // AdventureDatabase.
        if (IsHere == (m_CurPosition != null)) return;
        m_CurPosition = IsHere ? new(m_OpenAction) : null;
        SetChanged("CurPosition");
    }

    public void SetValue(int value)
    {
        // Comes first because ShowPosition and the views that read again after SetChanged work
        // from it.
        m_Value = value;
        ShowPosition();
        // Several levels may have been reached at once.
        SetRewardStateChanged(isVip: true);
        SetRewardStateChanged(isVip: false);
        SetChanged("Value");
        SetChanged("ItemState");
        SetChanged("IsReached");
    }

    /// <summary>
    /// Does nothing if the level has no such prize.
    /// </summary>
    public void SetRewardStateChanged(bool isVip) => (isVip ? m_PayReward : m_Reward)?.SetStateChanged();

    public bool IsCanTakeFreeReward() => m_Reward?.IsCanTakeReward() == true;

    /// <summary>
    /// True if either prize can be taken; a missing prize counts as one that cannot.
    /// </summary>
    public bool IsCanTakeReward() => m_PayReward?.IsCanTakeReward() == true || IsCanTakeFreeReward();

    public override int GetInt(string key) => key switch
    {
        "MinValue" => m_MinValue,
        "MaxValue" => m_MaxValue,
        "Value" => m_Value,
        "ItemState" => m_Passed ? 1 : 0,
        _ => 0,
    };

    /// <summary>
    /// Levels count from 0 inside and from 1 on screen: level 0 is shown as "1".
    /// </summary>
    public override string GetString(string key) => key == "Level" ? $"{m_Level + 1}" : "";

    public override bool GetBool(string key) => key switch
    {
        "HasNext" => m_MaxValue > 0,
        "IsReached" => m_Passed,
        _ => false,
    };

    public override IBindableDataProvider? GetData(string key) => key switch
    {
        "Reward" => m_Reward,
        "PayReward" => m_PayReward,
        "CurPosition" => m_CurPosition,
        _ => null,
    };
}
