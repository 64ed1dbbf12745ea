namespace Skarn.Client;

/// <summary>One page of an account window. It can be sent when all that it asks for is there.</summary>
[FindsControls]
public sealed class TezarForm : Component
{
    InputField[] m_Inputs = [];

    public InputField? inputAccount, inputPhone, inputSmsCode, inputOldPassword, inputPassword;
    public TezarGetSmsCodeButton? btnGetSmsCode;
    /// <summary>Shown while a code is on its way.</summary>
    public Node? codeSent;
    public Button btnOK = null!;

    public string account => inputAccount!.text;
    public string phone => inputPhone!.text;
    public string smsCode => inputSmsCode!.text;
    public string oldPassword => inputOldPassword!.text;
    public string password => inputPassword!.text;

    public void Connect(TezarLoginHelper.SmsCodePurpose purpose, Action submit)
    {
        m_Inputs = [.. new[] { inputAccount, inputPhone, inputSmsCode, inputOldPassword, inputPassword }.OfType<InputField>()];
        foreach (var input in m_Inputs)
        {
            input.onChanged += _ => Check();
            input.submit = btnOK;
        }
        btnOK.onClick += submit;
        if (btnGetSmsCode is not { } button) return;
        (button.phoneText, button.codeText, button.purpose, button.codeSent) = (inputPhone, inputSmsCode, purpose, codeSent);
        inputPhone!.onChanged += _ => button.Refresh();
    }

    void Check() => btnOK.interactable = Array.TrueForAll(m_Inputs, static input => input.text != "");

    /// <summary>With the names of the last time, but none of its secrets.</summary>
    public void Clear(string? account, string? phone)
    {
        foreach (var input in m_Inputs) input.text = input == inputAccount ? account ?? "" : input == inputPhone ? phone ?? "" : "";
        Check();
    }

    /// <summary>The keyboard writes into the first field that is still empty.</summary>
    public void Begin() => Array.Find(m_Inputs, static input => input.text == "")?.Activate();
}
