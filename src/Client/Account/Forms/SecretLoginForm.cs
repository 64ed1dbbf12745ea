/*
 * Holds the common course of forms that ask for a phone and one secret. A subclass names the
 * secret's field and starts the request in Login, giving OnAnswer as the handler; that either
 * tells the error and stays open, or hides the form and hands on account and token.
 */
namespace Skarn.Client;

/// <summary>Lets the owner of a phone number in with something that nobody else knows.</summary>
public abstract class SecretLoginForm : LoginForm
{
    protected Action<string> OnCancel { get; private set; } = null!;
    protected Action<string, string> OnLogin { get; private set; } = null!;

    public InputField inputPhone = null!;
    public Button btnCancel = null!, btnOK = null!;

    /// <summary>
    /// Read in OnCreated and on each Show, so it must return a field that is already there by then.
    /// </summary>
    protected abstract InputField inputSecret { get; }

    protected override void OnCreated()
    {
        inputSecret.onChanged += secret => btnOK.interactable = secret != "";
        inputSecret.submit = btnOK;
        btnOK.onClick += Login;
        btnCancel.onClick += () =>
        {
            Hide();
            OnCancel(inputPhone.text);
        };
    }

    public virtual void Show(string phone, Action<string> onCancel, Action<string, string> onLogin)
    {
        (OnCancel, OnLogin) = (onCancel, onLogin);
        Node.Active = true;
        inputPhone.text = phone;
        // It may be another player's by now.
        inputSecret.text = "";
        btnOK.interactable = false;
        inputSecret.Activate();
    }

    protected abstract void Login();

    protected void OnAnswer(bool ok, string message, string accUid, string token)
    {
        if (!ok)
        {
            Tell(message);
            return;
        }
        Hide();
        OnLogin(accUid, token);
    }
}
