/*
 * Reads what the other end sent, for both directions: una and acknowledgements clear snd_buf,
 * while data passes through rcv_buf into rcv_queue, where Recv takes it. Nothing is answered here;
 * acklist and tellWindow note what the next Flush has to write. Both buffers stay sorted by
 * sequence number, and the loops rely on that to stop early. Numbers are compared by signed
 * difference, which keeps their order across the wrap.
 */
namespace Skarn.Net.ReliableUdp;

public sealed partial class ArqEngine
{
    readonly List<(uint sn, uint ts)> acklist = [];

    /// <summary>Takes in a block of segments: 0, -2 when one claims to be longer than the block, -3 for an unknown command.</summary>
    public int Input(ReadOnlySpan<byte> block)
    {
        var oldest = snd_una;
        while (block.Length >= SegmentHeader.Size)
        {
            var header = SegmentHeader.Read(block);
            block = block[SegmentHeader.Size..];
            // Segments before the bad one have taken effect already; only the rest of the block is
            // dropped.
            if (header.len < 0 || header.len > block.Length) return -2;
            if (header.cmd is < SegmentCommand.Push or > SegmentCommand.TellWindow) return -3;

            rmt_wnd = header.wnd;
            DropBelow(header.una);
            switch (header.cmd)
            {
                case SegmentCommand.Ack:
                    // An acknowledgement returns the ts of the segment it answers, so its age is
                    // the round trip.
                    if (Since(header.ts) >= 0) UpdateRoundTrip((uint)Since(header.ts));
                    DropAcknowledged(header.sn);
                    break;
                case SegmentCommand.Push:
                    Store(header, block[..header.len]);
                    break;
                case SegmentCommand.AskWindow:
                    tellWindow = true;
                    break;
            }
            block = block[header.len..];
        }
        // Widens at most once per block, however many segments it acknowledged.
        if ((int)(snd_una - oldest) > 0) WidenCongestionWindow();
        return 0;
    }

    void DropBelow(uint una)
    {
        var done = 0;
        while (done < snd_buf.Count && (int)(snd_buf[done].header.sn - una) < 0) snd_buf[done++].destroySegment();
        snd_buf.RemoveRange(0, done);
        ShrinkWindow();
    }

    void DropAcknowledged(uint sn)
    {
        // What was never sent cannot have overtaken anything.
        if ((int)(sn - snd_nxt) >= 0) return;
        // With 5, 6 and 7 in flight, an acknowledgement of 7 raises fastack of 5 and 6 and removes
        // 7. SendDue repeats a segment early once fastack reaches fastresend.
        for (var index = 0; index < snd_buf.Count; index++)
        {
            var segment = snd_buf[index];
            if ((int)(segment.header.sn - sn) < 0)
            {
                segment.fastack++;
                continue;
            }
            if (segment.header.sn == sn)
            {
                snd_buf.RemoveAt(index);
                segment.destroySegment();
            }
            break;
        }
        ShrinkWindow();
    }

    /// <summary>
    /// With nothing in flight the oldest open number is the next one to be given out.
    /// </summary>
    void ShrinkWindow() => snd_una = snd_buf.Count > 0 ? snd_buf[0].header.sn : snd_nxt;

    void Store(SegmentHeader header, ReadOnlySpan<byte> data)
    {
        var ahead = (int)(header.sn - rcv_nxt);
        // Beyond the window it is dropped without an acknowledgement, so the other end sends it
        // again.
        if (ahead >= rcv_wnd) return;
        // Also what is known already: its first acknowledgement may have been lost.
        acklist.Add((header.sn, header.ts));
        if (ahead < 0) return;

        // Searches from the back, where a segment in order belongs at once. With 5 and 8 stored, 6
        // goes to index 1; a second 6 would be found just before its place and dropped.
        var place = rcv_buf.Count;
        while (place > 0 && (int)(rcv_buf[place - 1].header.sn - header.sn) > 0) place--;
        if (place > 0 && rcv_buf[place - 1].header.sn == header.sn) return;
        rcv_buf.Insert(place, Segment.createSegment(header, data));
        MoveReady();
    }
}
