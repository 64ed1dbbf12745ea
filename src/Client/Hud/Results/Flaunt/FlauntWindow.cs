namespace Skarn.Client;

/// <summary>Shows the player's hero beside what a battle has brought, which is counted up.</summary>
public abstract class FlauntWindow : Window
{
    FlauntWindowData m_WindowData = null!;

    /// <summary>Counts the gains up.</summary>
    public Director director = null!;

    protected abstract FlauntWindowData CreateData();

    protected override void OnInit()
    {
        m_WindowData = CreateData();
        m_WindowData.BindDataToGameObject(Node);
        foreach (var track in director.Timeline?.Tracks ?? [])
            if (track is BattleResultPlayableTrack) director.Bind(track, m_WindowData);
    }

    protected override void OnShow()
    {
        SimClientManager.onBattleReward += ShowReward;
        if (m_WindowData.ShowRole()) director.Play();
    }

    protected override void OnClose()
    {
        SimClientManager.onBattleReward -= ShowReward;
        RoleShowManager.ClearShowRole();
    }

    /// <summary>It came late.</summary>
    void ShowReward()
    {
        m_WindowData.SetRewardChanged();
        director.Play();
    }
}
