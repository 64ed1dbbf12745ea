using System.Collections.Immutable;
using System.Security.Cryptography;
using System.Text;

namespace Skarn.Server;

/// <summary>
/// How the player of an account shows that it is his. Devices and tokens are known by their digests only: they are long random texts, so one
/// round is enough. The password has a slow one (<see cref="Passwords"/>).
/// </summary>
/// <param name="Device">The one that was logged in last.</param>
/// <param name="Phone">Empty for guests. Who comes through a service of another maker has his name there, such as "brisko:17".</param>
/// <param name="Password">Empty for none.</param>
/// <param name="Sessions">The first was used last.</param>
public sealed record Login(string Device, string Phone, string Password, ImmutableList<Login.Session> Sessions)
{
    /// <summary>Devices that stay logged in. The one that was not used for the longest time goes.</summary>
    const int MostSessions = 5;

    /// <summary>A device that is logged in. Its last token but one still counts, as nobody knows whether the answer with the new one arrived.</summary>
    public sealed record Session(string Device, string Token, string Former);

    /// <summary>Whether the player comes through a service of another maker.</summary>
    public bool IsOfService => Phone.Contains(':');

    public static string Digest(string secret) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    public static bool AreEqual(string one, string other) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(one), Encoding.UTF8.GetBytes(other));

    public bool Accepts(string token) => FindDevice(token) != null;

    /// <summary>Which device has a token, if it is good.</summary>
    public string? FindDevice(string token)
    {
        var digest = Digest(token);
        return Sessions.Find(session => AreEqual(session.Token, digest) || AreEqual(session.Former, digest))?.Device;
    }

    /// <summary>The same after another login, with the token that the device gets. What it came with goes on to count until the next.</summary>
    public (Login Login, string Token) Open(string device, string? presented = null)
    {
        var token = RandomNumberGenerator.GetHexString(64, lowercase: true);
        var former = presented != null ? Digest(presented) : Sessions.Find(session => session.Device == device)?.Token ?? "";
        var others = Sessions.RemoveAll(session => session.Device == device).Take(MostSessions - 1);
        return (this with { Device = device, Sessions = [new(device, Digest(token), former), .. others] }, token);
    }

    /// <summary>With another password, which only the player at one device knows. All others are logged out.</summary>
    public Login Secure(string password, string device) =>
        this with { Password = password, Sessions = Sessions.RemoveAll(session => session.Device != device) };
}
