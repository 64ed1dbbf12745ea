using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Skarn.Server;

/// <summary>
/// A small web server for short requests: a connection brings one and gets one answer. Who is slow keeps nobody out, for where places are
/// short he gives way. It runs on threads of its own.
/// </summary>
sealed class WebServer : IDisposable
{
    const int HeadLength = 0x1000;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);
    static readonly byte[] HeadEnd = "\r\n\r\n"u8.ToArray();

    /// <summary>The answer to a body that was sent to a path, if the sender deserves one.</summary>
    public delegate Task<string> Answer(string path, IPAddress address, IPAddress server, string body);

    sealed record Visitor(Socket Socket, IPAddress Address)
    {
        /// <summary>Now it is our turn.</summary>
        public bool IsHeard;
    }

    sealed class Refusal(string status) : Exception(status);

    readonly Limits _limits;
    readonly Answer _answer;
    readonly Allowance _newcomers;
    readonly TcpListener _listener;
    readonly CancellationTokenSource _ends = new();

    /// <summary>The first came first.</summary>
    readonly List<Visitor> _visitors = [];

    public WebServer(IPAddress address, int port, Limits limits, TimeProvider clock, Answer answer)
    {
        (_limits, _answer) = (limits, answer);
        _newcomers = new(clock, limits.AddressConnections, limits.ConnectionPause);
        _listener = new(address, port);
        _listener.Start();
        _ = Listen();
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    async Task Listen()
    {
        while (!_ends.IsCancellationRequested)
        {
            try
            {
                var socket = await _listener.AcceptSocketAsync(_ends.Token);
                if (Admit(socket) is { } visitor) _ = Serve(visitor);
                else socket.Dispose();
            }
            catch (SocketException e)
            {
                // Whoever has gone again meanwhile, or no more sockets to give.
                Logger.Warning("web service: " + e.Message);
                await Task.Delay(100);
            }
            catch (OperationCanceledException)
            {
                return;
            }
        }
    }

    Visitor? Admit(Socket socket)
    {
        if (socket.RemoteEndPoint is not IPEndPoint from) return null;
        var visitor = new Visitor(socket, Allowance.Household(from.Address));
        if (!_newcomers.TrySpend($"{visitor.Address}")) return null;
        lock (_visitors)
        {
            if (!HasRoom(_limits.AddressWebRequests, other => other.Address.Equals(visitor.Address)) || !HasRoom(_limits.WebRequests, static _ => true)) return null;
            _visitors.Add(visitor);
        }
        return visitor;
    }

    bool HasRoom(int places, Func<Visitor, bool> counts)
    {
        if (_visitors.Count(counts) < places) return true;
        if (_visitors.Find(visitor => !visitor.IsHeard && counts(visitor)) is not { } slow) return false;
        _visitors.Remove(slow);
        slow.Socket.Dispose();
        return true;
    }

    async Task Serve(Visitor visitor)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(_ends.Token);
        patience.CancelAfter(Patience);
        try
        {
            using var stream = new NetworkStream(visitor.Socket, ownsSocket: true);
            var (status, text) = ("200 OK", "");
            try
            {
                text = await Hear(visitor, stream, patience.Token);
            }
            catch (Refusal refusal)
            {
                status = refusal.Message;
            }
            var body = Encoding.UTF8.GetBytes(text);
            var head = $"HTTP/1.1 {status}\r\nContent-Type: text/plain; charset=utf-8\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n";
            await stream.WriteAsync((byte[])[.. Encoding.ASCII.GetBytes(head), .. body], patience.Token);
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException or OperationCanceledException)
        {
            // Gone, or too slow.
        }
        catch (Exception e)
        {
            Logger.Exception(e);
        }
        finally
        {
            lock (_visitors) _visitors.Remove(visitor);
        }
    }

    async Task<string> Hear(Visitor visitor, NetworkStream stream, CancellationToken patience)
    {
        var buffer = new byte[HeadLength];
        var (count, end) = (0, -1);
        while ((end = buffer.AsSpan(0, count).IndexOf(HeadEnd)) < 0)
        {
            if (count == buffer.Length) throw new Refusal("431 Request Header Fields Too Large");
            if (await stream.ReadAsync(buffer.AsMemory(count), patience) is not (> 0 and var more)) throw new EndOfStreamException();
            count += more;
        }
        var lines = Encoding.ASCII.GetString(buffer, 0, end).Split("\r\n");
        if (lines[0].Split(' ') is not [var method, var path, _] || !(method == "POST" || (method == "GET" && path.StartsWith(TezarService.Root)))) throw new Refusal("405 Method Not Allowed");
        var length = 0;
        if (method == "POST" && (!int.TryParse(Find("Content-Length"), out length) || length < 0)) throw new Refusal("411 Length Required");
        if (length > (path.EndsWith("/UploadClientLog") ? _limits.LogLength : _limits.WebRequestLength)) throw new Refusal("413 Content Too Large");

        var body = new byte[length];
        var start = buffer.AsSpan(end + HeadEnd.Length, Math.Min(length, count - end - HeadEnd.Length));
        start.CopyTo(body);
        await stream.ReadExactlyAsync(body.AsMemory(start.Length), patience);
        visitor.IsHeard = true;

        // Others may see this machine at another address than it sees itself.
        var server = IPEndPoint.TryParse(Find("Host"), out var host) ? host.Address : ((IPEndPoint)visitor.Socket.LocalEndPoint!).Address;
        return await _answer(path, ((IPEndPoint)visitor.Socket.RemoteEndPoint!).Address, server, Encoding.UTF8.GetString(body)).WaitAsync(patience);

        string Find(string header) =>
            lines.Skip(1).FirstOrDefault(line => line.StartsWith(header + ":", StringComparison.OrdinalIgnoreCase))?[(header.Length + 1)..].Trim() ?? "";
    }

    public void Dispose()
    {
        _ends.Cancel();
        _listener.Dispose();
    }
}
