namespace Skarn.Client;

/// <summary>The adventure in short, on the way to its prizes.</summary>
public sealed class AdventureRewardPanel : Component
{
    AdventureRewardPanelData? m_Data;

    protected override void OnStarted()
    {
        m_Data = new();
        m_Data.BindDataToGameObject(Node);
        m_Data.OnShow();
    }

    protected override void OnEnabled() => m_Data?.OnShow();

    protected override void OnDisabled() => m_Data?.OnClose();
}
