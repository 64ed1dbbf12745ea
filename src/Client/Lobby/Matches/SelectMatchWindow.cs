using Skarn.Net;

namespace Skarn.Client;

/// <summary>The kinds of battle to choose from. It goes when the choice has led to a queue or a team.</summary>
public sealed class SelectMatchWindow : Window
{
    readonly SelectMatchWindowData m_SelectMatchWindowData = new();

    protected override void OnInit() => m_SelectMatchWindowData.BindDataToGameObject(Node);

    protected override void OnShow()
    {
        m_SelectMatchWindowData.OnShow();
        NetQueueInfo.Instance.onQueueStateChanged += OnQueueStateChanged;
        NetTeamInfo.Instance.OnEnterTeam += TryClose;
    }

    protected override void OnClose()
    {
        m_SelectMatchWindowData.OnHide();
        NetQueueInfo.Instance.onQueueStateChanged -= OnQueueStateChanged;
        NetTeamInfo.Instance.OnEnterTeam -= TryClose;
    }

    /// <summary>The choice may have been made from the screen that covered it.</summary>
    protected internal override void StackAutoShow()
    {
        base.StackAutoShow();
        if (NetQueueInfo.Instance.queueState != QueueState.none || NetTeamInfo.Instance.InTeam()) TryClose();
    }

    void OnQueueStateChanged(QueueState state)
    {
        if (state != QueueState.none) TryClose();
    }
}
