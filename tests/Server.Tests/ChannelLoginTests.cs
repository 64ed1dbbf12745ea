/*
 * Logs a device in through the login services of other makers and checks what the server accepts.
 * Ask logs in at a service and brings back a uid, a session and a key; Enter then hands uid and
 * session to the game's own login, in the shape that the channel takes. xUnit makes a new object
 * for each test case, so each has its own TestGame and device.
 */
namespace Skarn.Server.Tests;

/// <summary>Players of editions who are known by the login services of other makers.</summary>
public sealed class ChannelLoginTests : IDisposable
{
    readonly TestGame _game = new();
    readonly TestDevice _device;

    public ChannelLoginTests() => _device = new(_game, "home");

    public void Dispose() => _game.Dispose();

    /// <summary>What the service says: "" and a session, or why not.</summary>
    (string Problem, string Uid, string Session, string Key) Ask(string kit, string name, string password, string? app = null)
    {
        var answer = _device.Ask("KitLogin", ("kit", kit), ("app", app ?? App(kit)), ("name", name), ("password", password));
        return answer.GetProperty("res").GetInt32() == 0 ? ("", Read("uid"), Read("session"), Read("key")) : (Read("msg"), "", "", "");

        string Read(string member) => answer.GetProperty(member).GetString()!;
    }

    /// <summary>As the edition gets it.</summary>
    string App(string kit)
    {
        // The settings are JSON text inside a JSON answer, so msg has to be parsed once more.
        var settings = System.Text.Json.JsonDocument.Parse(_device.Ask("QuerySafeData", ("channel", kit)).GetProperty("msg").GetString()!).RootElement;
        // A kit whose settings have no appKey gets "", which Ask then sends as the app.
        return settings.TryGetProperty(kit, out var own) && own.TryGetProperty("appKey", out var key) ? $"{own.GetProperty("appId")} {key}" : "";
    }

    /// <summary>
    /// Brisko's session travels inside a JSON object, the others' bare. With two dollar signs only
    /// {{session}} is filled in, and the single braces stay text.
    /// </summary>
    string Enter(string channel, string uid, string session) => _device.Do("ChannelLogin", ("channel", channel), ("para1", Uid(channel, uid)), ("para2", channel == "brisko" ? $$"""{"accessToken":"{{session}}"}""" : session));

    static string Uid(string channel, string uid) => channel == "pluvo" ? uid + "@1" : uid;

    [Theory]
    [InlineData("brisko")]
    [InlineData("velmo")]
    [InlineData("pluvo")]
    public void A_session_opens_the_own_account_once(string channel)
    {
        var (_, ann, session, _) = Ask(channel, "ann", "lolly");
        Assert.Equal("LoginExpired", Enter(channel, ann, "forged"));
        Assert.Equal("LoginExpired", Enter(channel, ann, ""));
        Assert.Equal("LoginExpired", Enter(channel, Ask(channel, "bob", "jelly").Uid, session));
        Assert.Equal("LoginExpired", Enter(channel == "velmo" ? "brisko" : "velmo", ann, session));
        // The four refusals before have not used the session up; this entry does, so the same call
        // fails further down.
        Assert.Equal("", Enter(channel, ann, session));
        var account = _device.Uid;
        _device.Enter();
        Assert.Equal("LoginExpired", Enter(channel, ann, session));

        _game.Restart();
        // "Ann" is the player "ann": a wrong password is refused instead of making a second
        // player, and the right one opens the account from before the restart.
        Assert.Equal("WrongKitPassword", Ask(channel, "Ann", "jelly").Problem);
        Assert.Equal("", Enter(channel, ann, Ask(channel, "Ann", "lolly").Session));
        Assert.Equal(account, _device.Uid);
    }

    [Fact]
    public void Who_has_logged_out_of_the_service_must_log_in_there_again()
    {
        var (_, uid, session, key) = Ask("brisko", "ann", "lolly");
        (string, string)[] known = [("kit", "brisko"), ("uid", uid), ("key", key)];
        Assert.Equal("LoginExpired", _device.Do("KitLogout", ("kit", "brisko"), ("uid", uid), ("key", "forged")));
        Assert.Equal("", _device.Do("KitLogout", known));
        Assert.Equal("LoginExpired", _device.Do("KitSession", known));
        // This session has not been used yet, so it is the logout that has ended it.
        Assert.Equal("LoginExpired", Enter("brisko", uid, session));
    }

    [Fact]
    public void Who_plays_without_the_services_does_not_need_their_players()
    {
        // The restarted server finds text where the services keep their players. Guests must still
        // get in, and only the service's own login may fail.
        File.WriteAllText(Path.Combine(_game.Folder, "services.db"), "This was a database before the light went out.");
        _game.Restart();
        Assert.Equal("", _device.LogInAsGuest());
        Assert.Equal("serverCannotSave", Ask("brisko", "ann", "lolly").Problem);
    }

    [Fact]
    public void The_app_store_serves_only_the_app_that_it_knows() => Assert.Equal("ServerRefuses", Ask("velmo", "ann", "lolly", app: "skarn forged").Problem);

    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("{")]
    [InlineData("""{"accessToken":1}""")]
    [InlineData("""{"accessToken":"a","accessToken":"b"}""")]
    public void Nonsense_is_no_session(string session)
    {
        var uid = Ask("brisko", "ann", "lolly").Uid;
        // Sent without Enter, which would wrap the text in a valid object. The uid is a real one,
        // so only para2 can be the reason for the refusal.
        Assert.Equal("LoginExpired", _device.Do("ChannelLogin", ("channel", "brisko"), ("para1", uid), ("para2", session)));
    }

    [Fact]
    public void Their_accounts_are_entered_in_no_other_way()
    {
        var (_, uid, session, _) = Ask("velmo", "ann", "lolly");
        Enter("velmo", uid, session);
        Assert.Empty(_device.Ask("CheckIdentify").GetProperty("items").EnumerateArray());
        // The account exists by now, yet neither its own uid as a guest nor its channel and uid as
        // a name with an empty password opens it.
        Assert.Equal("LoginExpired", _device.Do("TouristLogin", ("account", _device.Uid)));
        Assert.Equal("WrongPhone", _device.LogIn("velmo:" + uid, ""));
    }
}
