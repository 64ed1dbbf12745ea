namespace Skarn.Client;

/// <summary>The player's rank in short, on the way to the season's prizes.</summary>
public sealed class RankRewardPanel : Component
{
    RankRewardPanelData? m_Data;

    protected override void OnStarted()
    {
        m_Data = new();
        m_Data.BindDataToGameObject(Node);
        m_Data.OnShow();
    }

    protected override void OnEnabled() => m_Data?.OnShow();

    protected override void OnDisabled() => m_Data?.OnClose();
}
