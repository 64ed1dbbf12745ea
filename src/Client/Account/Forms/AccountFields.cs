using static Skarn.Client.WebGameApiManager;

namespace Skarn.Client;

/// <summary>
/// What has to be typed to make an account safe: a phone number, a code that is sent there, and a password twice. It checks what it can before
/// the server is asked.
/// </summary>
[FindsControls]
public sealed class AccountFields : Component
{
    public delegate void Operation(string phone, string smsCode, string password);

    public InputField inputPhone = null!, inputSmsCode = null!, inputPassword = null!, inputConfirmPassword = null!;
    /// <summary>Shown beside a whole number.</summary>
    public Node? textPhoneCheckInfo;
    public GetSmsCodeButton btnGetSmsCode = null!;
    public Button btnCancel = null!, btnOK = null!;

    public void Connect(SmsCodePurpose purpose, Action cancel, Operation operation)
    {
        (btnGetSmsCode.phoneText, btnGetSmsCode.codeText, btnGetSmsCode.purpose) = (inputPhone, inputSmsCode, purpose);
        inputPhone.onChanged += _ => Refresh();
        foreach (var input in (InputField[])[inputSmsCode, inputPassword, inputConfirmPassword]) input.onChanged += _ => CheckContent();
        inputPhone.submit = btnGetSmsCode.Get<Button>();
        inputConfirmPassword.submit = btnOK;
        btnCancel.onClick += cancel;
        btnOK.onClick += () =>
        {
            if (inputPassword.text == inputConfirmPassword.text) operation(inputPhone.text, inputSmsCode.text, inputPassword.text);
            else LoginForm.Tell("PasswordNotEqual");
        };
    }

    /// <summary>Shows them with nothing left of an earlier player but the phone.</summary>
    public void Show(string phone)
    {
        inputPhone.text = phone;
        inputSmsCode.text = inputPassword.text = inputConfirmPassword.text = "";
        Refresh();
        (inputPhone.readOnly ? inputSmsCode : inputPhone).Activate();
    }

    void Refresh()
    {
        textPhoneCheckInfo?.Active = inputPhone.text.Length == LoginForm.PhoneLength;
        btnGetSmsCode.Refresh();
        CheckContent();
    }

    void CheckContent() => btnOK.interactable =
        inputPhone.text.Length == LoginForm.PhoneLength && inputSmsCode.text != "" && inputPassword.text != "" && inputConfirmPassword.text != "";
}
