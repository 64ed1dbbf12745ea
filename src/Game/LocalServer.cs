using System.Security.Cryptography;
using Skarn.Client;
using Skarn.Net;
using Skarn.Server;

namespace Skarn.Game;

/// <summary>The other side of the wire for whoever plays alone: a server inside this process, to which no other machine can connect.</summary>
sealed class LocalServer : IDisposable
{
    const string Account = "player";

    /// <summary>In seconds. Nobody else will come: computer players take the places soon.</summary>
    const int QueueTime = 2;

    readonly GameServer _server;

    /// <summary>Who lends heroes lets players fight as those that they do not own.</summary>
    public LocalServer(string folder, bool lendsHeroes)
    {
        var file = Path.Combine(folder, "keys.json");
        var keys = DataFolder.LoadKeys(file, StartFault.Secret(file, folder));
        keys.Use();
        _server = new(new() { Folder = folder, Keys = keys, QueueTime = QueueTime, LendsHeroes = lendsHeroes });
        _server.Start();
        // Whoever has the keys is the player, so there is no second secret to keep.
        var token = Convert.ToHexString(HMACSHA256.HashData(keys.MessageKey, "player"u8));
        Entry = new StartLogin("127.0.0.1", _server.Port(NetType.Udp), "udp", Encrypt: true, Account, token);
    }

    public ILobbyEntry Entry { get; }

    public void Dispose() => _server.Dispose();
}
