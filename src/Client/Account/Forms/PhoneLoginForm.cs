/*
 * Chooses between a password form and two code forms, then passes their outcome on to its own
 * caller. Show first finds out whether the number has a password, from the remembered accounts or
 * else from the web API, and InitShowForm opens the fitting form. Cancel and success of a sub-form
 * both come back through OnSelfCancel and OnSelfLogined, which hide this form before they call
 * out.
 */
namespace Skarn.Client;

/// <summary>Lets somebody in who has a phone number: with the password, if the account has one, or with a code.</summary>
public sealed class PhoneLoginForm : LoginForm
{
    Action<string> OnCancel = null!;
    Action<string, string> OnLogin = null!;
    /// <summary>
    /// Kept from Show, so a change of tab fills in this number again and not what a sub-form's
    /// field holds.
    /// </summary>
    string Phone = "";

    public Node tabs = null!;
    public Toggle btnPasswordLogin = null!, btnSmsCodeLogin = null!;
    public PasswordLoginForm formPasswordLogin = null!;
    public SmsCodeLoginForm formSmsCodeLogin = null!;
    /// <summary>For accounts without a password.</summary>
    public SmsCodeLoginForm formSmsCodeLoginOnly = null!;

    protected override void OnCreated()
    {
        btnPasswordLogin.onChanged += isOn =>
        {
            if (isOn) ShowPasswordLogin();
        };
        btnSmsCodeLogin.onChanged += isOn =>
        {
            if (isOn) ShowSmsCodeLogin();
        };
    }

    public void Show(string phone, Action<string> onCancel, Action<string, string> onLogin)
    {
        (Phone, OnCancel, OnLogin) = (phone, onCancel, onLogin);
        // A remembered password spares the question to the server, and the form opens at once.
        if (manager.GetAccountInfoByPhone(phone) is { password.Length: > 0 })
        {
            InitShowForm(true);
            return;
        }
        var box = WaitingBox.Show("");
        WebGameApiManager.Instance.CheckPhone(answer =>
        {
            if (box) box.Close();
            InitShowForm(answer.existsPassword);
        }, phone);
    }

    void InitShowForm(bool hasPassword)
    {
        Node.Active = true;
        tabs.Active = hasPassword;
        HideAll();
        // If the password tab is already on, its form is shown directly; otherwise turning it on
        // lets the handler from OnCreated do so.
        if (!hasPassword) formSmsCodeLoginOnly.Show(Phone, OnSelfCancel, OnSelfLogined);
        else if (btnPasswordLogin.isOn) ShowPasswordLogin();
        else btnPasswordLogin.isOn = true;
    }

    void HideAll()
    {
        formPasswordLogin.Hide();
        formSmsCodeLogin.Hide();
        formSmsCodeLoginOnly.Hide();
    }

    void ShowPasswordLogin()
    {
        HideAll();
        formPasswordLogin.Show(Phone, OnSelfCancel, OnSelfLogined);
    }

    void ShowSmsCodeLogin()
    {
        HideAll();
        formSmsCodeLogin.Show(Phone, OnSelfCancel, OnSelfLogined);
    }

    void OnSelfCancel(string phone)
    {
        Hide();
        OnCancel(phone);
    }

    void OnSelfLogined(string accUid, string token)
    {
        Hide();
        OnLogin(accUid, token);
    }
}
