/*
 * Supplies the reward panel with its level, value range, colour and mark for waiting prizes.
 * OnShow starts a PlayerWatch and OnClose ends it; in between, a change in what it watches calls
 * Refresh, which copies the value and its range into fields and announces the keys. Most getters
 * answer from those fields, while the mark and the colour ask NetAdventure at each read.
 */
using Skarn.Net;

namespace Skarn.Client;

public sealed class AdventureRewardPanelData : BindableDataProvider
{
    static readonly string[] m_Keys = ["MinValue", "MaxValue", "Value", "ValueText", "Level", "HasNewMark", "PanelColor"];

    readonly PlayerWatch m_Watch;
    int m_Level, m_Value, m_MinValue, m_MaxValue;

    static NetAdventure Adventure => NetAdventure.Instance;

    // Also the prizes: one that is taken no longer waits.
    public AdventureRewardPanelData() =>
        m_Watch = new(_ => Refresh(), PlayerAttr.adventureValue, PlayerAttr.adventureVip) { records = [PlayerRec.adventure_free_reward_rec, PlayerRec.adventure_vip_reward_rec] };

    public void OnShow() => m_Watch.Begin();

    public void OnClose() => m_Watch.End();

    public void Refresh()
    {
        m_Value = Adventure.adventureValue;
        (m_Level, m_MinValue, m_MaxValue) = AdventureDatabase.current?.GetRange(m_Value) ?? (m_Level, m_Value, m_Value);
        foreach (var key in m_Keys) SetChanged(key);
        // The last value lives in the settings, so growth is noticed even after a restart. Going
        // from 120 to 150 stores 150 and announces GetAction; going from 150 to 0 only stores 0,
        // and later growth counts from there.
        var last = GetLastAdventureValue();
        if (last == m_Value) return;
        SetLastAdventureValue(m_Value);
        if (last < m_Value) SetChanged("GetAction");
    }

    // ---- what the panel showed last

    public static string GetLastAdventureValueKey() => NetManager.Instance.netMainPlayer is { } player ? $"AdventureValue_{(string)player.QueryAttr(PlayerAttr.name)}" : "AdventureValue";

    public static int GetLastAdventureValue() => SettingsStore.Current.GetInt(GetLastAdventureValueKey());

    public static void SetLastAdventureValue(int value)
    {
        SettingsStore.Current.Set(GetLastAdventureValueKey(), value);
        SettingsStore.Current.Save();
    }

    public override int GetInt(string key) => key switch
    {
        "MinValue" => m_MinValue,
        "Value" => m_Value,
        "MaxValue" => m_MaxValue,
        _ => 0,
    };

    /// <summary>
    /// In a range from 100 to 300, a value of 150 reads "50/200" and one of 350 reads "200/200".
    /// </summary>
    public override string GetString(string key) => key switch
    {
        "Level" => $"{m_Level + 1}",
        "ValueText" => $"{Math.Min(m_Value, m_MaxValue) - m_MinValue}/{m_MaxValue - m_MinValue}",
        _ => "",
    };

    public override bool GetBool(string key) => key == "HasNewMark" && Adventure.QueryHasAnyRewardCanTake();

    public override Color GetColor(string key) => key == "PanelColor" ? ColorDatabase.current.GetColor("AdventurePanel", Adventure.QueryHasAnyRewardCanTake() ? 1 : 0) : Color.White;
}
