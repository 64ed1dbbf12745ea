namespace Skarn.Client;

/// <summary>Says for a moment why a line was not sent.</summary>
public sealed class ChatInputErrorWindow : Component
{
    Routine? m_hiding;

    public Label content = null!;
    /// <summary>Seconds.</summary>
    public float countDown = 1;

    public void Show(string text)
    {
        Node.Active = true;
        content.text = text;
        m_hiding?.Stop();
        m_hiding = StartRoutine(Hide());
    }

    Steps Hide()
    {
        yield return Wait.Seconds(countDown);
        Node.Active = false;
    }
}
