namespace Skarn.Client;

/// <summary>Changes an account, and says to whoever has opened it whether it did.</summary>
public abstract class AccountWindow : Window
{
    Action<bool>? OnFinished;

    public AccountFields fields = null!;

    protected void Show(string phone, Action<bool>? onFinished)
    {
        OnFinished = onFinished;
        fields.Show(phone);
    }

    protected void Cancel() => Finish(false);

    /// <summary>What failed can be put right here.</summary>
    protected ResultHandler OnResult(string succeeded) => LoginForm.Waiting((ok, message) =>
    {
        if (!ok)
        {
            LoginForm.Tell(message);
            return;
        }
        MessageBox.Show(null, TextManager.GetText("Info"), TextManager.GetText(succeeded));
        Finish(true);
    });

    void Finish(bool changed)
    {
        Close();
        OnFinished?.Invoke(changed);
    }
}
