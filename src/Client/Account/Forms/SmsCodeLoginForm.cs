namespace Skarn.Client;

/// <summary>Lets the owner of a phone number in with a code that is sent there.</summary>
public sealed class SmsCodeLoginForm : LoginForm
{
    Action<string> OnCancel = null!;
    Action<string, string> OnLogin = null!;

    public InputField inputPhone = null!, inputSmsCode = null!;
    public GetSmsCodeButton btnGetSmsCode = null!;
    public Node? codeSent;
    public Button btnCancel = null!, btnOK = null!;

    protected override void OnCreated()
    {
        (btnGetSmsCode.phoneText, btnGetSmsCode.purpose, btnGetSmsCode.codeSent) = (inputPhone, WebGameApiManager.SmsCodePurpose.login, codeSent);
        inputSmsCode.onChanged += code => btnOK.interactable = code != "";
        inputSmsCode.submit = btnOK;
        btnOK.onClick += Login;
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
        inputSmsCode.text = "";
        btnOK.interactable = false;
        btnGetSmsCode.Refresh();
        inputSmsCode.Activate();
    }

    void Login() => manager.PhoneSmsCodeLogin(inputPhone.text, inputSmsCode.text, Waiting((ok, message, accUid, token) =>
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
