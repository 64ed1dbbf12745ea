using System.Net;

namespace Skarn.Server;

/// <summary>Decides who may connect. Where places are short, those who have not logged in give way to newer ones: silent strangers keep nobody out.</summary>
sealed class Doorman(Lobby lobby, TimeProvider clock)
{
    readonly Limits _limits = lobby.Settings.Limits;
    readonly Allowance _newcomers = new(clock, lobby.Settings.Limits.AddressConnections, lobby.Settings.Limits.ConnectionPause);

    /// <summary>The server's end of a new connection, or none.</summary>
    public Connection? Admit(IPAddress address)
    {
        address = Allowance.Household(address);
        if (_newcomers.TrySpend($"{address}")
            && HasRoom(_limits.AddressConnections, connection => connection.Address.Equals(address))
            && HasRoom(_limits.Strangers, static connection => connection.IsStranger)
            && HasRoom(_limits.Connections, static _ => true))
        {
            var connection = new Connection(lobby, address);
            lobby.Connections.Add(connection);
            return connection;
        }
        Logger.Warning($"connection from {address} refused");
        return null;
    }

    /// <summary>Of these connections there may be so many. The oldest stranger among them goes if he must.</summary>
    bool HasRoom(int places, Func<Connection, bool> counts)
    {
        var present = lobby.Connections.Where(connection => connection.IsOpen && counts(connection)).ToList();
        if (present.Count < places) return true;
        var stranger = present.Find(static connection => connection.IsStranger);
        stranger?.Close();
        return stranger != null;
    }
}
