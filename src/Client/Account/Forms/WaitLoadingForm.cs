namespace Skarn.Client;

/// <summary>Something is being waited for.</summary>
public sealed class WaitLoadingForm : LoginForm
{
    public Label? messageText;

    public void Show(string text)
    {
        messageText?.text = text;
        Node.Active = true;
    }
}
