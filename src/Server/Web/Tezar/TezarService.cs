using System.Net;
using System.Security.Cryptography;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Skarn.Server;

/// <summary>
/// Stands in for the maker's account service, which clients of the edition "tezar" talk to. Whoever logs in there gets a ticket, for which the game
/// lets him in. Its messages are texts of the client's.
/// </summary>
sealed class TezarService(Lobby lobby, TimeProvider clock)
{
    public const string Root = "/v1/";

    const string Name = "tezar";
    const int ShortestPassword = 6;
    static readonly TimeSpan TicketLife = TimeSpan.FromMinutes(5);

    readonly ServicePlayers _players = new(lobby.Settings.Folder);
    readonly SmsCodes _codes = new(lobby);
    readonly Mistakes _mistakes = new(lobby.Settings.Limits, clock);

    /// <summary>Digests, with whose they are.</summary>
    readonly Dictionary<string, (string Player, long Time)> _tickets = [];

    /// <summary>By purpose and phone: who gets which name once the code has come back. Server's thread only.</summary>
    readonly Dictionary<(string Purpose, string Phone), (string Player, string Name)> _bindings = [];

    public async Task<string> Answer(string operation, IPAddress address, string body)
    {
        object answer;
        try
        {
            // Nothing codes what is sent here, and it holds passwords.
            answer = !IPAddress.IsLoopback(address) || TezarRequest.Read(operation, address, body) is not { } request ? Refuse("ServerRefuses") : await Answer(request);
        }
        catch (SqliteException e)
        {
            Logger.Error("account service: " + e.Message);
            answer = Refuse(Lobby.CannotSave);
        }
        return JsonSerializer.Serialize(answer);
    }

    async Task<object> Answer(TezarRequest request)
    {
        if (request.Operation.Split('/') is ["register", "exist-account" or "exist-mobile", _, var name])
            return MayAsk(request) ? new { code = 0, data = new { exist = _players.Find(Name, Uri.UnescapeDataString(name)) != null } } : Refuse("TooManyAttempts");
        if (request["gameId"] != WebApi.TezarGameId) return Refuse("ServerRefuses");
        return request.Operation switch
        {
            "login" => await LogIn(request),
            "login/message" => await SendCode(request, "login"),
            "login/code" => await TakeCode(request, "login") is { } wrong ? Refuse(wrong) : Welcome(_players.Find(Name, request["mobile"])?.Uid, "PhoneUnknown"),
            "register/account" => await RegisterAccount(request),
            "register/message" => await SendCode(request, "reg"),
            "register/mobile" => await RegisterPhone(request),
            "user/password/ticket/update" => await ChangePassword(request),
            "user/password/phone/send/message" => await SendCode(request, "editpassword"),
            "user/password/phone/check/code" => await ChangePasswordWithCode(request),
            "user/phone/check" => await BeginPhone(request),
            "user/phone/add" => await Bind(request, "bindphone", "PhoneTaken"),
            "user/account/check" => await BeginAccount(request),
            "user/account/add" => await Bind(request, "bindaccount", "TezarAccountTaken"),
            _ => Refuse("ServerRefuses"),
        };
    }

    static object Refuse(string message) => new { code = 1, message };

    static readonly object Done = new { code = 0 };

    // ---- tickets

    object Welcome(string? player, string problem)
    {
        if (player == null) return Refuse(problem);
        var ticket = RandomNumberGenerator.GetHexString(64, lowercase: true);
        lock (_tickets)
        {
            foreach (var (old, (_, time)) in _tickets)
            {
                if (clock.GetElapsedTime(time) > TicketLife) _tickets.Remove(old);
            }
            _tickets[Login.Digest(ticket)] = (player, clock.GetTimestamp());
        }
        return new { code = 0, data = new { ticket } };
    }

    /// <summary>Whose ticket it is, if it is a good one. After that it is worth nothing.</summary>
    public string? Redeem(string ticket)
    {
        lock (_tickets) return _tickets.Remove(Login.Digest(ticket), out var known) && clock.GetElapsedTime(known.Time) <= TicketLife ? known.Player : null;
    }

    // ---- passwords

    async Task<object> LogIn(TezarRequest request)
    {
        var (player, problem) = await Check(request, request["password"]);
        return Welcome(player, problem);
    }

    /// <summary>Whose account and password they are, or what is wrong with them.</summary>
    async Task<(string? Player, string Problem)> Check(TezarRequest request, string password)
    {
        var name = request["account"];
        if (!IsAccount(name) && !WebApi.IsPhone(name)) return (null, "TezarWrongPassword");
        if (!_mistakes.MayTry(request.Address, name.ToLowerInvariant())) return (null, "TooManyAttempts");
        if (_players.Find(Name, name) is not { } player || !await Passwords.Fits(password, player.Password)) return (null, "TezarWrongPassword");
        _mistakes.Forgive(request.Address, name.ToLowerInvariant());
        return (player.Uid, "");
    }

    async Task<object> ChangePassword(TezarRequest request)
    {
        if (request["newPassword"].Length < ShortestPassword) return Refuse("SetPasswordFailedLength");
        var (player, problem) = await Check(request, request["originalPassword"]);
        if (player == null) return Refuse(problem);
        _players.SetPassword(Name, player, await Passwords.Hash(request["newPassword"]));
        return Done;
    }

    async Task<object> ChangePasswordWithCode(TezarRequest request)
    {
        if (request["password"].Length < ShortestPassword) return Refuse("SetPasswordFailedLength");
        if (await TakeCode(request, "editpassword") is { } wrong) return Refuse(wrong);
        if (_players.Find(Name, request["mobile"]) is not { } player) return Refuse("PhoneUnknown");
        _players.SetPassword(Name, player.Uid, await Passwords.Hash(request["password"]));
        return Done;
    }

    // ---- new players

    /// <summary>A phone number proves itself by a code, so nobody may call himself like one.</summary>
    static bool IsAccount(string name) => name.Length is >= 3 and <= 24 && name.All(char.IsLetterOrDigit) && !WebApi.IsPhone(name);

    async Task<object> RegisterAccount(TezarRequest request)
    {
        if (!IsAccount(request["account"])) return Refuse("TezarWrongAccount");
        if (request["password"].Length < ShortestPassword) return Refuse("SetPasswordFailedLength");
        if (!MayAsk(request)) return Refuse("TooManyAttempts");
        return Welcome(_players.Add(Name, request["account"], await Passwords.Hash(request["password"])), "TezarAccountTaken");
    }

    async Task<object> RegisterPhone(TezarRequest request)
    {
        if (request["password"].Length < ShortestPassword) return Refuse("SetPasswordFailedLength");
        if (await TakeCode(request, "reg") is { } wrong) return Refuse(wrong);
        return Welcome(_players.Add(Name, request["mobile"], await Passwords.Hash(request["password"])), "PhoneTaken");
    }

    // ---- a second name for an account

    async Task<object> BeginPhone(TezarRequest request)
    {
        // One phone for each player.
        if (!IsAccount(request["account"])) return Refuse("TezarWrongAccount");
        var (player, problem) = await Check(request, request["password"]);
        return player == null ? Refuse(problem) : await BeginBinding(request, "bindphone", player, request["mobile"]);
    }

    async Task<object> BeginAccount(TezarRequest request)
    {
        if (!IsAccount(request["account"])) return Refuse("TezarWrongAccount");
        if (!MayAsk(request)) return Refuse("TooManyAttempts");
        if (_players.Find(Name, request["account"]) != null) return Refuse("TezarAccountTaken");
        return _players.Find(Name, request["mobile"]) is { } player ? await BeginBinding(request, "bindaccount", player.Uid, request["account"]) : Refuse("PhoneUnknown");
    }

    Task<object> BeginBinding(TezarRequest request, string purpose, string player, string name) =>
        SendCode(request, purpose, () => _bindings[(purpose, request["mobile"])] = (player, name));

    async Task<object> Bind(TezarRequest request, string purpose, string problem)
    {
        if (await TakeCode(request, purpose) is { } wrong) return Refuse(wrong);
        var (player, name) = await lobby.Ask(request.Address, () => _bindings.Remove((purpose, request["mobile"]), out var binding) ? binding : default);
        return player != null && _players.AddName(Name, player, name) ? Done : Refuse(problem);
    }

    // ---- codes

    async Task<object> SendCode(TezarRequest request, string purpose, Action? onSent = null)
    {
        var phone = request["mobile"];
        if (!WebApi.IsPhone(phone)) return Refuse("WrongPhone");
        if (!MayAsk(request)) return Refuse("TooManyAttempts");
        var isNew = purpose is "reg" or "bindphone";
        if (_players.Find(Name, phone) != null == isNew) return Refuse(isNew ? "PhoneTaken" : "PhoneUnknown");
        return await lobby.Ask(request.Address, () =>
        {
            if (!_codes.TrySend(purpose, phone)) return Refuse("SmsCodeTooSoon");
            onSent?.Invoke();
            return Done;
        });
    }

    /// <summary>What is wrong with the code, if anything is.</summary>
    async Task<string?> TakeCode(TezarRequest request, string purpose)
    {
        var phone = request["mobile"];
        if (!WebApi.IsPhone(phone)) return "WrongPhone";
        if (!_mistakes.MayTry(request.Address, purpose + phone)) return "TooManyAttempts";
        var problem = await lobby.Ask(request.Address, () => _codes.Take(purpose, phone, request["code"]));
        if (problem == null) _mistakes.Forgive(request.Address, purpose + phone);
        return problem;
    }

    bool MayAsk(TezarRequest request) => lobby.News.TrySpend($"{Allowance.Household(request.Address)}");
}
