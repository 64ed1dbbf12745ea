using System.Buffers;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Skarn.Server;

/// <summary>
/// A small web server for short requests: a connection brings one and gets one answer. Only who fetches content may go on with the same one.
/// Who is slow or fetches much keeps nobody out, for where places are short he gives way. It runs on threads of its own.
/// </summary>
sealed class WebServer : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    const int FirstSize = 0x400;

    /// <summary>The answer to a body that was sent to a path, perhaps with a device beside it, if the sender deserves one.</summary>
    public delegate Task<string> Answer(string path, IPAddress address, IPAddress server, string body, string device);

    /// <summary>The stored battle at a path, if there is one for who asks.</summary>
    public delegate Task<byte[]?> Fetch(string path, IPAddress address);

    sealed record Visitor(Socket Socket, IPAddress Address)
    {
        /// <summary>Now it is our turn.</summary>
        public bool IsHeard;

        /// <summary>Bytes that its request takes while it comes.</summary>
        public int Size;
    }

    readonly Limits _limits;
    readonly Answer _answer;
    readonly Fetch _fetch;
    readonly PublishedContent? _content;
    readonly Allowance _newcomers;
    readonly TcpListener _listener;
    readonly CancellationTokenSource _ends = new();

    /// <summary>The first came first.</summary>
    readonly List<Visitor> _visitors = [];

    public WebServer(IPAddress address, int port, Limits limits, TimeProvider clock, Answer answer, Fetch fetch, PublishedContent? content)
    {
        (_limits, _answer, _fetch, _content) = (limits, answer, fetch, content);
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
        Dismiss(slow);
        return true;
    }

    async Task Serve(Visitor visitor)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(_ends.Token);
        patience.CancelAfter(Patience);
        try
        {
            using var stream = new NetworkStream(visitor.Socket, ownsSocket: true);
            var (status, body) = ("200 OK", Array.Empty<byte>());
            try
            {
                var head = await WebHead.Read(stream, patience.Token);
                while (_content != null && (head.Method is "GET" or "HEAD") && head.Path.StartsWith(PublishedContent.Root))
                {
                    await _content.Answer(head, stream, () => patience.CancelAfter(Patience), patience.Token);
                    patience.CancelAfter(Patience);
                    head = await WebHead.Read(stream, patience.Token);
                }
                body = await Hear(visitor, stream, head, patience.Token);
            }
            catch (WebRefusal refusal)
            {
                status = refusal.Message;
            }
            // Now it is the visitor's turn again, to read.
            (visitor.Size, visitor.IsHeard) = (0, false);
            var start = $"HTTP/1.1 {status}\r\nContent-Type: text/plain; charset=utf-8\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n";
            await stream.WriteAsync((byte[])[.. Encoding.ASCII.GetBytes(start), .. body], patience.Token);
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

    async Task<byte[]> Hear(Visitor visitor, NetworkStream stream, WebHead head, CancellationToken patience)
    {
        var address = ((IPEndPoint)visitor.Socket.RemoteEndPoint!).Address;
        if (head.Method == "GET" && head.Path.EndsWith(WebApi.BattleFile))
        {
            visitor.IsHeard = true;
            return await _fetch(head.Path, address).WaitAsync(patience) ?? throw new WebRefusal("404 Not Found");
        }
        var hasBody = head.Method == "POST";
        if (!hasBody && !(head.Method == "GET" && head.Path.StartsWith(TezarService.Root))) throw new WebRefusal("405 Method Not Allowed");
        var length = 0;
        if (hasBody && (!int.TryParse(head["Content-Length"], out length) || length < 0)) throw new WebRefusal("411 Length Required");
        if (length > MostOf(head.Path)) throw new WebRefusal("413 Content Too Large");

        var body = await Receive(visitor, stream, head.Rest, length, patience);
        visitor.IsHeard = true;

        // Others may see this machine at another address than it sees itself.
        var server = IPEndPoint.TryParse(head["Host"], out var host) ? host.Address : ((IPEndPoint)visitor.Socket.LocalEndPoint!).Address;
        return Encoding.UTF8.GetBytes(await _answer(head.Path, address, server, body, head["X-Device"]).WaitAsync(patience));
    }

    /// <summary>Anybody can announce much: the buffer grows with what comes.</summary>
    async Task<string> Receive(Visitor visitor, NetworkStream stream, ReadOnlyMemory<byte> start, int length, CancellationToken patience)
    {
        var count = Math.Min(length, start.Length);
        // From the pool, or half requests would leave more behind than they take.
        var body = ArrayPool<byte>.Shared.Rent(Math.Max(count, FirstSize));
        try
        {
            start[..count].CopyTo(body);
            while (count < length)
            {
                if (count == body.Length)
                {
                    MakeRoom(visitor, 2 * count);
                    var larger = ArrayPool<byte>.Shared.Rent(2 * count);
                    body.CopyTo(larger, 0);
                    ArrayPool<byte>.Shared.Return(body);
                    body = larger;
                }
                if (await stream.ReadAsync(body.AsMemory(count, Math.Min(length, body.Length) - count), patience) is not (> 0 and var more)) throw new EndOfStreamException();
                count += more;
            }
            return Encoding.UTF8.GetString(body, 0, length);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(body);
        }
    }

    /// <summary>Of the long requests that are still coming the first gives way, as it is the slowest. A login is short.</summary>
    void MakeRoom(Visitor visitor, int size)
    {
        lock (_visitors)
        {
            visitor.Size = size;
            while (_visitors.Sum(static other => other.IsHeard ? 0 : other.Size) > _limits.WebMemory && _visitors.Find(other => !other.IsHeard && other.Size > _limits.WebRequestLength) is { } slow)
                Dismiss(slow);
        }
    }

    void Dismiss(Visitor slow)
    {
        _visitors.Remove(slow);
        slow.Socket.Dispose();
    }

    int MostOf(string path) => path[(path.LastIndexOf('/') + 1)..] switch
    {
        "UploadClientLog" or "UploadBattlePlayInfo" => _limits.LogLength,
        _ => _limits.WebRequestLength,
    };

    public void Dispose()
    {
        _ends.Cancel();
        _listener.Dispose();
    }
}
