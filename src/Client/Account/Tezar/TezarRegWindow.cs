/*
 * Registers a player by account and password, or by phone with a code and a password. Show sets
 * both callbacks, which are null until then, empties both forms and opens the page. The helper
 * sends the request, and OnAnswer is given OnLogin, so a registration takes the same way on as a
 * login.
 */
using static Skarn.Client.TezarLoginHelper;

namespace Skarn.Client;

/// <summary>Makes a new account at the maker's service.</summary>
public sealed class TezarRegWindow : TezarAccountWindow
{
    Action OnLogin = null!, OnCancel = null!;

    public TezarForm formAccountReg = null!, formPhoneReg = null!;
    public Button btnCancel = null!;

    protected override void OnInit()
    {
        base.OnInit();
        formAccountReg.Connect(SmsCodePurpose.reg, RegByAccountPassword);
        formPhoneReg.Connect(SmsCodePurpose.reg, RegByPhone);
        btnCancel.onClick += () => GoOn(OnCancel);
    }

    public void Show(Action on_login, Action on_cancel)
    {
        (OnLogin, OnCancel) = (on_login, on_cancel);
        formAccountReg.Clear(null, null);
        formPhoneReg.Clear(null, null);
        ShowPage();
    }

    void RegByAccountPassword()
    {
        var account = formAccountReg.account;
        helper.TezarRegisterAccount(account, formAccountReg.password, OnAnswer(LoginType.password, account, null, OnLogin));
    }

    /// <summary>The number is also the name with which the password logs in.</summary>
    void RegByPhone()
    {
        var phone = formPhoneReg.phone;
        // The phone fills both the account and the phone of OnAnswer; the other form leaves the
        // phone null.
        helper.TezarRegisterPhone(phone, formPhoneReg.password, formPhoneReg.smsCode, OnAnswer(LoginType.smscode, phone, phone, OnLogin));
    }
}
