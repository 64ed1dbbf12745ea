/*
 * Checks LoginManager and the web requests below it against a test server, which answers an
 * operation with the JSON set in Answers and keeps the requests in Asked. LogIn and LogInAgain
 * turn the callbacks into return values by stepping the client until one has come. What a login
 * leaves behind goes into SettingsStore, so a later automatic login, also after Restart, shows
 * what was kept.
 */
using Skarn.Platform;
using LoginType = Skarn.Client.LoginManager.LoginType;

namespace Skarn.Client.Tests;

public sealed class LoginManagerTests : IDisposable
{
    readonly TestClient _client = new();
    readonly TestWebApi _web;

    public LoginManagerTests()
    {
        _web = new(_client);
        // Default answers for a device without phone accounts and for a new guest; a test that
        // needs others overwrites them before it logs in.
        _web.Answers["CheckIdentify"] = """{ "res": 0, "items": [] }""";
        _web.Answers["GetTouristAccount"] = """{ "res": 0, "account": "guest" }""";
        // A new random name for each test keeps a login stored by one from being found by another.
        SettingsStore.Current = new(Path.Combine(AppFolders.Data, Path.GetRandomFileName()));
    }

    public void Dispose()
    {
        _client.Dispose();
        _web.Dispose();
    }

    static LoginManager Logins => LoginManager.Instance;

    static string Token(string token) => $$"""{ "res": 0, "accUid": "uid", "token": "{{token}}" }""";

    /// <summary>"token" or the reason.</summary>
    string LogIn(Action<LoginHandler> way)
    {
        string? outcome = null;
        way((ok, message, _, token) => outcome = ok ? token : message);
        _client.StepUntil(() => outcome != null);
        return outcome!;
    }

    /// <summary>
    /// Null means that no stored login exists or that the server refused it. As null is thus a
    /// valid outcome, isDone tells separately that the callback has come.
    /// </summary>
    string? LogInAgain()
    {
        var (isDone, outcome) = (false, default(string));
        Logins.AutoLogin((_, _, token) => (isDone, outcome) = (true, token));
        _client.StepUntil(() => isDone);
        return outcome;
    }

    /// <summary>
    /// Builds a new game over the same settings store and gives it the former server address, so
    /// that only stored data carries the login over.
    /// </summary>
    void Restart()
    {
        Application.End();
        GameLoop.Restart();
        new Node("Game").Add<GameManager>().gameApiUrl = _client.Game.gameApiUrl;
    }

    [Fact]
    public void A_request_is_signed_and_its_values_arrive_as_they_are()
    {
        var answer = default(CheckPhoneResponse);
        _web.Answers["CheckPhone"] = """{ "res": 0, "exists": true }""";
        // The phone holds characters that mean something in a form body, so a value sent without
        // encoding would arrive changed.
        WebGameApiManager.Instance.CheckPhone(value => answer = value, "1&2+3%");
        _client.StepUntil(() => answer != null);
        Assert.True(answer!.exists);

        var (_, type, body) = _web.Asked.Single();
        Assert.Null(type);
        var time = body.Split("time=")[1].Split('&')[0];
        // The sign is taken over the raw values, the time and the key, without names or
        // separators; the body then carries the encoded form, "1%262%2B3%25".
        var sign = Common.GetMD5String($"skarner1&2+3%{time}{TestWebApi.VerifyKey}").ToLowerInvariant();
        Assert.Equal($"gameId=skarner&phone=1%262%2B3%25&time={time}&sign={sign}", body);
    }

    /// <summary>Other servers know no more values than these.</summary>
    [Fact]
    public void A_new_password_names_its_device_beside_the_values()
    {
        var isDone = false;
        _web.Answers["SetPassword"] = """{ "res": 0, "msg": null }""";
        WebGameApiManager.Instance.SetPassword(answer => isDone = answer.res == 0, "13800000001", "123456", "secret");
        _client.StepUntil(() => isDone);
        var (_, _, body) = _web.Asked.Single();
        Assert.Equal(["gameId", "phone", "smscode", "password", "time", "sign"], body.Split('&').Select(static pair => pair.Split('=')[0]));
        var id = DeviceFigures.Read().Id;
        // The device travels outside the body. Decrypted, it is a hash over the id, this request's
        // sign and the key, followed by the id itself, so it differs with the sign.
        Assert.Equal(Common.GetMD5String(id + body.Split("sign=")[1] + TestWebApi.VerifyKey).ToLowerInvariant() + id, Common.AESDecrypt(_web.Device!));
    }

    [Fact]
    public void A_refusal_keeps_its_code_though_it_has_no_texts()
    {
        var answer = default(LoginResponse);
        _web.Answers["TouristLogin"] = """{ "res": 101, "msg": null, "accUid": null, "token": null }""";
        WebGameApiManager.Instance.TouristLogin(value => answer = value, "guest");
        _client.StepUntil(() => answer != null);
        // The null message stays null, while the null account and token arrive as empty texts.
        Assert.Equal((101, null, "", ""), (answer!.res, answer.msg, answer.accUid, answer.token));
    }

    [Fact]
    public void The_next_start_logs_in_with_the_newest_token()
    {
        Assert.Null(LogInAgain());
        _web.Answers["TouristLogin"] = Token("first");
        Assert.Equal("first", LogIn(Logins.TouristLogin));
        _web.Answers["TokenLogin"] = Token("second");
        Assert.Equal("second", LogInAgain());
        // The file written last is the one that has just stored the token, which must not stand
        // there in plain text.
        Assert.DoesNotContain("second", File.ReadAllText(Directory.GetFiles(AppFolders.Data).MaxBy(File.GetLastWriteTimeUtc)!));

        Restart();
        _web.Answers["TokenLogin"] = """{ "res": 101, "msg": "old" }""";
        Assert.Null(LogInAgain());
        // The token sent after the restart is the one from the last answer, not "first" from the
        // guest's login.
        Assert.Contains("token=second", _web.Asked[^1].Body);
        Assert.Equal("TokenLogin failed, old", _client.TakeErrors());
    }

    [Fact]
    public void Who_has_lost_his_login_is_offered_the_accounts_of_the_device()
    {
        _web.Answers["CheckIdentify"] = """{ "res": 0, "items": [{ "accUid": "uid", "phone": "13800000001", "existPassword": true }] }""";
        // A stored login that cannot be read counts as none, so the phone comes from
        // CheckIdentify. The server only says that a password exists, and "*" stands in for it.
        SettingsStore.Current.Set("LoginInfo", "damaged");
        _client.StepUntil(static () => Logins.GetFirstPhone() != null);
        Assert.Equal(("13800000001", "*"), (Logins.GetFirstPhone()!.phone, Logins.GetFirstPhone()!.password));
        Assert.Null(Logins.GetTouristAccount());
    }

    /// <summary>
    /// Codes 101 and 102 make the client fetch a new guest account and try again, three logins in
    /// all; code 11 ends the attempt at the first.
    /// </summary>
    [Theory]
    [InlineData(101, 3)]
    [InlineData(102, 3)]
    [InlineData(11, 1)]
    public void A_guest_who_is_refused_gets_another_account_but_not_for_ever(int code, int logins)
    {
        _web.Answers["TouristLogin"] = $$"""{ "res": {{code}}, "msg": "no" }""";
        Assert.StartsWith("TouristLoginFailed", LogIn(Logins.TouristLogin));
        Assert.Equal(logins, _web.Asked.Count(static asked => asked.Operation == "TouristLogin"));
        Assert.Equal(LoginType.unknown, Logins.loginInfo.loginType);
        _client.TakeErrors();
    }

    [Fact]
    public void A_guest_who_adds_a_phone_is_no_guest_any_more()
    {
        _web.Answers["TouristLogin"] = _web.Answers["TokenLogin"] = Token("first");
        _web.Answers["BindPhone"] = """{ "res": 0 }""";
        LogIn(Logins.TouristLogin);
        // BindPhone reports no token, so the adapter passes an empty one: "" means success here,
        // and a text is the reason of a failure.
        Assert.Equal("", LogIn(static onLogin => Logins.BindPhone("13800000001", "123456", "secret", (ok, message) => onLogin(ok, message, "", ""))));
        Assert.DoesNotContain("secret", _web.Asked[^1].Body);
        Assert.Equal((LoginType.password, "13800000001", null), (Logins.loginInfo.loginType, Logins.loginInfo.phone, Logins.loginInfo.touristAccount));
        Assert.Equal("first", LogInAgain());
        // The account now belongs to a phone, so binding a second time is refused.
        Assert.Equal("BindPhoneFailedNoTourist", LogIn(static onLogin => Logins.BindPhone("1", "1", "1", (ok, message) => onLogin(ok, message, "", ""))));
    }

    [Fact]
    public void Without_a_server_the_player_hears_so()
    {
        // Nobody is expected to listen on this port, so no HTTP answer comes and the response code
        // stays 0. The message joins the login's own text and the reason, one line each.
        _client.Game.gameApiUrl = "http://127.0.0.1:1";
        _client.LoadTexts("NoServerAnswers=Nobody is there.\nPhonePasswordLoginFailed=Sorry");
        Assert.Equal("Sorry\r\nNobody is there. responseCode:0", LogIn(static onLogin => Logins.PhonePasswordLogin("13800000001", "secret", onLogin)));
        Assert.DoesNotContain("secret", _client.TakeErrors());
    }
}
