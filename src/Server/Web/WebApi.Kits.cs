/*
 * Checks a name and password kept here for another maker's service, and turns that login into a
 * game account. A name not yet known is registered with the password it came with. A fitting
 * password or a key that is still known leads to Welcome, which opens a session. ChannelLogin has
 * to spend such a session before it asks the lobby for the account, which is named by channel and
 * uid.
 */
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Skarn.Server;

// The login services of other makers, and what the game makes of their players.
sealed partial class WebApi
{
    const int LongestKitName = 24;

    readonly OutsideServices _services = new();
    readonly ServicePlayers _players = new(lobby.Settings.Folder);

    async Task<object> KitLogin(WebRequest request)
    {
        try
        {
            return await LogInAtKit(request);
        }
        catch (SqliteException e)
        {
            Logger.Error("login services: " + e.Message);
            return Refuse(Lobby.CannotSave);
        }
    }

    async Task<object> LogInAtKit(WebRequest request)
    {
        var (kit, name) = (request["kit"], request["name"].Trim());
        if (!OutsideServices.Has(kit) || (kit == "velmo" && !Login.AreEqual(request["app"], $"{VelmoAppId} {VelmoAppKey}"))) return Refuse("ServerRefuses");
        // An unknown name is registered with whatever password comes, so an empty one must stop
        // here.
        if (name.Length is 0 or > LongestKitName || request["password"] == "") return Refuse("WrongKitPassword");
        // In lower case "Ann" and "ann" share one count of mistakes. Forgive below needs the very
        // same key.
        if (!_mistakes.MayTry(request.Address, $"{kit} {name.ToLowerInvariant()}")) return Refuse("TooManyAttempts");
        string? uid;
        if (_players.Find(kit, name) is { } known)
        {
            uid = await Passwords.Fits(request["password"], known.Password) ? known.Uid : null;
        }
        else
        {
            // This is asked first, so that a failing store costs the household none of its
            // allowance, and both checks come before the work of hashing.
            if (Accounts.IsFailing) return Refuse(Lobby.CannotSave);
            if (!lobby.News.TrySpend(Household(request))) return Refuse("TooManyAttempts");
            uid = _players.Add(kit, name, await Passwords.Hash(request["password"]));
        }
        if (uid == null) return Refuse("WrongKitPassword");
        _mistakes.Forgive(request.Address, $"{kit} {name.ToLowerInvariant()}");
        return Welcome(kit, uid);
    }

    object KitSession(WebRequest request) =>
        _services.Knows(request["kit"], request["uid"], request["key"]) ? Welcome(request["kit"], request["uid"]) : Refuse("LoginExpired");

    object KitLogout(WebRequest request)
    {
        if (!_services.Knows(request["kit"], request["uid"], request["key"])) return Refuse("LoginExpired");
        _services.Close(request["kit"], request["uid"]);
        return new { res = 0 };
    }

    object Welcome(string kit, string uid)
    {
        var (key, session) = _services.Open(kit, uid);
        return new { res = 0, uid, key, session };
    }

    /// <summary>The service's word for its player opens the account that he has here, or his first.</summary>
    async Task<object> ChannelLogin(WebRequest request)
    {
        var channel = request["channel"].ToLowerInvariant();
        // For "pluvo", "42@east" gives the uid "42"; without an "@" the whole text is the uid.
        var (uid, session) = channel switch
        {
            "brisko" => (request["para1"], ReadToken(request["para2"])),
            // Behind it stands from which channel he comes.
            "pluvo" => (request["para1"].Split('@')[0], request["para2"]),
            _ => (request["para1"], request["para2"]),
        };
        if (!_services.Spend(channel, uid, session)) return Refuse("LoginExpired");
        // The colon keeps a name such as "pluvo:42" from passing IsPhone, so requests by phone
        // number do not find this account.
        return await lobby.Ask(request.Address, () => LogInAs(request, $"{channel}:{uid}"));
    }

    /// <summary>
    /// Text that is not a JSON object of strings gives an empty token, as does an object without
    /// "accessToken".
    /// </summary>
    static string ReadToken(string session)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(session)?.GetValueOrDefault("accessToken") ?? "";
        }
        catch (JsonException)
        {
            return "";
        }
    }
}
