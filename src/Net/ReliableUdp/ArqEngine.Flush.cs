/*
 * Builds and sends what one cycle has to say: acknowledgements first, then window probes, then
 * data that is new or due again. Update sets current before it calls Flush, and resend and probe
 * times are measured against it. Segments are packed one behind another into buffer, with used
 * marking how far it is filled; Write hands a block out when the next segment would not fit, and
 * the last HandOut sends the rest. FillWindow runs before SendDue so that a segment numbered there
 * leaves in the same cycle.
 */
namespace Skarn.Net.ReliableUdp;

public sealed partial class ArqEngine
{
    const uint FirstProbe = 7000;
    const uint LongestProbe = 120000;

    int used;           // bytes of the block in the making
    bool askWindow, tellWindow;
    uint ts_probe, probe_wait;
    int fastresend;
    bool nodelay;

    void Flush()
    {
        var answer = new SegmentHeader
        {
            cmd = SegmentCommand.Ack,
            wnd = (ushort)Math.Max(rcv_wnd - rcv_queue.Count, 0),
            una = rcv_nxt,
        };
        foreach (var (sn, ts) in acklist) Write(answer with { sn = sn, ts = ts });
        acklist.Clear();

        ScheduleProbe();
        if (askWindow) Write(answer with { cmd = SegmentCommand.AskWindow });
        if (tellWindow) Write(answer with { cmd = SegmentCommand.TellWindow });
        askWindow = tellWindow = false;

        FillWindow();
        SendDue(answer);
        HandOut();
    }

    /// <summary>Asks from time to time whether an end that had no room has some now.</summary>
    void ScheduleProbe()
    {
        if (rmt_wnd != 0)
        {
            probe_wait = 0;
            return;
        }
        // The first cycle with a closed window only starts the timer. After that the waits grow by
        // half: 7000, 10500, 15750 and so on up to 120000.
        if (probe_wait == 0)
        {
            probe_wait = FirstProbe;
        }
        else
        {
            if (Since(ts_probe) < 0) return;
            probe_wait = Math.Min(probe_wait + probe_wait / 2, LongestProbe);
            askWindow = true;
        }
        ts_probe = current + probe_wait;
    }

    void FillWindow()
    {
        var window = Math.Min(snd_wnd, rmt_wnd);
        if (!nocwnd) window = Math.Min(window, cwnd);
        var moved = 0;
        // Counts the numbers in flight: with snd_una 5, snd_nxt 17 and a window of 12 nothing
        // moves until 5 is acknowledged. The signed difference also holds when snd_nxt has
        // wrapped.
        while (moved < snd_queue.Count && (int)(snd_nxt - snd_una) < window)
        {
            var segment = snd_queue[moved++];
            segment.header.sn = snd_nxt++;
            snd_buf.Add(segment);
        }
        snd_queue.RemoveRange(0, moved);
    }

    void SendDue(in SegmentHeader answer)
    {
        bool lost = false, skipped = false;
        foreach (var segment in snd_buf)
        {
            if (segment.xmit == 0)
            {
                segment.rto = rx_rto;
                segment.resendts = current + rx_rto + (nodelay ? 0 : rx_rto / 8);
            }
            else if (Since(segment.resendts) >= 0)
            {
                // The wait grows with each timeout: at a steady rx_rto of 100 it goes 100, 150,
                // 200 with nodelay, and 100, 200, 300 without.
                segment.rto += nodelay ? rx_rto / 2 : rx_rto;
                segment.resendts = current + segment.rto;
                lost = true;
            }
            else if (fastresend > 0 && segment.fastack >= fastresend)
            {
                segment.fastack = 0;
                segment.resendts = current + segment.rto;
                skipped = true;
            }
            else
            {
                continue;
            }
            segment.xmit++;
            segment.header.ts = current;
            // Refreshed for each sending, so that a repetition carries the present window and una,
            // and its acknowledgement is timed from this sending.
            segment.header.wnd = answer.wnd;
            segment.header.una = answer.una;
            Write(segment.header, segment.data);
        }
        // Takes effect in the next cycle, as FillWindow has already run.
        NarrowCongestionWindow(lost, skipped);
    }

    void Write(in SegmentHeader header, ReadOnlySpan<byte> data = default)
    {
        if (used + SegmentHeader.Size + data.Length > mtu) HandOut();
        header.Write(buffer.AsSpan(used));
        data.CopyTo(buffer.AsSpan(used + SegmentHeader.Size));
        used += SegmentHeader.Size + data.Length;
    }

    void HandOut()
    {
        // The span lies in the buffer that the next segments overwrite, so output has to copy it
        // before it returns.
        if (used > 0) output(buffer.AsSpan(0, used));
        used = 0;
    }
}
