using System.Net;
using System.Net.Sockets;

namespace Skarn.Server;

/// <summary>Decides who may connect. Where places are short, those who have not logged in give way to newer ones: silent strangers keep nobody out.</summary>
sealed class Doorman(Lobby lobby)
{
    const int MostAddresses = 10_000;

    readonly Limits _limits = lobby.Settings.Limits;

    /// <summary>Until when the connections so far have used up each address's time; none where that is past.</summary>
    readonly Dictionary<IPAddress, long> _spent = [];

    /// <summary>The server's end of a new connection, or none.</summary>
    public Connection? Admit(IPAddress address)
    {
        address = Household(address);
        if (TrySpend(address)
            && HasRoom(_limits.AddressConnections, connection => connection.Address.Equals(address))
            && HasRoom(_limits.Strangers, static connection => connection.Player == null)
            && HasRoom(_limits.Connections, static _ => true))
        {
            var connection = new Connection(lobby, address);
            lobby.Connections.Add(connection);
            return connection;
        }
        Logger.Warning($"connection from {address} refused");
        return null;
    }

    /// <summary>One household has as many addresses of the sixth version as it likes, but they begin alike.</summary>
    static IPAddress Household(IPAddress address) =>
        address.AddressFamily == AddressFamily.InterNetworkV6 ? new([.. address.GetAddressBytes()[..8], .. new byte[8]]) : address;

    bool TrySpend(IPAddress address)
    {
        if (_spent.Count > MostAddresses)
        {
            foreach (var (other, time) in _spent)
            {
                if (time <= lobby.Now) _spent.Remove(other);
            }
        }
        var spent = Math.Max(_spent.GetValueOrDefault(address), lobby.Now) + _limits.ConnectionPause;
        if (spent - lobby.Now > _limits.AddressConnections * _limits.ConnectionPause) return false;
        _spent[address] = spent;
        return true;
    }

    /// <summary>Of these connections there may be so many. The oldest stranger among them goes if he must.</summary>
    bool HasRoom(int places, Func<Connection, bool> counts)
    {
        var present = lobby.Connections.Where(connection => connection.IsOpen && counts(connection)).ToList();
        if (present.Count < places) return true;
        var stranger = present.Find(static connection => connection.Player == null);
        stranger?.Close();
        return stranger != null;
    }
}
