using Skarn.Net;

namespace Skarn.Client;

/// <summary>Which ways out of the home are open to the player, and from which level on they are.</summary>
public sealed class MainWindowData : BindableDataProvider
{
    public const int kTalentEnableLevel = 3, kJewelEnableLevel = 5;

    readonly PlayerWatch m_Watch;
    int m_Level;

    public MainWindowData() => m_Watch = new(player => OnLevelChanged((int)player.QueryAttr(PlayerAttr.level)), PlayerAttr.level);

    public void OnShow() => m_Watch.Begin();

    public void OnClose() => m_Watch.End();

    void OnLevelChanged(int level)
    {
        m_Level = level;
        foreach (var key in (string[])["TalentEnable", "JewelEnable", "TalentText", "JewelText"]) SetChanged(key);
    }

    public override bool GetBool(string key) => key switch
    {
        "TalentEnable" => m_Level >= kTalentEnableLevel,
        "JewelEnable" => m_Level >= kJewelEnableLevel,
        _ => false,
    };

    public override string GetString(string key) => key switch
    {
        "TalentText" => TextManager.GetText("{0}级", kTalentEnableLevel),
        "JewelText" => TextManager.GetText("{0}级", kJewelEnableLevel),
        _ => "",
    };
}
