/*
 * Each request to the publisher's service has two halves: a method calls the phone's activity by
 * name, and the answer comes back as JSON text to a public callback. In between, the caller's
 * delegate waits in a field. Init must come first, since it tells the activity which node and
 * which methods to answer. A successful login takes two rounds, because loginCallback also asks
 * for the real-name status before it passes the session on.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skarn.Client;

/// <summary>
/// The publisher's edition: players log in, log out and leave through its service, which also hears how far they come (<c>Reports</c>). It answers
/// by calling the methods whose names end in "Callback".
/// </summary>
public sealed partial class BriskoManager : AndroidManager, IChannelEdition
{
    ChannelLoginHandler? onLogin;
    /// <summary>
    /// Set only while a logout that the game asked for is unanswered. logoutCallback tells by it
    /// who began the logout.
    /// </summary>
    Action? onLgout;
    Action<int>? onGetRealName;

    public string channel => "brisko";

    public override string javaClassName => "com.dorivask.kvzotr.BriskoActivity";

    protected override void OnCreated()
    {
        base.OnCreated();
        Init();
    }

    /// <summary>
    /// Meant to run once, from OnCreated: a second call would add both handlers again, and they
    /// would run twice for each event.
    /// </summary>
    public void Init()
    {
        Logger.Debug("BriskoManager.Init");
        NetManager.Instance.onNetStatusChanged += OnNetStatusChanged;
        NetManager.Instance.OnCreatePlayer += OnCreatePlayer;
        // The activity finds the callbacks by these names, and nameof keeps the texts in step when
        // a method is renamed.
        CallCurrentActivityMethod("init", Node.Name, nameof(initCallback), nameof(loginCallback), nameof(logoutCallback));
    }

    public void initCallback(string text)
    {
        Logger.Debug("BriskoManager.initCallback result:" + text);
        // Players can only log in through the service, so the game ends if it did not start.
        if (!IsOk(Read(text))) GameManager.Quit();
    }

    static JsonElement Read(string text) => JsonSerializer.Deserialize<JsonElement>(text);

    static bool IsOk(JsonElement answer) => answer.GetProperty("res").GetBoolean();

    /// <summary>
    /// A missing property throws in GetProperty and a JSON null throws here, but an empty text
    /// passes.
    /// </summary>
    static string GetText(JsonElement answer, string name) => answer.GetProperty(name).GetString() ?? throw new JsonException(name + " is missing");

    // ---- coming

    public void Login(ChannelLoginHandler onLogin)
    {
        // Kept before the call, so that it is there even if the answer comes at once.
        this.onLogin = onLogin;
        Logger.Debug("BriskoManager.Login");
        CallCurrentActivityMethod("login");
    }

    public void loginCallback(string text)
    {
        var answer = Read(text);
        if (!IsOk(answer))
        {
            Logger.Debug("BriskoManager.loginCallback result:False");
            onLogin?.Invoke(false, GetText(answer, "message"), "", "");
            return;
        }
        // All texts are read before the second question, so an incomplete answer throws here and
        // no real-name request is made.
        var (uid, accessToken) = (GetText(answer, "uid"), GetText(answer, "accessToken"));
        var (product, channelName, channelUid) = (GetText(answer, "productId"), GetText(answer, "channel"), GetText(answer, "channelUid"));
        Logger.Debug($"BriskoManager.loginCallback result:True, {uid}, {channelName}, {product}, {channelUid}");
        // The login handler has to wait for this answer, as the number becomes part of the
        // session: 1 is written as "adult":"1".
        GetRealName(adult =>
        {
            // In this order the service signs it.
            var session = new JsonObject { ["channel"] = channelName, ["channelUid"] = channelUid, ["accessToken"] = accessToken, ["productId"] = product, ["adult"] = $"{adult}" };
            onLogin?.Invoke(true, "", uid, session.ToJsonString(Utils.Compact));
        });
    }

    /// <summary>Whether the player is grown up, in the service's own numbers.</summary>
    public void GetRealName(Action<int> onGetRealName)
    {
        this.onGetRealName = onGetRealName;
        Logger.Debug("BriskoManager.GetRealName");
        CallCurrentActivityMethod("getRealName", nameof(getRealNameCallback));
    }

    public void getRealNameCallback(string text)
    {
        Logger.Debug("BriskoManager.getRealNameCallback result:" + text);
        // The value must be a JSON number: {"adult":1} gives 1, while {"adult":"1"} throws.
        onGetRealName?.Invoke(Read(text).GetProperty("adult").GetInt32());
    }

    // ---- going

    public void Logout(Action onLogout)
    {
        onLgout = onLogout;
        Logger.Debug("BriskoManager.Logout");
        CallCurrentActivityMethod("logout");
    }

    /// <summary>Players can also leave the service by its own means.</summary>
    public void logoutCallback(string text)
    {
        if (onLgout is { } asked)
        {
            // Cleared before the call, so that a new logout begun inside asked() is not wiped out,
            // and a later one begun by the service is not taken for this one.
            onLgout = null;
            asked();
        }
        else if (NetManager.Instance.status > NetStatus.login)
        {
            // The service logged the player out by itself while he was past the login, so the
            // connection must not go on under that account.
            NetManager.Instance.Disconnect();
        }
        else if (GameManager.Instance.curState == GameState.Login)
        {
            // Still at the login: closing and showing the window again starts it afresh without
            // the former account.
            WindowDatabase.CloseScreen<LoginWindow>();
            WindowDatabase.ShowScreen<LoginWindow>();
        }
    }

    public void Exit()
    {
        Logger.Debug("BriskoManager.Exit");
        CallCurrentActivityMethod("exit", nameof(exitCallback));
    }

    public void exitCallback(string text)
    {
        Logger.Debug("BriskoManager.exitCallback result:" + text);
        // With res true the service has settled that the player leaves. With false the game asks
        // him itself.
        if (IsOk(Read(text)))
        {
            Quit();
            return;
        }
        MessageBox.Show(result =>
        {
            if (result == DialogResult.Yes) Quit();
        }, TextManager.GetText("tips"), TextManager.GetText("sure_quit_game"), MessageBoxButtons.YesNo);
    }

    void Quit()
    {
        // Has to come before the game quits, while the activity can still be called.
        CallCurrentActivityMethod("releaseResource");
        GameManager.Quit();
    }
}
