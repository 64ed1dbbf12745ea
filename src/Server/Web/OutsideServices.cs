using System.Security.Cryptography;

namespace Skarn.Server;

/// <summary>
/// Who is logged in at the login services of other makers, as far as the game meets them. Each login brings a session, which the game may look at
/// once. For any thread.
/// </summary>
sealed class OutsideServices
{
    static readonly string[] Names = ["brisko", "velmo", "pluvo"];

    /// <summary>The key keeps a player logged in at the service, the session proves it to the game. Both are digests.</summary>
    sealed record Visit(string Key, string Session);

    readonly Lock _lock = new();

    /// <summary>By service and player, of whom each has one.</summary>
    readonly Dictionary<string, Visit> _visits = [];

    public static bool Has(string service) => Names.Contains(service);

    public (string Key, string Session) Open(string service, string uid)
    {
        var (key, session) = (RandomNumberGenerator.GetHexString(64, lowercase: true), RandomNumberGenerator.GetHexString(64, lowercase: true));
        lock (_lock) _visits[$"{service}:{uid}"] = new(Login.Digest(key), Login.Digest(session));
        return (key, session);
    }

    /// <summary>Whether the player is still logged in there.</summary>
    public bool Knows(string service, string uid, string key)
    {
        lock (_lock) return _visits.TryGetValue($"{service}:{uid}", out var visit) && Login.AreEqual(visit.Key, Login.Digest(key));
    }

    public void Close(string service, string uid)
    {
        lock (_lock) _visits.Remove($"{service}:{uid}");
    }

    /// <summary>Whether the session is the player's. After that it is worth nothing.</summary>
    public bool Spend(string service, string uid, string session)
    {
        lock (_lock)
        {
            if (!_visits.TryGetValue($"{service}:{uid}", out var visit) || !Login.AreEqual(visit.Session, Login.Digest(session))) return false;
            _visits[$"{service}:{uid}"] = visit with { Session = "" };
            return true;
        }
    }
}
