namespace Skarn.Net.ReliableUdp;

/// <summary>
/// Carries whole messages in order over datagrams that may be lost, doubled or overtaken. Messages are cut into numbered segments,
/// which are sent again until the other end acknowledges them. It knows no socket: blocks of segments leave through
/// <paramref name="output"/> and come in through <see cref="Input"/>.
/// </summary>
public sealed partial class ArqEngine(Action<ReadOnlySpan<byte>> output)
{
    const int MaxFragments = 255;

    readonly List<Segment> snd_queue = [];      // not yet in the window
    readonly List<Segment> snd_buf = [];        // sent, not yet acknowledged
    readonly List<Segment> rcv_buf = [];        // received, but something before them is missing
    readonly List<Segment> rcv_queue = [];      // received in order

    byte[] buffer = new byte[1400];
    uint snd_una, snd_nxt, rcv_nxt;
    uint current;
    uint interval = 100;
    uint ts_flush = 100;
    bool updated;
    int snd_wnd = 32;
    int rcv_wnd = 32;
    int rmt_wnd = 32;

    int mtu => buffer.Length;

    /// <summary>The most data that one segment holds.</summary>
    public int Mss => mtu - SegmentHeader.Size;

    /// <summary>Segments on their way to the other end.</summary>
    public int WaitSnd() => snd_buf.Count + snd_queue.Count;

    /// <summary>The largest block that may leave.</summary>
    public int SetMtu(int mtu)
    {
        if (mtu < 50) return -1;
        buffer = new byte[mtu];
        return 0;
    }

    public void WndSize(int sndwnd, int rcvwnd)
    {
        if (sndwnd > 0) snd_wnd = sndwnd;
        if (rcvwnd > 0) rcv_wnd = rcvwnd;
    }

    public void NoDelay(bool nodelay, int interval, int resend, bool nc)
    {
        this.nodelay = nodelay;
        if (nodelay) rx_minrto = 30;
        this.interval = (uint)Math.Clamp(interval, 10, 5000);
        fastresend = resend;
        nocwnd = nc;
    }

    /// <summary>Queues one message: 0, -1 for an empty one, -2 for one that is too long.</summary>
    public int Send(ReadOnlySpan<byte> message)
    {
        if (message.IsEmpty) return -1;
        var count = (message.Length + Mss - 1) / Mss;
        if (count > MaxFragments) return -2;
        while (count-- > 0)
        {
            var size = Math.Min(Mss, message.Length);
            snd_queue.Add(Segment.createSegment(new() { cmd = SegmentCommand.Push, frg = (byte)count }, message[..size]));
            message = message[size..];
        }
        return 0;
    }

    /// <summary>The size of the next message, or -1 when it has not arrived in full.</summary>
    public int PeekSize()
    {
        if (rcv_queue.Count == 0 || rcv_queue.Count <= rcv_queue[0].header.frg) return -1;
        var size = 0;
        foreach (var segment in rcv_queue)
        {
            size += segment.header.len;
            if (segment.header.frg == 0) break;
        }
        return size;
    }

    /// <summary>Takes the next message and gives its length; -1 when nothing waits, -2 when it is not complete, -3 when <paramref name="message"/> is too short.</summary>
    public int Recv(Span<byte> message)
    {
        if (rcv_queue.Count == 0) return -1;
        var size = PeekSize();
        if (size < 0) return -2;
        if (size > message.Length) return -3;

        var wasFull = rcv_queue.Count >= rcv_wnd;
        var taken = 0;
        bool last;
        do
        {
            var segment = rcv_queue[taken++];
            segment.data.CopyTo(message);
            message = message[segment.header.len..];
            last = segment.header.frg == 0;
            segment.destroySegment();
        }
        while (!last && taken < rcv_queue.Count);
        rcv_queue.RemoveRange(0, taken);

        MoveReady();
        if (wasFull && rcv_queue.Count < rcv_wnd) tellWindow = true;
        return size;
    }

    /// <summary>Hands on what is no longer held up by a gap.</summary>
    void MoveReady()
    {
        var ready = 0;
        while (ready < rcv_buf.Count && rcv_buf[ready].header.sn == rcv_nxt && rcv_queue.Count < rcv_wnd)
        {
            rcv_queue.Add(rcv_buf[ready++]);
            rcv_nxt++;
        }
        rcv_buf.RemoveRange(0, ready);
    }

    /// <summary>Sends all that is due. To be called when <see cref="Check"/> says so, and at once after new messages or input.</summary>
    public void Update(uint current)
    {
        this.current = current;
        if (!updated || Since(ts_flush) is >= 1000 or < -1000) ts_flush = current;
        updated = true;
        ts_flush += interval;
        if (Since(ts_flush) >= 0) ts_flush = current + interval;
        Flush();
    }

    /// <summary>When to call <see cref="Update"/> next.</summary>
    public uint Check(uint current)
    {
        if (!updated) return current;
        var wait = (int)(ts_flush - current);
        if (wait is <= 0 or > 1000) return current;
        wait = Math.Min(wait, (int)interval);
        foreach (var segment in snd_buf) wait = Math.Min(wait, (int)(segment.resendts - current));
        return current + (uint)Math.Max(wait, 0);
    }

    /// <summary>Milliseconds since a moment; below 0 when it is yet to come. Clocks and numbers wrap around, so only differences count.</summary>
    int Since(uint moment) => (int)(current - moment);
}
