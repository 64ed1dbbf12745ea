namespace Skarn.Net.ReliableUdp;

/// <summary>How long to wait for an acknowledgement, and how much to send without one.</summary>
public sealed partial class ArqEngine
{
    uint rx_srtt, rx_rttval;
    uint rx_rto = 200;
    uint rx_minrto = 100;
    int cwnd;
    int ssthresh = 2;
    int incr;           // bytes behind cwnd, which grows by less than a segment at a time
    bool nocwnd;

    void UpdateRoundTrip(uint sample)
    {
        if (rx_srtt == 0)
        {
            rx_srtt = sample;
            rx_rttval = sample / 2;
        }
        else
        {
            var difference = sample > rx_srtt ? sample - rx_srtt : rx_srtt - sample;
            rx_rttval = (3 * rx_rttval + difference) / 4;
            rx_srtt = Math.Max((7 * rx_srtt + sample) / 8, 1);
        }
        // At least an interval to spare: where every trip takes equally long, an answer would else come a moment after the repetition.
        rx_rto = Math.Clamp(rx_srtt + Math.Max(4 * rx_rttval, interval), rx_minrto, 60000);
    }

    void WidenCongestionWindow()
    {
        if (cwnd >= rmt_wnd) return;
        if (cwnd < ssthresh)
        {
            cwnd++;
            incr += Mss;
        }
        else
        {
            incr = Math.Max(incr, Mss);
            incr += Mss * Mss / incr + Mss / 16;
            if ((cwnd + 1) * Mss <= incr) cwnd++;
        }
        if (cwnd <= rmt_wnd) return;
        cwnd = rmt_wnd;
        incr = rmt_wnd * Mss;
    }

    void NarrowCongestionWindow(bool lost, bool skipped)
    {
        if (skipped)
        {
            ssthresh = Math.Max((int)(snd_nxt - snd_una) / 2, 2);
            cwnd = ssthresh + fastresend;
            incr = cwnd * Mss;
        }
        if (lost)
        {
            ssthresh = Math.Max(cwnd / 2, 2);
            cwnd = 0;
        }
        if (cwnd == 0)
        {
            cwnd = 1;
            incr = Mss;
        }
    }
}
