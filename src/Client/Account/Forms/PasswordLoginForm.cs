/*
 * Sends a phone number and password to LoginManager and hands the resulting account and token to
 * whoever showed the form. Show must come before any button is used, because it stores the two
 * handlers. A refused login leaves the form open for another try.
 */
namespace Skarn.Client;

/// <summary>Lets the owner of a phone number in with a password.</summary>
public sealed class PasswordLoginForm : LoginForm
{
    Action<string> OnCancel = null!;
    Action<string, string> OnLogin = null!;

    public InputField inputPhone = null!, inputPassword = null!;
    public Button btnCancel = null!, btnOK = null!, btnChangePassword = null!;

    protected override void OnCreated()
    {
        inputPassword.onChanged += password => btnOK.interactable = password != "";
        inputPassword.submit = btnOK;
        btnOK.onClick += Login;
        btnChangePassword.onClick += ChangePassword;
        btnCancel.onClick += () =>
        {
            Hide();
            OnCancel(inputPhone.text);
        };
    }

    public void Show(string phone, Action<string> onCancel, Action<string, string> onLogin)
    {
        (OnCancel, OnLogin) = (onCancel, onLogin);
        Node.Active = true;
        inputPhone.text = phone;
        // It may be another player's by now.
        inputPassword.text = "";
        // Set here as well, so the button fits the emptied field even if the assignment raises no
        // onChanged.
        btnOK.interactable = false;
        inputPassword.Activate();
    }

    void Login() => manager.PhonePasswordLogin(inputPhone.text, inputPassword.text, Waiting((ok, message, accUid, token) =>
    {
        if (!ok)
        {
            Tell(message);
            return;
        }
        Hide();
        OnLogin(accUid, token);
    }));

    void ChangePassword()
    {
        Hide();
        // The window's argument is ignored: this form comes back with the handlers it still holds
        // and an empty password field.
        WindowDatabase.ShowWindow<EditPasswordForm>(form => form.Show(inputPhone.text, _ => Show(inputPhone.text, OnCancel, OnLogin)));
    }
}
