/*
 * Wires a shared set of account fields to registration: Show stores the handlers and fills in the
 * phone, and Register sends what the fields deliver to LoginManager. Success hides the form and
 * passes on account and token.
 */
namespace Skarn.Client;

/// <summary>Makes a new account for a phone number.</summary>
public sealed class RegAccountForm : LoginForm
{
    Action<string> OnCancel = null!;
    Action<string, string> OnLogin = null!;

    public AccountFields fields = null!;

    protected override void OnCreated() => fields.Connect(WebGameApiManager.SmsCodePurpose.reg, Cancel, Register);

    public void Show(string phone, Action<string> onCancel, Action<string, string> onLogin)
    {
        (OnCancel, OnLogin) = (onCancel, onLogin);
        Node.Active = true;
        fields.Show(phone);
    }

    void Cancel()
    {
        Hide();
        OnCancel(fields.inputPhone.text);
    }

    /// <summary>
    /// After a refusal the form stays open, so the player can correct the input and send it again.
    /// </summary>
    void Register(string phone, string smsCode, string password) => manager.PhoneReg(phone, smsCode, password, Waiting((ok, message, accUid, token) =>
    {
        if (!ok)
        {
            Tell(message);
            return;
        }
        Hide();
        OnLogin(accUid, token);
    }));
}
