namespace Skarn.Client;

/// <summary>The way in with a password.</summary>
public sealed class PasswordLoginForm : SecretLoginForm
{
    public InputField inputPassword = null!;
    public Button btnChangePassword = null!;

    protected override InputField inputSecret => inputPassword;

    protected override void OnCreated()
    {
        base.OnCreated();
        btnChangePassword.onClick += ChangePassword;
    }

    protected override void Login() => manager.PhonePasswordLogin(inputPhone.text, inputPassword.text, Waiting(OnAnswer));

    void ChangePassword()
    {
        Hide();
        WindowDatabase.ShowWindow<EditPasswordForm>(form => form.Show(inputPhone.text, _ => Show(inputPhone.text, OnCancel, OnLogin)));
    }
}
