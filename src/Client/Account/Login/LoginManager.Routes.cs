/*
 * Offers the logins by token, guest account, password and code, and the registration of a phone.
 * Each sends its request to the web API; except for AutoLogin, the answer goes through Finish,
 * which explains a failure or records the account with its new token. The routes share loginInfo,
 * which remembers the kind of login, the phone and the guest account, and from which AutoLogin
 * picks the account to try next time.
 */
using Skarn.Net;

namespace Skarn.Client;

/// <summary>With the account and its token, else with a text for the player.</summary>
public delegate void LoginHandler(bool ok, string message, string accUid, string token);

/// <summary>Without a text: when it fails the player is offered another way.</summary>
public delegate void TokenHandler(bool ok, string? accUid, string? token);

// The ways to log in.
public sealed partial class LoginManager
{
    /// <summary>New guest accounts that are asked for before the player hears that it does not work.</summary>
    const int MostTouristAccounts = 3;

    /// <summary>What the web API hears of a password.</summary>
    internal static string Digest(string password) => Common.GetMD5String(Common.GetSha1String(password)).ToLowerInvariant();

    /// <summary>With the account of the last time, if it left a token. The caller shows that it waits, and can begin anew.</summary>
    public void AutoLogin(TokenHandler onLogin)
    {
        Logger.Debug("LoginManager.AutoLogin, " + WebGameApiManager.Channel);
        if (NeedChannelLogin())
        {
            ChannelLogin(onLogin);
            return;
        }
        // Without an id or with an empty token there is nothing to send, so the caller hears of
        // failure at once and can show the login.
        if (FindLastAccount() is not { accUid: { } accUid, token: { Length: > 0 } token } info)
        {
            onLogin(false, null, null);
            return;
        }
        api.TokenLogin(answer =>
        {
            if (Fails(answer, "TokenLogin"))
            {
                onLogin(false, null, null);
                return;
            }
            // The answer's token replaces the stored one and is saved before the caller goes on,
            // so the next start uses it.
            info.token = answer.token;
            SaveLoginInfo();
            onLogin(true, answer.accUid, answer.token);
        }, accUid, token);
    }

    AccountInfo? FindLastAccount()
    {
        switch (loginInfo.loginType)
        {
            case LoginType.smscode or LoginType.password:
                // If the last phone is no longer among the accounts, another remembered one with a
                // phone is tried.
                return GetAccountInfoByPhone(loginInfo.phone) ?? GetFirstPhone();
            case LoginType.tourist:
                var guest = GetAccountInfoByAccount(loginInfo.touristAccount);
                // A guest without a phone is used as it is; if none is found under that name,
                // another guest account is looked for.
                if (string.IsNullOrEmpty(guest?.phone)) return guest ?? GetTouristAccount();
                // No guest any more.
                loginInfo.touristAccount = null;
                return GetTouristAccount();
            default:
                // Also reached after a channel login, whose accounts come in through ChannelLogin
                // and not by their token.
                return null;
        }
    }

    public void TouristLogin(LoginHandler onLogin) => TouristLogin(onLogin, MostTouristAccounts);

    /// <summary>
    /// newAccounts is how many more accounts may be requested. If the server refuses each one, a
    /// stored account is tried with 3, then new ones with 2, 1 and 0, which makes four logins;
    /// without a stored account there are three.
    /// </summary>
    void TouristLogin(LoginHandler onLogin, int newAccounts)
    {
        if (loginInfo.touristAccount is not { Length: > 0 } account)
        {
            GetNewTouristAccount(onLogin, newAccounts);
            return;
        }
        api.TouristLogin(answer =>
        {
            // Just these two answers mean that the account itself is of no use. Others, and these
            // too once the count is 0, go to Finish and are told to the player.
            if (newAccounts > 0 && (EnumResponseCode)answer.res is EnumResponseCode.NoAccount or EnumResponseCode.IdentifyNotMatch)
            {
                GetNewTouristAccount(onLogin, newAccounts);
                return;
            }
            Finish(answer, "TouristLogin", "TouristLoginFailed", onLogin, () =>
            {
                (loginInfo.loginType, loginInfo.touristAccount) = (LoginType.tourist, account);
                return GetAccountInfoByAccount(account) ?? new() { account = account };
            });
        }, account);
    }

    void GetNewTouristAccount(LoginHandler onLogin, int newAccounts) => api.GetTouristAccount(answer =>
    {
        if (Fails(answer, "GetTouristAccount"))
        {
            onLogin(false, Explain("GetTouristAccountFailed", answer), "", "");
            return;
        }
        if (newAccounts == 0 || answer.account == "")
        {
            onLogin(false, TextManager.GetText("TouristLoginFailed"), "", "");
            return;
        }
        // Must be set before the next call, which reads the account from loginInfo; left empty, it
        // would request yet another one.
        loginInfo.touristAccount = answer.account;
        TouristLogin(onLogin, newAccounts - 1);
    });

    /// <summary>
    /// The password leaves as a digest, and the account keeps merely the mark that it has one.
    /// Registration and login must use the same Digest, or a new password would not be accepted
    /// later.
    /// </summary>
    public void PhoneReg(string phone, string smsCode, string password, LoginHandler onLogin) =>
        api.PhoneReg(answer => Finish(answer, "PhoneReg", "PhoneRegFailed", onLogin, () =>
        {
            var info = GetAccountInfoByPhone(phone) ?? new() { phone = phone };
            info.password = HasPassword;
            return Choose(LoginType.password, info);
        }), phone, smsCode, Digest(password));

    public void PhonePasswordLogin(string phone, string password, LoginHandler onLogin) =>
        api.PhoneLogin(answer => Finish(answer, "PhoneLogin", "PhonePasswordLoginFailed", onLogin, () =>
            Choose(LoginType.password, GetAccountInfoByPhone(phone) ?? new() { phone = phone, password = HasPassword })), phone, Digest(password));

    public void PhoneSmsCodeLogin(string phone, string smsCode, LoginHandler onLogin) =>
        api.SmsCodeLogin(answer => Finish(answer, "SmsCodeLogin", "SmsCodeLoginFailed", onLogin, () =>
        {
            var info = GetAccountInfoByPhone(phone) ?? new() { phone = phone, password = "" };
            // An account known to have a password stays of the password kind even when a code was
            // used; a new one starts with "" and becomes smscode.
            return Choose(string.IsNullOrEmpty(info.password) ? LoginType.smscode : LoginType.password, info);
        }), phone, smsCode);

    /// <summary>
    /// Takes the phone from the account, so info.phone must be filled in before the call.
    /// </summary>
    AccountInfo Choose(LoginType type, AccountInfo info)
    {
        (loginInfo.loginType, loginInfo.phone) = (type, info.phone);
        return info;
    }

    void Finish(LoginResponse answer, string operation, string failureKey, LoginHandler onLogin, Func<AccountInfo> findAccount)
    {
        if (Fails(answer, operation))
        {
            onLogin(false, Explain(failureKey, answer), "", "");
            return;
        }
        // findAccount runs here and not earlier because it changes loginInfo and may make an
        // account: a refused login must leave the kind of the last login as it was.
        Record(findAccount(), answer);
        onLogin(true, "", answer.accUid, answer.token);
    }
}
