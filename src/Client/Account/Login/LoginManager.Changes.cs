using static Skarn.Client.WebGameApiManager;

namespace Skarn.Client;

/// <summary>With an empty message for success, else with a text for the player.</summary>
public delegate void ResultHandler(bool ok, string message);

// What players change of their accounts, and the codes for it.
public sealed partial class LoginManager
{
    const int ShortestPassword = 6;

    /// <summary>Seconds between two codes of a kind for a phone.</summary>
    const int SmsCodePause = 60;

    // Game time, as the device's clock may be set back.
    readonly Dictionary<string, double> mGetSmsCodeInfos = [];

    public void SetPassword(string phone, string smsCode, string password, ResultHandler onResult)
    {
        if (password.Length < ShortestPassword)
        {
            onResult(false, TextManager.GetText("SetPasswordFailedLength"));
            return;
        }
        if (GetAccountInfoByPhone(phone) is not { } info)
        {
            onResult(false, TextManager.GetText("SetPasswordFailedNoAccount"));
            return;
        }
        api.SetPassword(answer => Finish(answer, "SetPassword", "SetPasswordFailed", onResult, () =>
        {
            info.password = HasPassword;
            Choose(LoginType.password, info);
            SaveLoginInfo();
        }), phone, smsCode, Digest(password));
    }

    /// <summary>Makes a guest's account one that can be entered from everywhere.</summary>
    public void BindPhone(string phone, string smsCode, string password, ResultHandler onResult)
    {
        if (loginInfo.loginType != LoginType.tourist)
        {
            onResult(false, TextManager.GetText("BindPhoneFailedNoTourist"));
            return;
        }
        if (GetAccountInfoByAccount(loginInfo.touristAccount) is not { } info)
        {
            onResult(false, TextManager.GetText("BindPhoneFailedNoAccount"));
            return;
        }
        api.BindPhone(answer => Finish(answer, "BindPhone", "BindPhoneFailed", onResult, () =>
        {
            (info.phone, info.password) = (phone, HasPassword);
            Choose(LoginType.password, info);
            loginInfo.touristAccount = null;
            SaveLoginInfo();
        }), info.accUid ?? "", info.token ?? "", phone, smsCode, Digest(password));
    }

    public void GetSmsCode(string phone, SmsCodePurpose purpose, ResultHandler onResult) =>
        api.GetSmsCode(answer => Finish(answer, "GetSmsCode", "GetSmsCodeFailed", onResult, () => mGetSmsCodeInfos[purpose + phone] = Time.Now), phone, purpose);

    /// <summary>Seconds until another code may be asked for; 0 or less for now.</summary>
    public int QueryGetSmsCodeLeftTime(SmsCodePurpose purpose, string phone) =>
        mGetSmsCodeInfos.TryGetValue(purpose + phone, out var time) ? SmsCodePause - (int)(Time.Now - time) : 0;

    static void Finish(BaseResponse answer, string operation, string failureKey, ResultHandler onResult, Action record)
    {
        if (Fails(answer, operation))
        {
            onResult(false, Explain(failureKey, answer));
            return;
        }
        record();
        onResult(true, "");
    }
}
