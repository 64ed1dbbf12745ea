/*
 * Plays the publisher, the app store and the aggregator to a running client, and checks what the
 * client asks of them and what it makes of their answers. Start puts Phone and Kit in the
 * platform's place and then creates the client; both write into _calls whatever they are asked.
 * Answer sends a callback back as the phone would, and OnLogin notes in _logins what the caller of
 * a login hears. A test therefore begins with Start, and Dispose takes back the static edition and
 * activity for the next one.
 */
using Skarn.Net;
using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>The editions before services whose answers are the test's.</summary>
public sealed class EditionTests : IDisposable
{
    readonly List<string> _calls = [];
    readonly List<string> _logins = [];
    TestClient _client = null!;

    /// <summary>A phone that does nothing but note what it is asked.</summary>
    sealed class Phone(List<string> calls)
    {
        /// <summary>
        /// The bridge finds these methods by name and argument types, so a renamed method or
        /// changed parameter here surfaces as MissingMethodException in the client's call.
        /// </summary>
        public void init(string node, string onInit, string onLogin, string onLogout) => calls.Add($"init {node} {onInit} {onLogin} {onLogout}");
        public void login() => calls.Add("login");
        public void logout() => calls.Add("logout");
        public void exit(string onExit) => calls.Add("exit " + onExit);
        public void getRealName(string onRealName) => calls.Add("getRealName " + onRealName);
        public void releaseResource() => calls.Add("releaseResource");
        public void report(string action, string serverId, string serverName, string roleId, string roleName, string level) => calls.Add($"report {action} {roleName} {level}");
        public void VeInit(string appId, string appKey) => calls.Add($"VeInit {appId} {appKey}");
        public void VeLogin(string node) => calls.Add("VeLogin " + node);
    }

    sealed class Kit(List<string> calls) : IPluvoKit
    {
        /// <summary>
        /// Comes back in the aggregator's test as the suffix of the user id, "abc@12", and as the
        /// key "12" of the update addresses.
        /// </summary>
        public int ChannelType => 12;
        /// <summary>
        /// False at first, so the client asks with its own message box; when true, it leaves the
        /// question to Exit.
        /// </summary>
        public bool HasExitDialog { get; set; }
        public void Init() => calls.Add("init");
        public void SetListener(IPluvoListener listener) => calls.Add("listen");
        public void Login() => calls.Add("login");
        public void Logout() => calls.Add("logout");
        public void Exit() => calls.Add("exit");
        public void EndGame() => calls.Add("end");
        public void CreateRole(PluvoRole role) { }
        public void EnterGame(PluvoRole role) { }
        public void UpdateRole(PluvoRole role) { }
    }

    /// <summary>
    /// The fakes and the edition must be in place before the client exists, because its start
    /// already uses them: after the first step _calls[0] can be the publisher's init.
    /// </summary>
    void Start(string edition)
    {
        PhoneBridge.CurrentActivity = new Phone(_calls);
        PhoneBridge.SetClass("com.Tezar.Skarn.ve.VelmoPluginUtil", PhoneBridge.CurrentActivity);
        PluvoManager.kit = new Kit(_calls);
        GameManager.startEdition = edition;
        _client = new();
        _client.Step();
    }

    public void Dispose()
    {
        _client.Dispose();
        GameManager.startEdition = null;
        PhoneBridge.CurrentActivity = null;
    }

    /// <summary>
    /// The target "Game" is the node name that the client itself hands over in init and VeLogin.
    /// The step lets the client go on with the answer before the test looks at the result.
    /// </summary>
    void Answer(string method, string text)
    {
        PhoneBridge.Answer("Game", method, text);
        _client.Step(0.04f);
    }

    /// <summary>
    /// Null prints as nothing, so a refusal with the message "no" reads "False|no||".
    /// </summary>
    void OnLogin(bool ok, string message, string uid, string session) => _logins.Add($"{ok}|{message}|{uid}|{session}");

    [Fact]
    public void The_publisher_says_who_the_player_is_and_how_old()
    {
        // The capital is deliberate test data: the other tests start "brisko" and get the same
        // manager, so case does not matter.
        Start("Brisko");
        var brisko = _client.Game.briskoManager!;
        Assert.Equal("init Game initCallback loginCallback logoutCallback", _calls[0]);
        brisko.Login(OnLogin);
        Answer("loginCallback", """{ "res": false, "message": "no" }""");
        // Success alone does not end the login. The client first asks for the real name, and only
        // that answer completes the session, where the number 1 has become the text "1".
        Answer("loginCallback", """{ "res": true, "uid": "ann", "accessToken": "secret", "channel": "c", "productId": "p", "channelUid": "u" }""");
        Assert.Equal("getRealName getRealNameCallback", _calls[^1]);
        Answer("getRealNameCallback", """{ "adult": 1 }""");
        Assert.Equal(["False|no||", """True||ann|{"channel":"c","channelUid":"u","accessToken":"secret","productId":"p","adult":"1"}"""], _logins);

        // Broken JSON, a number for the flag, missing fields and a number for the user id: each
        // must log an error and leave the caller without an outcome, so the count stays at 2.
        foreach (var wrong in (string[])["{", """{ "res": 1 }""", """{ "res": true, "uid": "ann" }""", """{ "res": true, "uid": 5 }"""])
        {
            Answer("loginCallback", wrong);
            Assert.NotEqual("", _client.TakeErrors());
        }
        Assert.Equal(2, _logins.Count);
    }

    [Fact]
    public void The_publisher_ends_the_game_when_the_player_wants_to()
    {
        Start("brisko");
        _client.AddMessageBox();
        _client.Game.ExitGame();
        Assert.Equal("exit exitCallback", _calls[^1]);
        // With this answer the publisher leaves the question to the client, which opens its box.
        // Button 0 keeps the game running, button 1 releases the publisher's resources and quits.
        Answer("exitCallback", """{ "res": false }""");
        Press(0);
        Assert.False(Application.WantsToQuit);
        Answer("exitCallback", """{ "res": false }""");
        Press(1);
        Assert.Equal(("releaseResource", true), (_calls[^1], Application.WantsToQuit));
    }

    /// <summary>
    /// Single makes the press fail unless exactly one box is open, so this also checks that the
    /// question did appear, and only once.
    /// </summary>
    static void Press(int button) => TestClient.Boxes.Single(static box => box.IsShow).Node.GetAllBelow<Button>().ElementAt(button).Click();

    [Fact]
    public void Whoever_leaves_the_publisher_by_himself_begins_the_login_anew()
    {
        Start("brisko");
        _client.AddBuilt("scenes/login");
        _client.AddBuilt("windows/loginwindow");
        _client.AddMessageBox();
        _client.Game.ChangeState(GameState.Login);
        _client.StepUntil(static () => WindowDatabase.GetWindow<LoginWindow>() is { IsShow: true });
        var former = WindowDatabase.GetWindow<LoginWindow>();

        var loggedOut = 0;
        // The first callback answers this request: it runs the action and leaves the window alone.
        // The second comes unasked, so a new login window must replace the former, while the used
        // action does not run again and loggedOut stays 1.
        _client.Game.briskoManager!.Logout(() => loggedOut++);
        Answer("logoutCallback", "");
        Assert.Equal((1, former), (loggedOut, WindowDatabase.GetWindow<LoginWindow>()));
        Answer("logoutCallback", "");
        _client.StepUntil(() => WindowDatabase.GetWindow<LoginWindow>() is { IsShow: true } window && window != former);
        Assert.Equal(1, loggedOut);
        _client.TakeErrors();
    }

    [Fact]
    public void The_publisher_hears_once_of_each_step_of_the_player()
    {
        Start("");
        // The level exists only once the player is in the game. It starts at 0, which the first
        // report carries; setting it to 2 brings the second report.
        NetManager.Instance.onNetStatusChanged += static (_, status) =>
        {
            if (status == NetStatus.ingame) TestLobby.Player.AddAttr(PlayerAttr.level, VarType.Int32);
        };
        _client.Game.Node.Add<BriskoManager>();
        foreach (var scene in (string[])["Login", "Lobby"]) _client.AddBundle("scenes/" + scene.ToLowerInvariant(), (scene, nameof(Template), "<Scene />"));
        _client.Game.ChangeState(GameState.Login);
        using var lobby = new TestLobby();
        // The second visit shows that nothing is left over from the first: a handler that stayed
        // registered would report twice. Clearing _calls lets both visits be compared with the
        // same two lines.
        for (var visit = 0; visit < 2; visit++)
        {
            _calls.Clear();
            lobby.Connect();
            lobby.LetIn();
            TestLobby.Player.SetAttr(PlayerAttr.level, 2);
            Assert.Equal(["report 1 me 0", "report 2 me 2"], _calls);
            Answer("logoutCallback", "");
            lobby.Until(NetStatus.unknown);
        }
        Assert.Equal(GameState.Login, _client.Game.curState);
        _client.TakeErrors();
    }

    /// <summary>
    /// A numeric user id becomes text, a missing errCode counts as success, and a code other than 0
    /// is appended to the message key, as in "VelmoErrorCode-12".
    /// </summary>
    [Theory]
    [InlineData("""{ "uid": 42, "session": "s", "errCode": 0 }""", "True||42|s")]
    [InlineData("""{ "uid": 42, "session": "s" }""", "True||42|s")]
    [InlineData("""{ "errCode": -12 }""", "False|VelmoErrorCode-12||")]
    public void The_app_store_answers_the_last_who_has_asked(string answer, string outcome)
    {
        Start("velmo");
        Assert.False(_client.Game.RefreshSafeData("{}"));
        Assert.NotEqual("", _client.TakeErrors());
        Assert.True(_client.Game.RefreshSafeData("""{ "velmo": { "appId": "id", "appKey": "key" } }"""));
        var velmo = _client.Game.Node.Get<VelmoManager>()!;
        // The phone is asked both times, but the second login replaces the first one's handler, so
        // the single answer must reach OnLogin alone.
        velmo.Login(static (_, _, _, _) => Assert.Fail("nobody waits for this any more"));
        velmo.Login(OnLogin);
        Assert.Equal(["VeInit id key", "VeLogin Game", "VeLogin Game"], _calls);
        Answer("OnLoginCallback", answer);
        Assert.Equal([outcome], _logins);
    }

    [Fact]
    public void The_aggregator_names_the_channel_that_the_player_comes_from()
    {
        Start("pluvo");
        _client.AddMessageBox();
        var pluvo = _client.Game.pluvoManager!;
        pluvo.Login(OnLogin);
        // Kit only notes the login, so the test itself plays the listener's success. The channel
        // number is appended to the user id: "abc" becomes "abc@12".
        pluvo.onLoginSuccess("abc", "Ann", "token", "");
        Assert.Equal(["True||abc@12|token"], _logins);
        // Both keys would fit; the address of the channel goes before that of the edition.
        _client.Game.RefreshSafeData("""{ "updateurl": { "12": "http://twelve", "pluvo": "http://pluvo" } }""");
        Assert.Equal("http://twelve", _client.Game.updateUrl);

        _client.Game.ExitGame();
        // The last call is still "login", so the kit was not asked to exit and the client showed
        // its own box. With the kit's dialog it is the other way round.
        Assert.Equal(("login", 1), (_calls[^1], TestClient.Boxes.Count(static box => box.IsShow)));
        Press(0);
        ((Kit)PluvoManager.kit).HasExitDialog = true;
        _client.Game.ExitGame();
        Assert.Equal(("exit", 0), (_calls[^1], TestClient.Boxes.Count(static box => box.IsShow)));
    }

    [Fact]
    public void What_a_phone_lacks_fails_for_the_caller()
    {
        Start("velmo");
        var velmo = _client.Game.Node.Get<VelmoManager>()!;
        Assert.Throws<MissingMethodException>(() => velmo.CallStaticMethod("VeLogout"));
        // The method exists but takes a string, so a number finds no match.
        Assert.Throws<MissingMethodException>(() => velmo.CallStaticMethod("VeLogin", 5));
        PhoneBridge.CurrentActivity = null;
        // Assert.Throws wants the exact type: a missing activity gives the general exception, not
        // MissingMethodException, which derives from it.
        Assert.Throws<MissingMemberException>(() => velmo.CallCurrentActivityMethod("login"));
    }
}
