namespace Skarn.Client;

/// <summary>Gifts for time in the game and for every day, gift codes, and a letter to the makers.</summary>
public sealed class ActivityWindow : Window
{
    readonly ActivityWindowData m_WindowData = new();
    Routine? m_UpdateCoroutine;

    protected override void OnInit() => m_WindowData.BindDataToGameObject(Node);

    protected override void OnShow()
    {
        m_WindowData.OnShow();
        m_UpdateCoroutine = StartRoutine(UpdateData());
    }

    protected override void OnClose()
    {
        m_UpdateCoroutine?.Stop();
        m_WindowData.OnClose();
    }

    Steps UpdateData()
    {
        while (true)
        {
            m_WindowData.Update();
            yield return Wait.Seconds(1);
        }
    }
}
