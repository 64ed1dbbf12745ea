using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>Players of the edition "tezar", before services whose answers are the test's.</summary>
public sealed class TezarLoginTests : IDisposable
{
    const string Ticket = """{ "code": 0, "data": { "ticket": "ticket" } }""";
    const string LoggedIn = """{ "res": 0, "accUid": "uid", "token": "token" }""";
    const string Phone = "13800000001";

    readonly TestClient _client = new();
    readonly TestWebApi _web;

    public TezarLoginTests()
    {
        _web = new(_client);
        (_client.Game.channel, _client.Game.tezarApiUrl) = ("Tezar", _client.Game.gameApiUrl);
        _web.Answers["QuerySafeData"] = """{ "res": 0, "msg": "{ \"Tezar\": { \"gameId\": \"candy\" } }" }""";
        _web.Answers["QueryCoverBroadCast"] = _web.Answers["CheckIdentify"] = """{ "res": 0, "items": [] }""";
        _web.Answers["GetWorld"] = """{ "res": 0, "items": [{ "id": "1", "name": "Bay" }] }""";
        _web.Answers["QueryNickName"] = """{ "res": 103 }""";
        _web.Answers["ChannelLogin"] = _web.Answers["TokenLogin"] = LoggedIn;
        SettingsStore.Current = new(Path.Combine(AppFolders.Data, Path.GetRandomFileName()));
        _client.AddBuilt("scenes/login");
        foreach (var window in (string[])["login", "reg", "editpassword", "entrygame", "coverbroadcast"]) _client.AddBuilt($"windows/tezar{window}window");
        _client.AddMessageBox();
    }

    public void Dispose()
    {
        _client.TakeErrors();
        _client.Dispose();
        _web.Dispose();
    }

    T Open<T>() where T : Window
    {
        _client.StepUntil(static () => WindowDatabase.GetWindow<T>() is { IsShow: true });
        // The one before has gone.
        _client.Step(2);
        return WindowDatabase.GetWindow<T>()!;
    }

    void UntilTold(string text)
    {
        _client.StepUntil(static () => TestClient.Boxes.Any(static box => box.IsShow));
        var box = TestClient.Boxes.Single(static box => box.IsShow);
        Assert.Contains(text, box.Message1!.text);
        box.Close();
    }

    [Fact]
    public void Who_has_logged_in_comes_back_by_his_token_alone()
    {
        _client.Game.ChangeState(GameState.Login);
        var form = Open<TezarLoginWindow>().formPasswordLogin;
        _client.StepUntil(() => _web.Asked.Length == 3);
        Assert.Equal(["CheckIdentify", "QueryCoverBroadCast", "QuerySafeData"], _web.Asked.Select(static asked => asked.Operation).Order());
        form.inputAccount!.text = "Carla";
        Assert.False(form.btnOK.interactable);
        form.inputPassword!.text = "say \"candy\"";

        _web.Answers["login"] = """{ "code": 5, "message": "wrong" }""";
        form.btnOK.Click();
        UntilTold("wrong");
        Assert.DoesNotContain("ChannelLogin", _web.Operations);
        Assert.StartsWith("""{"account":"Carla","password":"say \"candy\"","gameId":"candy","deviceId":""", _web.Asked[^1].Body);
        Assert.Equal("application/json", _web.Asked[^1].Type);

        _web.Answers["login"] = Ticket;
        form.btnOK.Click();
        Open<TezarEntryGameWindow>();
        Assert.Contains("para1=ticket&para2=login", _web.Asked.Single(static asked => asked.Operation == "ChannelLogin").Body);
        TezarLoginHelper.Instance.LoadLoginInfo();
        var saved = TezarLoginHelper.Instance.loginInfo;
        Assert.Equal(("Carla", "uid", "token"), (saved.account, saved.accUid, saved.token));

        _client.StepUntil(() => _web.Operations.EndsWith("QueryNickName"));
        var asked = _web.Asked.Length;
        _web.Answers["TokenLogin"] = LoggedIn.Replace("uid\"", "other\"").Replace("\"token\" }", "\"next\" }");
        _client.Game.ChangeState(GameState.Update);
        _client.Game.ChangeState(GameState.Login);
        Open<TezarEntryGameWindow>();
        Assert.Equal("TokenLogin", _web.Asked[asked].Operation);
        Assert.Equal(("uid", "next"), (TezarLoginHelper.Instance.loginInfo.accUid, TezarLoginHelper.Instance.loginInfo.token));
    }

    [Fact]
    public void A_new_account_for_a_phone_needs_a_code()
    {
        _web.Answers["message"] = """{ "code": 0 }""";
        _web.Answers["mobile"] = Ticket;
        _client.Game.ChangeState(GameState.Login);
        Open<TezarLoginWindow>().btnRegister.Click();
        var window = Open<TezarRegWindow>();
        window.pageContainer.currentPageIndex = 1;
        var form = window.formPhoneReg;
        var getCode = form.btnGetSmsCode!.Get<Button>()!;
        Assert.False(getCode.interactable);
        form.inputPhone!.text = Phone;
        getCode.Click();
        _client.StepUntil(() => form.btnGetSmsCode.titleText.text.EndsWith('s'));
        Assert.InRange(TezarLoginHelper.Instance.QueryGetSmsCodeLeftTime(TezarLoginHelper.SmsCodePurpose.reg, Phone), 50, 60);
        // Whatever somebody does to the device's clock.
        _client.Step(61);
        Assert.InRange(TezarLoginHelper.Instance.QueryGetSmsCodeLeftTime(TezarLoginHelper.SmsCodePurpose.reg, Phone), int.MinValue, 0);
        Assert.Equal(0, TezarLoginHelper.Instance.QueryGetSmsCodeLeftTime(TezarLoginHelper.SmsCodePurpose.login, Phone));

        (form.inputSmsCode!.text, form.inputPassword!.text) = ("1234", "candy7");
        form.btnOK.Click();
        Open<TezarEntryGameWindow>().entry.btnSelectAccount.Click();
        // He came by phone, and finds his number there.
        var login = Open<TezarLoginWindow>();
        Assert.Equal((1, Phone, ""), (login.pageContainer.currentPageIndex, login.formSmsCodeLogin.phone, login.formSmsCodeLogin.smsCode));
    }

    [Theory]
    [InlineData("""{ "code": 0 }""", "ServerRefuses")]
    [InlineData("<html>", "invalid")]
    public void A_login_without_a_ticket_is_none(string answer, string message)
    {
        _web.Answers["login"] = answer;
        TezarLoginHelper.Instance.Init("candy");
        Assert.Contains(message, LogIn());
        Assert.DoesNotContain("ChannelLogin", _web.Operations);
    }

    [Fact]
    public void Passwords_do_not_leave_this_machine_in_the_clear()
    {
        _client.Game.tezarApiUrl = "http://accounts.example";
        Assert.Equal("TezarUnsafeLine", LogIn());
    }

    string LogIn()
    {
        string? told = null;
        TezarLoginHelper.Instance.TezarLoginAccount("Carla", "candy7", (_, message, _, _) => told = message);
        _client.StepUntil(() => told != null);
        return told!;
    }
}
