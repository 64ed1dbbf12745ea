namespace Skarn.Client;

/// <summary>Secures a guest's account with a phone number and a password.</summary>
public sealed class BindPhoneForm : AccountWindow
{
    protected override void OnInit() => fields.Connect(WebGameApiManager.SmsCodePurpose.bindphone, Cancel, (phone, smsCode, password) =>
        LoginManager.Instance.BindPhone(phone, smsCode, password, OnResult("BindPhoneSucceed")));

    public void Show(Action<bool>? onFinished) => Show("", onFinished);
}
