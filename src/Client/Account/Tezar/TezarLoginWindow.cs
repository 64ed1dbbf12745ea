/*
 * Logs a player in by account and password or by phone and code, with a form for each. OnInit ties
 * forms and buttons to their handlers; Show stores the caller's three callbacks, refills the forms
 * with the remembered account and phone, and opens the page. A login goes out through the helper,
 * with OnLogin handed to OnAnswer for the outcome.
 */
using static Skarn.Client.TezarLoginHelper;

namespace Skarn.Client;

/// <summary>Lets players in who have an account at the maker's service.</summary>
public sealed class TezarLoginWindow : TezarAccountWindow
{
    Action OnLogin = null!, OnRegister = null!, OnChangePassword = null!;

    public TezarForm formPasswordLogin = null!, formSmsCodeLogin = null!;
    public Button btnRegister = null!, btnChangePassword = null!;

    protected override void OnInit()
    {
        base.OnInit();
        formPasswordLogin.Connect(SmsCodePurpose.login, LoginByAccountPassword);
        formSmsCodeLogin.Connect(SmsCodePurpose.login, LoginBySmsCode);
        // Reads the field at the click, so callbacks from a later Show count without wiring the
        // button again.
        btnRegister.onClick += () => GoOn(OnRegister);
        btnChangePassword.onClick += () => GoOn(OnChangePassword);
    }

    public void Show(Action on_logined, Action on_register, Action on_change_password)
    {
        (OnLogin, OnRegister, OnChangePassword) = (on_logined, on_register, on_change_password);
        formPasswordLogin.Clear(helper.loginInfo.account, null);
        formSmsCodeLogin.Clear(null, helper.loginInfo.phone);
        ShowPage();
    }

    void LoginByAccountPassword()
    {
        var account = formPasswordLogin.account;
        helper.TezarLoginAccount(account, formPasswordLogin.password, OnAnswer(LoginType.password, account, null, OnLogin));
    }

    void LoginBySmsCode()
    {
        var phone = formSmsCodeLogin.phone;
        helper.TezarLoginPhone(phone, formSmsCodeLogin.smsCode, OnAnswer(LoginType.smscode, null, phone, OnLogin));
    }
}
