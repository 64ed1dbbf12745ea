namespace Skarn.Client;

/// <summary>The way in with a code that is sent to the phone.</summary>
public sealed class SmsCodeLoginForm : SecretLoginForm
{
    public InputField inputSmsCode = null!;
    public GetSmsCodeButton btnGetSmsCode = null!;
    public Node? codeSent;

    protected override InputField inputSecret => inputSmsCode;

    protected override void OnCreated()
    {
        base.OnCreated();
        (btnGetSmsCode.phoneText, btnGetSmsCode.codeText, btnGetSmsCode.purpose, btnGetSmsCode.codeSent) =
            (inputPhone, inputSmsCode, WebGameApiManager.SmsCodePurpose.login, codeSent);
        // Enter in the empty field asks for what belongs there.
        var getCode = btnGetSmsCode.Get<Button>();
        inputSmsCode.submit = getCode;
        inputSmsCode.onChanged += code => inputSmsCode.submit = code == "" ? getCode : btnOK;
    }

    public override void Show(string phone, Action<string> onCancel, Action<string, string> onLogin)
    {
        base.Show(phone, onCancel, onLogin);
        btnGetSmsCode.Refresh();
    }

    protected override void Login() => manager.PhoneSmsCodeLogin(inputPhone.text, inputSmsCode.text, Waiting(OnAnswer));
}
