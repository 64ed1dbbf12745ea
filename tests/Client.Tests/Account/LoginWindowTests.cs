using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>Players before a server whose answers are the test's.</summary>
public sealed class LoginWindowTests : IDisposable
{
    const string Ok = """{ "res": 0 }""";
    const string LoggedIn = """{ "res": 0, "accUid": "uid", "token": "token" }""";
    const string Phone = "13800000001";

    readonly TestClient _client = new();
    readonly TestWebApi _web;

    public LoginWindowTests()
    {
        _web = new(_client);
        _web.Answers["QuerySafeData"] = """{ "res": 0, "msg": "{}" }""";
        _web.Answers["QueryCoverBroadCast"] = _web.Answers["CheckIdentify"] = """{ "res": 0, "items": [] }""";
        _web.Answers["GetTouristAccount"] = """{ "res": 0, "account": "guest" }""";
        _web.Answers["GetWorld"] = """{ "res": 0, "items": [{ "id": "1", "name": "Bay" }, { "id": "2", "name": "Coast", "recommended": true }] }""";
        _web.Answers["QueryNickName"] = """{ "res": 103 }""";
        SettingsStore.Current = new(Path.Combine(AppFolders.Data, Path.GetRandomFileName()));
        _client.AddBuilt("scenes/login");
        _client.AddBuilt("windows/loginwindow");
        _client.AddBuilt("windows/waitingbox");
        _client.Run(WaitingBox.LoadDatabase());
        _client.AddMessageBox();
        _client.LoadTexts("NoName=nobody");
    }

    public void Dispose()
    {
        _client.TakeErrors();
        _client.Dispose();
        _web.Dispose();
    }

    static LoginWindow Window => WindowDatabase.GetWindow<LoginWindow>()!;

    static string? Box => TestClient.Boxes.FirstOrDefault(static box => box.IsShow)?.Message1!.text;

    /// <summary>Nothing can be pressed.</summary>
    static bool IsWaiting => GameLoop.Current.TopNodes.SelectMany(static top => top.GetAllBelow<WaitingBox>()).Any(static box => box.IsShow);

    void Until(Func<Component> form) => _client.StepUntil(() => Window && form().Node.ActiveInTree);

    void UntilTold(string text)
    {
        _client.StepUntil(static () => Box != null);
        Assert.Contains(text, Box);
        TestClient.Boxes.Single(static box => box.IsShow).Close();
    }

    // Not as the last: requests that do not wait for each other may come in any order.
    void UntilAsked(string operation) => _client.StepUntil(() => Array.Exists(_web.Asked, asked => asked.Operation == operation));

    void Start()
    {
        _client.Game.ChangeState(GameState.Login);
        Until(static () => Window.selectLoginTypeForm);
    }

    void StartWithPhone(string phone)
    {
        Start();
        Window.selectLoginTypeForm.inputPhone.text = phone;
        Window.selectLoginTypeForm.btnNext.Click();
        Until(static () => Window.phoneLoginForm);
    }

    [Fact]
    public void A_guest_enters_the_recommended_server_when_he_wants_to()
    {
        _web.Answers["QueryCoverBroadCast"] = """{ "res": 0, "items": ["one", "two"] }""";
        _web.Answers["TouristLogin"] = LoggedIn;
        _client.Game.ChangeState(GameState.Login);
        foreach (var news in (string[])["one", "two"])
        {
            Until(static () => Window.coverBroadCastForm);
            Assert.Equal(news, Window.coverBroadCastForm.textContent!.text);
            Window.coverBroadCastForm.btnNext.Click();
        }
        Until(static () => Window.selectLoginTypeForm);
        Window.selectLoginTypeForm.btnTouristLogin.Click();

        Until(static () => Window.entryGameForm);
        UntilAsked("QueryNickName");
        _client.StepUntil(static () => Window.entryGameForm.lblNickName!.text == "nobody");
        Assert.Equal("Coast", Window.entryGameForm.textServerName!.text);
        _client.Step(30);
        Assert.EndsWith("QueryNickName", _web.Operations);

        Window.entryGameForm.btnSelectServer.Click();
        Assert.True(IsWaiting);
        Until(static () => Window.entryGameForm.formSelectServer);
        Assert.False(IsWaiting);
        Window.entryGameForm.formSelectServer.btnCancel.Click();

        Window.entryGameForm.btnEntryGame.Click();
        Window.entryGameForm.btnEntryGame.Click();
        Assert.True(IsWaiting);
        UntilTold("EntryGameFailed");
        Assert.False(IsWaiting);
        Assert.EndsWith("QueryNickName GetWorld GetOuter", _web.Operations);
        Assert.Contains("district=2&", _web.Asked[^1].Body);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_has_no_password_is_only_asked_for_a_code(bool hasPassword)
    {
        _web.Answers["CheckPhone"] = $$"""{ "res": 0, "exists": true, "existsPassword": {{(hasPassword ? "true" : "false")}} }""";
        StartWithPhone(Phone);
        var form = Window.phoneLoginForm;
        Assert.Equal((hasPassword, hasPassword, !hasPassword), (form.tabs.Active, form.formPasswordLogin.Node.Active, form.formSmsCodeLoginOnly.Node.Active));
    }

    [Fact]
    public void A_wrong_password_can_be_put_right_but_is_not_left_for_the_next_player()
    {
        _web.Answers["CheckPhone"] = """{ "res": 0, "existsPassword": true }""";
        _web.Answers["PhoneLogin"] = """{ "res": 12, "msg": "WrongPassword" }""";
        StartWithPhone(Phone);
        var form = Window.phoneLoginForm.formPasswordLogin;
        Assert.False(form.btnOK.interactable);
        form.inputPassword.text = "lolly";
        form.btnOK.Click();
        UntilTold("WrongPassword");
        Assert.Equal("lolly", form.inputPassword.text);

        form.btnCancel.Click();
        Window.selectLoginTypeForm.btnNext.Click();
        Until(() => form);
        Assert.Equal((Phone, ""), (form.inputPhone.text, form.inputPassword.text));
        _web.Answers["PhoneLogin"] = LoggedIn;
        form.inputPassword.text = "lollipop";
        form.btnOK.Click();
        Until(static () => Window.entryGameForm);
        Assert.False(Window.phoneLoginForm.Node.Active);
    }

    [Fact]
    public void A_new_account_needs_a_whole_number_a_code_and_the_same_password_twice()
    {
        _web.Answers["GetSmsCode"] = Ok;
        _web.Answers["PhoneReg"] = LoggedIn;
        Start();
        Window.selectLoginTypeForm.btnRegAccount.Click();
        var fields = Window.phoneRegForm.fields;
        var getCode = fields.btnGetSmsCode.Get<Button>()!;
        fields.inputPhone.text = Phone[1..];
        Assert.False(getCode.interactable);
        fields.inputPhone.text = Phone;
        getCode.Click();
        _client.StepUntil(() => fields.btnGetSmsCode.titleText.text.EndsWith('s'));
        Assert.False(getCode.interactable);

        (fields.inputSmsCode.text, fields.inputPassword.text) = ("1234", "lollipop");
        Assert.False(fields.btnOK.interactable);
        fields.inputConfirmPassword.text = "lollipip";
        fields.btnOK.Click();
        UntilTold("PasswordNotEqual");
        Assert.EndsWith("GetSmsCode", _web.Operations);
        fields.inputConfirmPassword.text = "lollipop";
        fields.btnOK.Click();
        Until(static () => Window.entryGameForm);
    }

    void Type(string text, Key key = Key.None)
    {
        InputFeed.Type(text);
        InputFeed.KeyDown(key);
        InputFeed.KeyUp(key);
        _client.Step();
    }

    [Fact]
    public void A_number_that_was_begun_is_written_to_its_end_in_the_next_form()
    {
        _web.Answers["GetSmsCode"] = Ok;
        _web.Answers["PhoneReg"] = LoggedIn;
        Start();
        Type(Phone[..8]);
        Window.selectLoginTypeForm.btnRegAccount.Click();
        Type(Phone[8..], Key.Enter);
        UntilAsked("GetSmsCode");
        Type("1234", Key.Tab);
        Type("lollipop", Key.Tab);
        Type("lollipop", Key.Enter);
        Until(static () => Window.entryGameForm);
        Assert.Contains($"phone={Phone}&", _web.Asked.First(static asked => asked.Operation == "PhoneReg").Body);
    }

    [Fact]
    public void Who_has_a_phone_comes_in_without_a_mouse()
    {
        _web.Answers["CheckPhone"] = """{ "res": 0 }""";
        _web.Answers["GetSmsCode"] = Ok;
        _web.Answers["SmsCodeLogin"] = LoggedIn;
        Start();
        Type(Phone, Key.Enter);
        Until(static () => Window.phoneLoginForm.formSmsCodeLoginOnly);
        Type("", Key.Enter);
        UntilAsked("GetSmsCode");
        // Impatient, while no other code can be asked for.
        Type("", Key.Enter);
        Type("1234", Key.Enter);
        Until(static () => Window.entryGameForm);
    }

    [Fact]
    public void While_no_server_answers_the_player_can_try_again()
    {
        var answer = _web.Answers["QuerySafeData"];
        _web.Answers.Remove("QuerySafeData");
        _client.Game.ChangeState(GameState.Login);
        _client.StepUntil(static () => Box == "LoadSafeDataFailed");
        _web.Answers["QuerySafeData"] = answer;
        TestClient.Boxes.Single(static box => box.IsShow).Node.GetAllBelow<Button>().Last().Click();
        Until(static () => Window.selectLoginTypeForm);
    }
}
