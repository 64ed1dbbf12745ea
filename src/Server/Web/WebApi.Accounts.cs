using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;

namespace Skarn.Server;

// Who the player is.
sealed partial class WebApi
{
    const int PhoneDigits = 11;

    /// <summary>Accounts that a device without a list of its own is told of.</summary>
    const int MostOfDevice = 20;

    static readonly string[] Purposes = ["login", "reg", "editpassword", "bindphone"];

    AccountStore Accounts => lobby.Accounts;

    public static bool IsPhone(string phone) => phone.Length == PhoneDigits && phone.All(char.IsAsciiDigit);

    static string Household(WebRequest request) => $"{Allowance.Household(request.Address)}";

    object CheckIdentify(WebRequest request) => new
    {
        res = 0,
        items = Accounts.FindByDevice(request.Device, MostOfDevice)
            .Select(static known => new { accUid = known.Uid, account = known.Phone == "" ? known.Uid : "", phone = known.Phone, existPassword = known.HasPassword, server = "" }).ToArray(),
    };

    object CheckPhone(WebRequest request)
    {
        // Else anybody could find out all numbers.
        if (!lobby.News.TrySpend(Household(request))) return Refuse("TooManyAttempts");
        // Players of other services have a name in its place, which is nobody's business.
        var login = IsPhone(request["phone"]) ? Accounts.FindByPhone(request["phone"], out _)?.Login : null;
        return new { res = 0, exists = login != null, existsPassword = login is { Password: not "" } };
    }

    object GetSmsCode(WebRequest request)
    {
        var (phone, purpose) = (request["phone"], request["purpose"]);
        if (!IsPhone(phone)) return Refuse("WrongPhone");
        if (!Purposes.Contains(purpose)) return Refuse("ServerRefuses");
        if (!lobby.News.TrySpend(Household(request))) return Refuse("TooManyAttempts");
        var isKnown = Accounts.FindByPhone(phone, out var isDamaged) != null || isDamaged;
        if (isKnown && purpose is "reg" or "bindphone") return Refuse("PhoneTaken");
        if (!isKnown && purpose == "editpassword") return Refuse("PhoneUnknown");
        return _codes.TrySend(purpose, phone) ? new { res = 0 } : Refuse("SmsCodeTooSoon");
    }

    // ---- guests

    /// <summary>The name of a guest is the account's own. It is of use only to the device that it was made for.</summary>
    object GetTouristAccount(WebRequest request)
    {
        var guest = Accounts.FindGuest(request.Device, out var isDamaged);
        if (guest == null && !isDamaged) guest = GiveFirstGuest(request, out isDamaged);
        if (isDamaged) return Refuse(Lobby.AccountDamaged);
        if (guest == null && !TryCreate(request, out guest, out var problem)) return Refuse(problem);
        return new { res = 0, account = guest.Uid };
    }

    Account? GiveFirstGuest(WebRequest request, out bool isDamaged)
    {
        var account = Accounts.FindWithoutLogin(lobby.Settings.FirstGuest, out isDamaged);
        account?.Login = new(request.Device, "", "", []);
        return account;
    }

    object TouristLogin(WebRequest request) => Accounts.Load(request["account"], out var isDamaged) switch
    {
        // For all other reasons clients ask for a new account, and the device would forget this one.
        null when isDamaged => Refuse(Lobby.AccountDamaged),
        null or { Login: null or { Phone: not "" } } => Refuse("LoginExpired", EnumResponseCode.NoAccount),
        { Login: var login } when !Login.AreEqual(login.Device, request.Device) => Refuse("LoginExpired", EnumResponseCode.IdentifyNotMatch),
        var account => LogIn(request, account),
    };

    // ---- all others

    Func<bool, object> TokenLogin(WebRequest request)
    {
        var (uid, token) = (request["accUid"], request["token"]);
        if (Accounts.Load(uid, out var isDamaged) is not { Login: { } login } account || !login.Accepts(token))
            return _ => isDamaged ? Refuse(Lobby.AccountDamaged) : Refuse("LoginExpired", EnumResponseCode.NoAccount);
        var next = account.Open(request.Device, token);
        // The one that he has is still good, also after a crash.
        return isStored => new { res = 0, accUid = uid, token = isStored ? next : token };
    }

    /// <summary>For a number that nobody has it makes an account without a password.</summary>
    object SmsCodeLogin(WebRequest request) => TakeCode(request, "login") is { } wrong ? Refuse(wrong) : LogInAs(request, request["phone"]);

    async Task<object> PhoneLogin(WebRequest request)
    {
        var phone = request["phone"];
        if (!IsPhone(phone)) return Refuse("WrongPhone");
        if (!_mistakes.MayTry(request.Address, phone)) return Refuse("TooManyAttempts");
        var (password, isDamaged) = await lobby.Ask(request.Address, () => (Accounts.FindByPhone(phone, out var isDamaged)?.Login!.Password, isDamaged));
        if (isDamaged) return Refuse(Lobby.AccountDamaged);
        if (string.IsNullOrEmpty(password) || !await Passwords.Fits(request["password"], password)) return Refuse("WrongPassword");
        _mistakes.Forgive(request.Address, phone);
        // It may have changed meanwhile.
        return await lobby.Ask(request.Address, () => Accounts.FindByPhone(phone, out _) is { } account && account.Login!.Password == password ? LogIn(request, account) : Refuse("WrongPassword"));
    }

    async Task<object> PhoneReg(WebRequest request)
    {
        if (await lobby.Ask(request.Address, () => TakeCode(request, "reg")) is { } wrong) return Refuse(wrong);
        var password = await Passwords.Hash(request["password"]);
        return await lobby.Ask(request.Address, () =>
        {
            if (Accounts.FindByPhone(request["phone"], out var isDamaged) != null || isDamaged) return Refuse("PhoneTaken");
            return TryCreate(request, out var account, out var problem, request["phone"], password) ? LogIn(request, account) : Refuse(problem);
        });
    }

    // ---- changes

    async Task<object> SetPassword(WebRequest request)
    {
        if (await lobby.Ask(request.Address, () => TakeCode(request, "editpassword")) is { } wrong) return Refuse(wrong);
        var password = await Passwords.Hash(request["password"]);
        return await lobby.Change(request.Address, () => Accounts.FindByPhone(request["phone"], out var isDamaged) is { } account
            ? Secure(account, password, request)
            : _ => Refuse(isDamaged ? Lobby.AccountDamaged : "PhoneUnknown"));
    }

    /// <summary>Gives the account of a phone a new password, or a guest's his first and the phone.</summary>
    Func<bool, object> Secure(Account account, string password, WebRequest request)
    {
        var former = account.Login!;
        account.Login = former.Secure(password, request.Device) with { Phone = request["phone"] };
        return isStored =>
        {
            if (isStored)
            {
                ShowOut(account, request);
                return new { res = 0 };
            }
            account.Login = former;
            return Refuse(Lobby.CannotSave);
        };
    }

    /// <summary>Whoever was logged in is no more, and leaves the lobby, but for the device that asks.</summary>
    void ShowOut(Account account, WebRequest request)
    {
        if (lobby.FindPlayer(account.Uid) is not { Connection: { } connection } player || player.Device == request.Device) return;
        // Former clients do not say which device they are. One that is here may be the owner's: it plays on, and logs in again the next time.
        if (request["identify"] != "" || !IsAt(player, request.Address)) connection.Dismiss(lobby.Messages.Error(1, "LoginExpired"));
    }

    async Task<object> BindPhone(WebRequest request)
    {
        if (await lobby.Ask(request.Address, () => FindGuest(request) == null ? "LoginExpired" : TakeCode(request, "bindphone")) is { } wrong) return Refuse(wrong);
        var password = await Passwords.Hash(request["password"]);
        return await lobby.Change(request.Address, () =>
        {
            if (Accounts.FindByPhone(request["phone"], out var isDamaged) != null || isDamaged) return static _ => Refuse("PhoneTaken");
            return FindGuest(request) is { } guest ? Secure(guest, password, request) : static _ => Refuse("LoginExpired");
        });
    }

    Account? FindGuest(WebRequest request) =>
        Accounts.Load(request["accUid"], out _) is { Login: { Phone: "" } login } account && login.Accepts(request["token"]) ? account : null;

    Func<bool, object> CheckIdCard(WebRequest request)
    {
        if (FindHere(request, request["accUid"]) is not { Account: var account }) return static _ => Refuse("LoginExpired");
        if (Accounts.IsFailing) return static _ => Refuse(Lobby.CannotSave);
        if (!lobby.AgeGate.Verify(account, request["idCardName"], request["idCardNo"])) return static _ => Refuse("WrongIdCard");
        // It may stay: after a crash he is asked again.
        return static isStored => isStored ? new { res = 0 } : Refuse(Lobby.CannotSave);
    }

    /// <summary>Some requests do not prove whose account they mean. But who plays with it right now may sit where they come from.</summary>
    Player? FindHere(WebRequest request, string uid) =>
        lobby.FindPlayer(uid) is { } player && IsAt(player, request.Address) ? player : null;

    // ---- shared

    /// <summary>What is wrong with the code, if anything is. A right one is used up, so whatever could still go wrong comes first.</summary>
    string? TakeCode(WebRequest request, string purpose)
    {
        if (Accounts.IsFailing) return Lobby.CannotSave;
        if (!IsPhone(request["phone"])) return "WrongPhone";
        // Not by the number, or a stranger could keep its owner out. A code ends after few guesses.
        if (!_mistakes.MayTry(request.Address)) return "TooManyAttempts";
        var problem = _codes.Take(purpose, request["phone"], request["smscode"]);
        if (problem == null) _mistakes.Forgive(request.Address);
        return problem;
    }

    bool TryCreate(WebRequest request, [NotNullWhen(true)] out Account? account, out string problem, string phone = "", string password = "")
    {
        account = null;
        problem = Accounts.IsFailing ? Lobby.CannotSave : !lobby.News.TrySpend(Household(request)) ? "TooManyAttempts" : "";
        if (problem != "") return false;
        account = new(RandomNumberGenerator.GetHexString(16, lowercase: true), []) { Login = new(request.Device, phone, password, []) };
        Accounts.Add(account);
        return true;
    }

    /// <summary>For who has shown that the phone is his, or the name that another service gave him: with his account, or his first.</summary>
    object LogInAs(WebRequest request, string phone)
    {
        var account = Accounts.FindByPhone(phone, out var isDamaged);
        if (isDamaged) return Refuse(Lobby.AccountDamaged);
        return account != null || TryCreate(request, out account, out var problem, phone) ? LogIn(request, account) : Refuse(problem);
    }

    static object LogIn(WebRequest request, Account account) => new { res = 0, accUid = account.Uid, token = account.Open(request.Device) };
}
