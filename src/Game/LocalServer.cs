using System.Security.Cryptography;
using Skarn.Client;
using Skarn.Net;
using Skarn.Server;

namespace Skarn.Game;

/// <summary>The other side of the wire for whoever plays alone: a server inside this process, to which no other machine can connect.</summary>
public sealed class LocalServer : IDisposable
{
    /// <summary>In seconds. Nobody else will come: computer players take the places soon.</summary>
    const int QueueTime = 2;

    readonly GameServer _server;
    readonly string _token;

    /// <summary>Who lends heroes lets players fight as those that they do not own.</summary>
    public LocalServer(string folder, bool lendsHeroes, bool showsGuides)
    {
        var file = Path.Combine(folder, "keys.json");
        var keys = DataFolder.LoadKeys(file, StartFault.Secret(file, folder));
        keys.Use();
        // Before there were guests, everybody played as "player".
        var settings = new ServerSettings { Folder = folder, Keys = keys, QueueTime = QueueTime, LendsHeroes = lendsHeroes, ShowsGuides = showsGuides, FirstGuest = "player" };
        try
        {
            _server = new(settings);
        }
        catch (InvalidDataException e)
        {
            throw StartFault.Accounts(Path.Combine(folder, "accounts.db"), e.InnerException ?? e);
        }
        _server.Start();
        // Whoever has the keys is the player, so there is no second secret to keep.
        _token = Convert.ToHexString(HMACSHA256.HashData(keys.MessageKey, "player"u8));
    }

    public string WebAddress => $"http://127.0.0.1:{_server.WebPort}";

    public ILobbyEntry Enter(string account) => new StartLogin("127.0.0.1", _server.Port(NetType.Udp), "udp", Encrypt: true, account, _token);

    public void Dispose() => _server.Dispose();
}
