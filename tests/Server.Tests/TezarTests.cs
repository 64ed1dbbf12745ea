/*
 * Tests accounts that are kept under /v1/ and opened in the game by ticket. Ask posts JSON there
 * and returns a ticket, "" or the reason for a refusal; Enter then trades a ticket for a login of
 * a TestDevice, which remembers Uid and Token. Two devices share one game, so equal Uids prove
 * that both reached the same account. Requests are waited for through _game.Until, since the
 * server answers while it is updated.
 */
using System.Text.Json;

namespace Skarn.Server.Tests;

/// <summary>Players with accounts at the maker's service.</summary>
public sealed class TezarTests : IDisposable
{
    const string Phone = "13800000001";

    static readonly HttpClient Client = new();

    readonly TestGame _game = new();
    readonly TestDevice _home, _away;

    /// <summary>
    /// Made here because a field initializer cannot refer to _game.
    /// </summary>
    public TezarTests() => (_home, _away) = (new(_game, "home"), new(_game, "away"));

    public void Dispose() => _game.Dispose();

    JsonElement Wait(Task<HttpResponseMessage> answer)
    {
        _game.Until(() => answer.IsCompleted);
        return JsonDocument.Parse(answer.Result.Content.ReadAsStringAsync().Result).RootElement;
    }

    string Url(string path) => $"http://127.0.0.1:{_game.Server.WebPort}/v1/{path}";

    /// <summary>The ticket, or "", or the reason against it.</summary>
    string Ask(string path, params (string Key, string Value)[] values)
    {
        // Each key may occur once, and gameId is added here, so callers must not pass it.
        var body = values.Append(("gameId", "skarn")).ToDictionary(static value => value.Item1, static value => value.Item2);
        var answer = Wait(Client.PostAsync(Url(path), new StringContent(JsonSerializer.Serialize(body))));
        if (answer.GetProperty("code").GetInt32() != 0) return answer.GetProperty("message").GetString()!;
        // Some requests succeed without data, such as one for a code by message; they give "".
        return answer.TryGetProperty("data", out var data) ? data.GetProperty("ticket").GetString()! : "";
    }

    /// <summary>
    /// Refusals come back through the same string as tickets, so a test that needs the ticket finds
    /// out at Enter.
    /// </summary>
    string Register(string account, string password) => Ask("register/account", ("account", account), ("password", password));

    string LogIn(string account, string password) => Ask("login", ("account", account), ("password", password));

    static string Enter(TestDevice device, string ticket) => device.Do("ChannelLogin", ("channel", "tezar"), ("para1", ticket), ("para2", "login"));

    /// <summary>
    /// A used ticket is refused just like an invented one. The login it gave outlasts a restart of
    /// the server, and the name counts without regard to capitals.
    /// </summary>
    [Fact]
    public void A_ticket_opens_the_same_account_once_from_everywhere()
    {
        var ticket = Register("Carla", "candy7");
        Assert.Equal("", Enter(_home, ticket));
        Assert.Equal(["LoginExpired", "LoginExpired"], [Enter(_away, ticket), Enter(_away, "guessed")]);
        _home.Enter();
        _game.Restart();

        Assert.Equal("", _home.ComeBack());
        Assert.Equal("", _away.Do("TezarLogin", ("ticket", LogIn("carla", "candy7"))));
        Assert.Equal(_home.Uid, _away.Uid);

        ticket = LogIn("Carla", "candy7");
        // Six minutes end a ticket that was never used.
        _game.Advance(6 * 60_000);
        Assert.Equal("LoginExpired", Enter(_home, ticket));
    }

    [Fact]
    public void Guests_do_not_get_the_account_of_whoever_used_the_device()
    {
        Enter(_home, Register("Carla", "candy7"));
        // Kept aside, because the guest's login overwrites Uid.
        var carla = _home.Uid;
        Assert.Equal(0, _home.Ask("CheckIdentify").GetProperty("items").GetArrayLength());
        Assert.Equal("", _home.LogInAsGuest());
        Assert.NotEqual(carla, _home.Uid);
    }

    [Fact]
    public void Passwords_cannot_be_guessed_and_the_old_one_ends()
    {
        Register("Carla", "candy7");
        // The same name in capitals is taken as well, and a phone number is not accepted as a
        // name. "short" has 5 characters and is refused, while the 6 of "candy7" were enough.
        Assert.Equal("TezarAccountTaken", Register("CARLA", "toffee8"));
        Assert.Equal("TezarWrongAccount", Register(Phone, "toffee8"));
        Assert.Equal("SetPasswordFailedLength", Register("Bob", "short"));
        Assert.Equal("", Ask("user/password/ticket/update", ("account", "Carla"), ("originalPassword", "candy7"), ("newPassword", "toffee8")));
        // The old password serves as the wrong guess, which also shows that it has ended. After
        // ten failures even the right one is refused, until a minute has passed.
        for (var guess = 0; guess < 10; guess++) Assert.Equal("TezarWrongPassword", LogIn("Carla", "candy7"));
        Assert.Equal("TooManyAttempts", LogIn("Carla", "toffee8"));
        _game.Advance(60_000);
        Assert.Equal("", Enter(_home, LogIn("Carla", "toffee8")));
    }

    [Fact]
    public void A_phone_lets_its_owner_in_also_when_it_was_added_later()
    {
        Assert.Equal("PhoneUnknown", Ask("login/message", ("mobile", Phone)));
        Enter(_home, Register("Carla", "candy7"));
        // The password is checked before a code goes to the phone, and the code is what then adds
        // it. One wrong code does not spoil the right one.
        Assert.Equal("TezarWrongPassword", Ask("user/phone/check", ("mobile", Phone), ("account", "Carla"), ("password", "guessed")));
        Assert.Equal("", Ask("user/phone/check", ("mobile", Phone), ("account", "Carla"), ("password", "candy7")));
        Assert.Equal("WrongSmsCode", Ask("user/phone/add", ("mobile", Phone), ("code", "x")));
        Assert.Equal("", Ask("user/phone/add", ("mobile", Phone), ("code", _game.Codes[Phone])));

        Assert.True(Wait(Client.GetAsync(Url($"register/exist-mobile/skarn/{Phone}"))).GetProperty("data").GetProperty("exist").GetBoolean());
        // A phone that was added counts as registered: it can no longer register, but it can log
        // in.
        Assert.Equal("PhoneTaken", Ask("register/message", ("mobile", Phone)));
        Assert.Equal("", Ask("login/message", ("mobile", Phone)));
        // The request above has put a new code into Codes, so it must come first.
        Assert.Equal("", Enter(_away, Ask("login/code", ("mobile", Phone), ("code", _game.Codes[Phone]))));
        Assert.Equal(_home.Uid, _away.Uid);

        // One phone is enough, and the password is that of both names.
        const string Other = "13800000002";
        // The check still sends a code to a second phone; the refusal comes when it is to be
        // added.
        Ask("user/phone/check", ("mobile", Other), ("account", "Carla"), ("password", "candy7"));
        Assert.Equal("PhoneTaken", Ask("user/phone/add", ("mobile", Other), ("code", _game.Codes[Other])));
        // Changed under the account's name, and tried with the phone number in its place.
        Ask("user/password/ticket/update", ("account", "Carla"), ("originalPassword", "candy7"), ("newPassword", "toffee8"));
        Assert.Equal("", Enter(_away, LogIn(Phone, "toffee8")));
    }
}
