/*
 * Checks how devices get into accounts: as guests, by phone and password, by a code sent to the
 * phone, or by coming back with a token. Two test devices, home and away, send their requests to
 * the login side of a test server; Do returns the error message, empty when all went well, and Ask
 * the whole JSON answer. A login sets Uid and Token of its device, and Enter then takes that
 * account into the game. Several tests restart the server or change its account table in between,
 * to show what is stored and what happens when it cannot be read.
 */
namespace Skarn.Server.Tests;

public sealed class LoginTests : IDisposable
{
    const string Phone = "13800000001";

    readonly TestGame _game = new();
    readonly TestDevice _home, _away;

    public LoginTests() => (_home, _away) = (new(_game, "home"), new(_game, "away"));

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The same device gets the same guest account however often it asks. Another device that names
    /// this account is refused with 102, and an account that does not exist gives 101.
    /// </summary>
    [Fact]
    public void A_guest_comes_back_tomorrow_and_only_from_his_own_device()
    {
        Assert.Equal("", _home.LogInAsGuest());
        Assert.Equal(["new player"], _home.Enter().Heard);
        _game.Restart();

        Assert.Equal("", _home.ComeBack());
        Assert.Equal(["known player"], _home.Enter().Heard);
        var guest = _home.Uid;
        Assert.Equal("", _home.LogInAsGuest());
        Assert.Equal(guest, _home.Uid);

        Assert.Equal(102, _away.Ask("TouristLogin", ("account", guest)).GetProperty("res").GetInt32());
        Assert.Equal("", _away.LogInAsGuest());
        Assert.NotEqual(guest, _away.Uid);
        Assert.Equal(101, _home.Ask("TouristLogin", ("account", "nobody")).GetProperty("res").GetInt32());
    }

    [Fact]
    public void A_guest_with_a_phone_plays_on_everywhere_and_is_no_guest_any_more()
    {
        _home.LogInAsGuest();
        var guest = _home.Uid;
        var code = _home.GetCode(Phone, "bindphone");
        // Knowing the account and a valid code is not enough without its token. This refusal must
        // not use up the code, as the next line succeeds with the same one.
        Assert.Equal("LoginExpired", _away.Do("BindPhone", ("accUid", guest), ("token", "guessed"), ("phone", Phone), ("smscode", code), ("password", "secret")));
        Assert.Equal("", _home.Do("BindPhone", ("accUid", guest), ("token", _home.Token), ("phone", Phone), ("smscode", code), ("password", "secret")));
        Assert.Equal("", _home.ComeBack());
        Assert.Equal("", _away.LogIn(Phone, "secret"));
        Assert.Equal(guest, _away.Uid);

        // Else a press on "guest" would open the account without its password.
        Assert.Equal(101, _home.Ask("TouristLogin", ("account", guest)).GetProperty("res").GetInt32());
        _home.LogInAsGuest();
        Assert.NotEqual(guest, _home.Uid);
        // The phone belongs to the first account now, so the new guest cannot even get a code for
        // binding it.
        Assert.Equal("PhoneTaken", _home.Do("GetSmsCode", ("phone", Phone), ("purpose", "bindphone")));
    }

    /// <summary>
    /// Coming back gives the device a new token, and the answer that carries it may get lost. So
    /// the token before it must still be accepted for a while.
    /// </summary>
    [Fact]
    public void A_lost_answer_locks_nobody_out()
    {
        _home.LogInAsGuest();
        var first = _home.Token;
        Assert.Equal("", _home.ComeBack());
        // As if the answer above had never arrived: the device comes back once more with the token
        // it had before.
        Assert.Equal("", _home.ComeBack(first));
        var second = _home.Token;
        // A connection that began with the former token can be made again.
        Assert.Equal("", _home.ComeBack());
        (var last, _home.Token) = (_home.Token, second);
        _home.Enter();
        // Going on with a later token ends the first one for good, but the newest stays valid
        // although the device entered with the one before it.
        Assert.Equal("LoginExpired", _home.ComeBack(first));
        Assert.Equal("", _home.ComeBack(last));
    }

    [Fact]
    public void A_new_password_ends_all_other_logins()
    {
        Assert.Equal("", _home.Register(Phone, "old"));
        Assert.Equal("", _away.LogIn(Phone, "old"));
        _home.Enter();
        // Shows that the other login is alive, so that its end below comes from the new password.
        Assert.Equal("", _away.ComeBack());
        Assert.Equal("", _home.Do("SetPassword", ("phone", Phone), ("smscode", _home.GetCode(Phone, "editpassword")), ("password", "new")));
        // The calls run from left to right: the old token, the old password, then the new
        // password, which is the only one that lets the device in.
        Assert.Equal(("LoginExpired", "WrongPassword", ""), (_away.ComeBack(), _away.LogIn(Phone, "old"), _away.LogIn(Phone, "new")));
        // Else he would lose his place in the game with the next broken connection.
        Assert.Equal("", _home.ComeBack());
    }

    /// <summary>Whoever shares the owner's address is no more than others, also if he is the one who plays.</summary>
    [Theory]
    [InlineData("home", "")]
    [InlineData("", "LoginExpired")]        // Former clients do not say which device they are.
    public void A_new_password_shows_out_who_plays_from_the_same_address(string device, string answer)
    {
        Assert.Equal("", _home.Register(Phone, "old"));
        Assert.Equal("", _away.LogIn(Phone, "old"));
        var thief = _away.Enter();
        // The new password is set by a device that gives the name from the test data. Named "home"
        // it keeps the login of home; without a name no login can be told apart, and home is
        // logged out like the other.
        Assert.Equal("", new TestDevice(_game, device).Do("SetPassword", ("phone", Phone), ("smscode", _home.GetCode(Phone, "editpassword")), ("password", "new")));
        Assert.Equal(("LoginExpired", answer), (_away.ComeBack(), _home.ComeBack()));
        if (device != "") _game.Until(() => thief.Heard.Contains("LoginExpired") && thief.Heard.Contains("disconnected"));
    }

    /// <summary>Else whoever has seen another request of a device could stay logged in as that one.</summary>
    [Fact]
    public void The_device_beside_a_request_is_that_of_no_other()
    {
        Assert.Equal("", _home.Register(Phone, "old"));
        var body = _home.WriteAlone(("phone", Phone), ("smscode", _home.GetCode(Phone, "editpassword")), ("password", "new"));
        // Three wrong proofs for the same body: one that another device made for a body of its
        // own, the right one without its first four characters, and the bare name of the device.
        foreach (var device in (string[])[_away.WriteBeside(_away.WriteAlone(("phone", Phone))), _home.WriteBeside(body)[4..], "home"])
            Assert.Equal("""{"res":2,"msg":"ServerRefuses"}""", _home.Post("SetPassword", body, device));
        // The body is the one refused three times, so a refusal must come before the code in it is
        // used up.
        Assert.Equal("""{"res":0}""", _home.Post("SetPassword", body, _home.WriteBeside(body)));
        Assert.Equal("", _home.ComeBack());
    }

    /// <summary>The first question is answered, or the player would read that there is no server.</summary>
    [Theory]
    [InlineData(-25, "WrongClock")]
    [InlineData(-23, "")]
    [InlineData(25, "WrongClock")]
    public void Who_has_a_wrong_clock_is_told_so(int hours, string answer)
    {
        var device = new TestDevice(_game, "home") { Error = TimeSpan.FromHours(hours) };
        Assert.Equal(("", answer), (device.Do("QuerySafeData"), device.Do("GetTouristAccount")));
    }

    /// <summary>A guest is lost without his device; all others have their phones.</summary>
    [Fact]
    public void A_device_is_told_of_some_of_its_accounts_its_guest_among_them()
    {
        _home.Register(Phone, "secret");
        _home.LogInAsGuest();
        _game.Restart();
        using (var accounts = _game.OpenAccounts())
        using (var command = accounts.CreateCommand())
        {
            // Copies the guest's login 30 times, each with an account name and phone of its own
            // but the same device. With the guest and the registered phone the device then has 32
            // accounts.
            command.CommandText = """
                WITH RECURSIVE numbers (number) AS (SELECT 0 UNION ALL SELECT number + 1 FROM numbers WHERE number < 29)
                INSERT INTO logins SELECT ' ' || number, device, 13900000000 + number, password, sessions FROM logins, numbers WHERE phone = ''
                """;
            command.ExecuteNonQuery();
        }
        var known = _home.Ask("CheckIdentify").GetProperty("items");
        // Only 20 of the 32 are told, and the guest must be the first.
        Assert.Equal((20, _home.Uid), (known.GetArrayLength(), known[0].GetProperty("account").GetString()));
    }

    [Fact]
    public void A_code_counts_once_for_one_purpose_and_not_for_long()
    {
        var code = _home.GetCode(Phone, "login");
        Assert.Equal("SmsCodeTooSoon", _home.Do("GetSmsCode", ("phone", Phone), ("purpose", "login")));
        // A code that was asked for to log in does not register a phone, and trying so does not
        // spend it: it still works two lines below.
        Assert.Equal("OldSmsCode", _home.Do("PhoneReg", ("phone", Phone), ("smscode", code), ("password", "secret")));
        Assert.Equal("WrongSmsCode", LogIn("x"));
        Assert.Equal("", LogIn(code));
        Assert.Equal("OldSmsCode", LogIn(code));

        _game.Advance(60_000);
        code = _home.GetCode(Phone, "login");
        // Five minutes are enough to make the code too old, though it was not used.
        _game.Advance(5 * 60_000);
        Assert.Equal("OldSmsCode", LogIn(code));

        code = _home.GetCode(Phone, "login");
        // Five wrong tries spend the code, so the right one comes too late.
        for (var attempt = 0; attempt < 5; attempt++) Assert.Equal("WrongSmsCode", LogIn("x"));
        Assert.Equal("OldSmsCode", LogIn(code));

        string LogIn(string digits) => _home.Do("SmsCodeLogin", ("phone", Phone), ("smscode", digits));
    }

    [Fact]
    public void Wrong_codes_of_a_stranger_keep_nobody_out()
    {
        // Without a code sent, each guess is answered by OldSmsCode. Guesses are counted against
        // the one who makes them, so after 20 of them home still gets in.
        for (var guess = 0; guess < 20; guess++) Assert.Equal("OldSmsCode", LogIn(_away, "x"));
        Assert.Equal("", LogIn(_home, _home.GetCode(Phone, "login")));

        // With the 20 from before these make 50 guesses, and the next one is refused whatever it
        // says.
        for (var guess = 0; guess < 30; guess++) LogIn(_away, "x");
        Assert.Equal("TooManyAttempts", LogIn(_away, "x"));

        static string LogIn(TestDevice device, string digits) => device.Do("SmsCodeLogin", ("phone", Phone), ("smscode", digits));
    }

    [Fact]
    public void Passwords_cannot_be_guessed()
    {
        Assert.Equal("", _home.Register(Phone, "secret"));
        for (var guess = 0; guess < 10; guess++) Assert.Equal("WrongPassword", _away.LogIn(Phone, $"{guess}"));
        // After ten wrong passwords even the right one is refused, or the answer would tell the
        // guesser that he has found it. A minute later it works again.
        Assert.Equal("TooManyAttempts", _away.LogIn(Phone, "secret"));
        // Whoever has the phone or is logged in still gets in.
        Assert.Equal("", _home.ComeBack());
        Assert.Equal("", _away.Do("SmsCodeLogin", ("phone", Phone), ("smscode", _away.GetCode(Phone, "login"))));
        _game.Advance(60_000);
        Assert.Equal("", _away.LogIn(Phone, "secret"));
    }

    [Fact]
    public void The_first_of_two_machines_is_told()
    {
        _home.Register(Phone, "secret");
        var first = _home.Enter();
        _away.LogIn(Phone, "secret");
        _away.Enter();
        // Entering from the second device makes the server tell the first connection why it ends.
        _game.Until(() => first.Heard.Contains("LoggedInElsewhere"));
    }

    [Fact]
    public void Nothing_secret_is_stored_in_the_clear()
    {
        _home.Register(Phone, "very-secret");
        _game.Restart();
        // The pattern also takes in files that SQLite keeps beside the database. Latin1 turns each
        // byte into one character, so text can be searched in binary data.
        var stored = string.Concat(Directory.GetFiles(_game.Folder, "accounts.db*").Select(static file => System.Text.Encoding.Latin1.GetString(File.ReadAllBytes(file))));
        // Proves that the search finds stored text at all; without it the checks below could pass
        // on empty files.
        Assert.Contains(Phone, stored);
        Assert.All(["very-secret", _home.Token, "home"], secret => Assert.DoesNotContain(secret, stored));
    }

    /// <summary>
    /// Anna's account was made by entering the game without a login, so it has no token or device,
    /// and neither way of logging in may open it. Her name can still be asked for.
    /// </summary>
    [Fact]
    public void Accounts_of_the_command_line_stay_their_owners()
    {
        _game.Enter("anna");
        Assert.Equal("LoginExpired", _home.Do("TokenLogin", ("accUid", "anna"), ("token", "token of anna")));
        Assert.Equal("LoginExpired", _home.Do("TouristLogin", ("account", "anna")));
        Assert.Equal("anna", _home.Ask("QueryNickName", ("accUid", "anna"), ("district", "1")).GetProperty("name").GetString());
    }

    /// <summary>
    /// An account that was played before there were logins goes to the first guest who asks, and to
    /// him only: the second gets a new one.
    /// </summary>
    [Fact]
    public void The_first_guest_goes_on_with_the_account_from_before()
    {
        _game.Enter("former");
        Assert.Equal(("", "former"), (_home.LogInAsGuest(), _home.Uid));
        Assert.Equal("", _away.LogInAsGuest());
        Assert.NotEqual("former", _away.Uid);
        _game.Restart();
        Assert.Equal(("", "former"), (_home.ComeBack(), _home.Uid));
        _home.Enter();
    }

    [Fact]
    public void Nobody_begins_anew_because_his_account_is_damaged()
    {
        _game.Enter("former");
        _away.Register(Phone, "secret");
        Damage();
        // The former account has no owner yet and would go to this guest. As it cannot be read, he
        // gets an error and not a fresh account in its place.
        Assert.Equal("accountDamaged", _home.Do("GetTouristAccount"));
        Assert.Equal(("accountDamaged", "accountDamaged"), (_away.ComeBack(), _away.LogIn(Phone, "secret")));

        Mend();
        _home.LogInAsGuest();
        var guest = _home.Uid;
        Damage();
        Assert.Equal(("accountDamaged", "accountDamaged"), (_home.Do("GetTouristAccount"), _home.Do("TouristLogin", ("account", guest))));
        // It is not his.
        Assert.Equal("", _away.LogInAsGuest());

        Mend();
        Assert.Equal(("", guest), (_home.LogInAsGuest(), _home.Uid));

        // An x before the JSON makes the state unreadable, and substr counts from 1, so starting
        // at 2 takes just that x away. Both change the whole table and must be called in turn.
        void Damage() => Change("'x' || state");
        void Mend() => Change("substr(state, 2)");
        void Change(string state)
        {
            _game.Restart();
            using var accounts = _game.OpenAccounts();
            using var command = accounts.CreateCommand();
            command.CommandText = $"UPDATE accounts SET state = {state}";
            command.ExecuteNonQuery();
        }
    }

    [Fact]
    public void Guests_are_told_where_the_lobby_is_and_that_they_have_no_name_yet()
    {
        _home.LogInAsGuest();
        // 103 answers that the account exists but has no name yet.
        Assert.Equal(103, _home.Ask("QueryNickName", ("accUid", _home.Uid), ("district", "1")).GetProperty("res").GetInt32());
        var lobby = _home.Ask("GetOuter", ("district", "2"));
        Assert.Equal(("127.0.0.1", _game.Server.Port(Net.NetType.Udp)), (lobby.GetProperty("outerAddress").GetString(), lobby.GetProperty("outerPort").GetInt32()));
        Assert.Equal("NoSuchServer", _home.Do("GetOuter", ("district", "3")));
        Assert.Equal("", _home.Enter().Me!.QueryAttr(PlayerAttr.name));
    }
}
