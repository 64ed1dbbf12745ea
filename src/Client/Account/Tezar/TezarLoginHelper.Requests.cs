using System.Text.Json;

namespace Skarn.Client;

/// <summary>Whether it could be found out, and what; else why not.</summary>
public delegate void ExistsHandler(bool ok, bool exists, string message);

// What the maker's account service is asked. It hears passwords as they were typed, so the line to it must be safe.
public sealed partial class TezarLoginHelper
{
    /// <summary>What a code is for.</summary>
    public enum SmsCodePurpose { login, reg, editpassword, bindphone, bindaccount }

    const int SmsCodePause = 60;

    static readonly JsonSerializerOptions Answers = new() { IncludeFields = true };

    /// <summary>By purpose and phone, when a code was sent there. In game time, as the device's clock may be set back.</summary>
    readonly Dictionary<string, double> mGetSmsCodeInfos = [];

    UrlPara game => new("gameId", gameId);
    static UrlPara device => new("deviceId", Utils.GetIdentifier());

    static Uri ServiceUrl => GameManager.Instance.tezarApiUrl is { Length: > 0 } url ? new(url.TrimEnd('/') + "/") : new(new(GameManager.Instance.gameApiUrl), "/");

    // ---- the way in

    public void TezarLoginAccount(string account, string password, LoginHandler on_finished) =>
        Post<TezarLoginResponse>("login", answer => AfterTezarLogin(answer, on_finished), new("account", account), new("password", password), game, device);

    public void TezarLoginPhone(string phone, string smsCode, LoginHandler on_finished) =>
        Post<TezarLoginResponse>("login/code", answer => AfterTezarLogin(answer, on_finished), new("mobile", phone), new("code", smsCode), game, device);

    public void TezarRegisterAccount(string account, string password, LoginHandler on_finished) =>
        Post<TezarLoginResponse>("register/account", answer => AfterTezarRegister(answer, on_finished), new("account", account), new("password", password), game, device);

    public void TezarRegisterPhone(string phone, string password, string smsCode, LoginHandler on_finished) => Post<TezarLoginResponse>(
        "register/mobile", answer => AfterTezarRegister(answer, on_finished), new("mobile", phone), new("password", password), game, new("code", smsCode), device);

    static void AfterTezarLogin(TezarLoginResponse answer, LoginHandler on_finished) => UseTicket(answer, "login", on_finished);

    static void AfterTezarRegister(TezarLoginResponse answer, LoginHandler on_finished) => UseTicket(answer, "reg", on_finished);

    /// <summary>The game gives its own account and token for the ticket.</summary>
    static void UseTicket(TezarLoginResponse answer, string way, LoginHandler on_finished)
    {
        if (answer is not { code: 0, data.ticket: { Length: > 0 } ticket })
        {
            on_finished(false, answer.code == 0 ? "ServerRefuses" : answer.message ?? "", "", "");
            return;
        }
        api.ChannelLogin(login =>
        {
            if (login.res == 0)
            {
                on_finished(true, "", login.accUid, login.token);
                return;
            }
            Logger.Error("ChannelLogin failed, " + login.msg);
            on_finished(false, $"{TextManager.GetText("LoginValidateFailed")}\r\n{TextManager.GetText(login.msg ?? "")}", "", "");
        }, ticket, way);
    }

    // ---- changes

    public void TezarEditPassword(string account, string oldPassword, string newPassword, ResultHandler on_finished) =>
        Change("user/password/ticket/update", on_finished, new("account", account), new("originalPassword", oldPassword), new("newPassword", newPassword), game);

    public void TezarEditPasswordBySmsCode(string phone, string newPassword, string smsCode, ResultHandler on_finished) =>
        Change("user/password/phone/check/code", on_finished, new("mobile", phone), new("password", newPassword), new("code", smsCode), game);

    public void TezarBindPhone(string phone, string smsCode, ResultHandler on_finished) =>
        Change("user/phone/add", on_finished, new("mobile", phone), game, new("code", smsCode));

    public void TezarBindAccount(string phone, string smsCode, ResultHandler on_finished) =>
        Change("user/account/add", on_finished, new("mobile", phone), game, new("code", smsCode));

    void Change(string path, ResultHandler on_finished, params UrlPara[] paras) =>
        Post<TezarResponse>(path, answer => on_finished(answer.code == 0, answer.code == 0 ? "" : answer.message ?? ""), paras);

    // ---- codes

    public void TezarGetSmsCode(string phone, SmsCodePurpose purpose, ResultHandler on_finished)
    {
        var path = purpose switch
        {
            SmsCodePurpose.login => "login/message",
            SmsCodePurpose.reg => "register/message",
            SmsCodePurpose.editpassword => "user/password/phone/send/message",
            _ => null,
        };
        if (path == null) on_finished(false, "InvalidatePurpose");
        else GetSmsCode(path, phone, purpose, on_finished, new("mobile", phone), game, device);
    }

    /// <summary>The first step of <see cref="TezarBindPhone"/>. There is no code yet, so what is given for it goes nowhere.</summary>
    public void TezarBindPhoneGetSmsCode(string phone, string account, string password, string smsCode, ResultHandler on_finished) => GetSmsCode(
        "user/phone/check", phone, SmsCodePurpose.bindphone, on_finished, new("mobile", phone), game, new("account", account), new("password", password), device);

    /// <summary>The first step of <see cref="TezarBindAccount"/>, in the same way.</summary>
    public void TezarBindAcountGetSmsCode(string phone, string account, string smsCode, ResultHandler on_finished) =>
        GetSmsCode("user/account/check", phone, SmsCodePurpose.bindaccount, on_finished, new("mobile", phone), game, new("account", account), device);

    void GetSmsCode(string path, string phone, SmsCodePurpose purpose, ResultHandler on_finished, params UrlPara[] paras) => Change(path, (ok, message) =>
    {
        if (ok) mGetSmsCodeInfos[purpose + phone] = Time.Now;
        on_finished(ok, message);
    }, paras);

    /// <summary>Seconds until another code may be asked for; 0 or less for now.</summary>
    public int QueryGetSmsCodeLeftTime(SmsCodePurpose purpose, string phone) =>
        mGetSmsCodeInfos.TryGetValue(purpose + phone, out var time) ? SmsCodePause - (int)(Time.Now - time) : 0;

    // ---- questions

    public void TezarExistsAccount(string account, ExistsHandler on_finished) => Exists("exist-account", account, on_finished);

    public void TezarExistsPhone(string phone, ExistsHandler on_finished) => Exists("exist-mobile", phone, on_finished);

    void Exists(string question, string name, ExistsHandler on_finished) => Ask<TezarExistsResponse>(
        answer => on_finished(answer.data != null, answer.data is { exist: true }, answer.data != null ? "" : answer.message ?? "ServerRefuses"),
        (onResult, url) => WebManager.Get(onResult, url), $"register/{question}/{Uri.EscapeDataString(gameId)}/{Uri.EscapeDataString(name)}");

    // ---- the line

    static void Post<T>(string path, Action<T> onAnswer, params UrlPara[] paras) where T : TezarResponse, new() =>
        Ask(onAnswer, (onResult, url) => WebManager.Post(onResult, url, Utils.ConvertUrlParasToJsonString(paras), "application/json"), path);

    /// <summary>Whatever goes wrong on the way comes as the answer of a service that refuses.</summary>
    static void Ask<T>(Action<T> onAnswer, Action<Action<bool, string>, string> send, string path) where T : TezarResponse, new()
    {
        var url = new Uri(ServiceUrl, "v1/" + path);
        if (url.Scheme != Uri.UriSchemeHttps && !url.IsLoopback)
        {
            Logger.Error($"{url.Host} would get passwords in the clear");
            onAnswer(new() { code = -1, message = "TezarUnsafeLine" });
            return;
        }
        send((ok, text) => onAnswer(ok ? Read<T>(text) : new() { code = -1, message = text }), url.AbsoluteUri);
    }

    static T Read<T>(string text) where T : TezarResponse, new()
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, Answers) ?? throw new JsonException("there is no answer");
        }
        catch (JsonException e)
        {
            return new() { code = -1, message = e.Message };
        }
    }
}
