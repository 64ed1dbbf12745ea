namespace Skarn.Client;

/// <summary>What players want to tell those who make the game.</summary>
public sealed class FeedbackWindow : Window
{
    /// <summary>What could not be sent. The player finds it when he writes again.</summary>
    static string m_unsent = "";

    static FeedbackWindow() => Application.Ended += static () => m_unsent = "";

    /// <summary>Opens the panel to write in. Without one the whole window is that panel.</summary>
    public Button? openBtn;
    public Node? feedbackUI;
    public Button? sureBtn, cancelBtn;
    public InputField? inputField;

    protected override void OnInit()
    {
        openBtn?.onClick += () => ShowPanel(true);
        sureBtn?.onClick += Send;
        cancelBtn?.onClick += () =>
        {
            m_unsent = "";
            Leave();
        };
    }

    protected override void OnShow() => ShowPanel(false);

    void ShowPanel(bool isOpen)
    {
        // First: the caret stands behind it.
        inputField?.text = m_unsent;
        openBtn?.Node.Active = !isOpen;
        feedbackUI?.Active = isOpen;
    }

    void Send()
    {
        if (inputField != null && inputField.text.Trim() == "")
        {
            PopInfoWindow.ShowInfo(TextManager.GetText("contentCantNull"));
            return;
        }
        if (inputField?.text is { } text)
        {
            m_unsent = "";
            NetClientRpcProvider.SendFeedback(text, isSent =>
            {
                if (!isSent) m_unsent = text;
            });
        }
        Leave();
    }

    void Leave()
    {
        ShowPanel(false);
        if (feedbackUI == null) Close();
    }
}
