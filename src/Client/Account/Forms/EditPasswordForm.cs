/*
 * Connects the shared account fields to LoginManager.SetPassword, while AccountWindow handles the
 * result and tells the opener.
 */
namespace Skarn.Client;

/// <summary>Gives an account another password.</summary>
public sealed class EditPasswordForm : AccountWindow
{
    protected override void OnInit() => fields.Connect(WebGameApiManager.SmsCodePurpose.editpassword, Cancel, (phone, smsCode, password) =>
        LoginManager.Instance.SetPassword(phone, smsCode, password, OnResult("SetPasswordSucceed")));

    /// <summary>
    /// Makes the protected Show of the base callable from outside.
    /// </summary>
    public new void Show(string phone, Action<bool>? onFinished) => base.Show(phone, onFinished);
}
