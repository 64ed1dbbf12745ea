/*
 * Simulates a network between two Context objects, one millisecond per step and without real time.
 * Each step first delivers the datagrams that are due, then updates the client and the server and
 * collects what each wants to send. A collected datagram is recorded in Sent, may be dropped for
 * its size, by Passes, by a full link or by chance, and otherwise waits in _underway for its
 * arrival time. Set the properties before stepping; the constructor has already started the
 * handshake.
 */
using Skarn.Net.ReliableUdp;

namespace Skarn.Net.Tests.ReliableUdp;

/// <summary>A client and a server on a path that loses, delays, doubles and reorders. Its clock only moves when it is stepped.</summary>
sealed class LossyPath
{
    public readonly Context Client = new(0x100000, 0x400000, 1, 1);
    public readonly Context Server = new(0x100000, 0x400000, 70, 90);

    /// <summary>Every datagram that was sent, with who sent it.</summary>
    public readonly List<(Context Sender, byte[] Bytes)> Sent = [];

    readonly Random _random;
    /// <summary>
    /// Datagrams due in the same millisecond leave in the order they were sent, because the number
    /// breaks the tie.
    /// </summary>
    readonly PriorityQueue<(Context Receiver, byte[] Bytes), (uint Time, int Number)> _underway = new();
    readonly Dictionary<Context, double> _busyUntil = [];
    readonly byte[] _buffer = new byte[2048];

    public double Loss { get; set; }
    public double Doubled { get; set; }
    public uint Delay { get; set; } = 5;
    public int Jitter { get; set; }
    public int MaxSize { get; set; } = int.MaxValue;

    /// <summary>Bytes a millisecond, each way. What finds 64 kB waiting before it is lost.</summary>
    public double Rate { get; set; } = double.MaxValue;
    public Func<byte[], bool> Passes { get; set; } = _ => true;
    public uint Now { get; private set; }

    public LossyPath(int seed = 1)
    {
        _random = new(seed);
        Client.init(0);
        Server.init(0);
        Server.accept();
        Client.connect();
    }

    public LossyPath Connect()
    {
        RunUntil(() => Client.state == RUDP_STATE.RS_CONNECTED);
        return this;
    }

    /// <summary>
    /// Tests done before each step, so a condition may also send or read. The default limit is ten
    /// simulated minutes.
    /// </summary>
    public void RunUntil(Func<bool> done, int limit = 600_000)
    {
        while (!done())
        {
            Assert.True(limit-- > 0, $"Nothing more happens: {Client.state}, {Server.state}");
            Step();
        }
    }

    public void Run(int milliseconds)
    {
        while (milliseconds-- > 0) Step();
    }

    void Step()
    {
        Now++;
        while (_underway.TryPeek(out var datagram, out var due) && due.Time <= Now)
        {
            _underway.Dequeue();
            datagram.Receiver.pushRecv(datagram.Bytes);
        }
        Step(Client, Server);
        Step(Server, Client);
    }

    void Step(Context sender, Context receiver)
    {
        sender.update(Now);
        sender.checkTimeout();
        int length;
        while ((length = sender.getNeedSend(_buffer)) > 0)
        {
            // The range copies, which matters because _buffer is filled again for the next
            // datagram.
            var bytes = _buffer[..length];
            Sent.Add((sender, bytes));
            // What is dropped here takes no time on the link, while what is lost by chance below
            // does.
            if (length > MaxSize || !Passes(bytes) || !Queue(sender, length)) continue;
            if (_random.NextDouble() >= Loss) Enqueue(receiver, bytes);
            // A separate draw, so the double can arrive even when the first copy was lost.
            if (_random.NextDouble() < Doubled) Enqueue(receiver, bytes);
        }
    }

    bool Queue(Context sender, int length)
    {
        // At 20 bytes a millisecond, 1000 bytes sent at 100 on an idle link keep it busy until
        // 150, and the next datagram starts there.
        var start = Math.Max(_busyUntil.GetValueOrDefault(sender), Now);
        if ((start - Now) * Rate > 0x10000) return false;
        _busyUntil[sender] = start + length / Rate;
        return true;
    }

    void Enqueue(Context receiver, byte[] bytes)
    {
        var sender = receiver == Client ? Server : Client;
        // Needs the entry that Queue has just written. Next excludes its upper bound, hence the +
        // 1: Delay 25 and Jitter 4 give 25 to 29 ms.
        _underway.Enqueue((receiver, bytes), ((uint)_busyUntil[sender] + Delay + (uint)_random.Next(Jitter + 1), Sent.Count));
    }

    /// <summary>Takes all that arrived there.</summary>
    public static byte[] Read(Context context)
    {
        var bytes = context.getReceived(out var length)[..length];
        context.clearReceived(length);
        return bytes;
    }

    public static List<RUDP_EVENT> Events(Context context)
    {
        var events = new List<RUDP_EVENT>();
        while (context.getEvent(out var e)) events.Add(e);
        return events;
    }
}
