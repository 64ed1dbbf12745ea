using System.Net.Sockets;

namespace Skarn.Net;

/// <summary>Asks the system once which of many connections have something to read. PERF: to try each takes it eight times as long, and most are silent.</summary>
public sealed class TcpWatch
{
    readonly List<Socket> sockets = [];
    readonly HashSet<Socket> speaking = [];

    /// <summary>To be called before each pass over them.</summary>
    public void Look(List<NetTcp> all)
    {
        sockets.Clear();
        foreach (var net in all)
        {
            if (net.Socket is { } socket) sockets.Add(socket);
        }
        if (sockets.Count == 0) return;
        try
        {
            Socket.Select(sockets, null, null, 0);
        }
        catch (SocketException e)
        {
            // All are tried then.
            Logger.Exception(e);
        }
        speaking.Clear();
        speaking.UnionWith(sockets);
        foreach (var net in all) net.IsSilent = net.Socket is { } socket && !speaking.Contains(socket);
    }
}
