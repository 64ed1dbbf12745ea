namespace Skarn.Client;

/// <summary>How the escape mode ended for the player, and what it brought. It leads home or into the next battle.</summary>
public sealed class BattleResultFlauntStepWindow : Window
{
    BattleResultFlauntStepWindowData m_WindowData = null!;

    /// <summary>Counts the gains up.</summary>
    public Director director = null!;

    protected override void OnInit()
    {
        m_WindowData = new(this);
        m_WindowData.BindDataToGameObject(Node);
        foreach (var track in director.Timeline?.Tracks ?? [])
            if (track is BattleResultPlayableTrack) director.Bind(track, m_WindowData);
    }

    protected override bool OnPreShow()
    {
        if (SimClientManager.stepResult?.playerInfo != null) return true;
        ResultExit.Return(this);
        return false;
    }

    protected override void OnShow()
    {
        SimClientManager.onBattleReward += ShowReward;
        m_WindowData.OnShow();
        director.Play();
    }

    protected override void OnClose()
    {
        SimClientManager.onBattleReward -= ShowReward;
        RoleShowManager.ClearShowRole();
    }

    /// <summary>It came late.</summary>
    void ShowReward()
    {
        m_WindowData.SetChanged("HasReward");
        m_WindowData.SetChanged("Gold");
        director.Play();
    }
}
