using static Skarn.Client.TezarLoginHelper;

namespace Skarn.Client;

/// <summary>Gives an account at the maker's service another password, with which the player then logs in.</summary>
public sealed class TezarEditPasswordWindow : TezarAccountWindow
{
    Action OnFinish = null!;

    public TezarForm formPassword = null!, formSmsCode = null!;
    public Button btnCancel = null!;

    protected override void OnInit()
    {
        base.OnInit();
        formPassword.Connect(SmsCodePurpose.editpassword, () =>
            helper.TezarEditPassword(formPassword.account, formPassword.oldPassword, formPassword.password, OnChanged()));
        formSmsCode.Connect(SmsCodePurpose.editpassword, () =>
            helper.TezarEditPasswordBySmsCode(formSmsCode.phone, formSmsCode.password, formSmsCode.smsCode, OnChanged()));
        btnCancel.onClick += () => GoOn(OnFinish);
    }

    public void Show(Action on_finish)
    {
        OnFinish = on_finish;
        formPassword.Clear(helper.loginInfo.account, null);
        formSmsCode.Clear(null, helper.loginInfo.phone);
        ShowPage();
    }

    ResultHandler OnChanged() => LoginForm.Waiting((ok, message) =>
    {
        if (!ok)
        {
            LoginForm.Tell(message);
            return;
        }
        MessageBox.Show(null, TextManager.GetText("Info"), TextManager.GetText("SetPasswordSucceed"));
        GoOn(OnFinish);
    });
}
