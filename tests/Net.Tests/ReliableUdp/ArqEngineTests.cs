/*
 * Drives ArqEngine by hand: a test passes in segments as hexadecimal text, moves time by calling
 * Update with a number, and reads what left from _blocks, which the engine's output callback
 * fills. Ack and Push build incoming segments, Segments cuts an outgoing block apart again, and
 * Sent reduces the blocks to the numbers of their data segments. Sent also empties _blocks, so a
 * test that wants the raw blocks has to look at them first.
 */
using Skarn.Net.ReliableUdp;

namespace Skarn.Net.Tests.ReliableUdp;

public class ArqEngineTests
{
    readonly List<string> _blocks = [];
    readonly ArqEngine _engine;

    public ArqEngineTests() => _engine = new(block => _blocks.Add(Convert.ToHexString(block)));

    /// <summary>The numbers of the data segments that left since the last call.</summary>
    int[] Sent()
    {
        // Command 51 marks data, so acknowledgements and questions about the window drop out.
        // Digits 16 and 17 are the lowest byte of the number, enough for numbers below 256.
        var numbers = _blocks.SelectMany(Segments).Where(segment => segment[..2] == "51").Select(segment => Convert.ToInt32(segment.Substring(16, 2), 16)).ToArray();
        _blocks.Clear();
        return numbers;
    }

    static IEnumerable<string> Segments(string block)
    {
        while (block.Length > 0)
        {
            // A header is 20 bytes, thus 40 digits, with the length from digit 32, lowest byte
            // first. Only its low 16 bits are read: 0A00 means 10 bytes, so the segment spans 40 +
            // 20 = 60 digits.
            var length = 40 + 2 * (Convert.ToInt32(block.Substring(32, 2), 16) + 256 * Convert.ToInt32(block.Substring(34, 2), 16));
            yield return block[..length];
            block = block[length..];
        }
    }

    int Input(string bytes) => _engine.Input(Convert.FromHexString(bytes.Replace(" ", "")));

    static string Ack(int number, int oldest, int window = 32) => $"52 00 {window:X2}00 00000000 {number:X2}000000 {oldest:X2}000000 00000000";

    /// <summary>
    /// Data is hexadecimal, hence half its length in bytes. The clock value 7 is arbitrary but must
    /// come back in the acknowledgement.
    /// </summary>
    static string Push(int number, string data, int fragments = 0) => $"51 {fragments:X2} 2000 07000000 {number:X2}000000 00000000 {data.Length / 2:X2}000000 {data}";

    [Fact]
    public void Long_messages_are_cut_and_put_together_again()
    {
        Assert.Equal(-1, _engine.Send([]));
        Assert.Equal(-2, _engine.Send(new byte[256 * _engine.Mss]));
        var message = new byte[3000];
        new Random(1).NextBytes(message);
        var receiver = new ArqEngine(_ => { });
        _engine.NoDelay(true, 10, 0, true);

        Assert.Equal(0, _engine.Send(message));
        _engine.Update(0);

        // Without the 20 header bytes, 3000 = 1380 + 1380 + 240. The second byte counts the
        // fragments still to follow, down to 0 at the last.
        Assert.Equal([1380, 1380, 240], _blocks.Select(block => block.Length / 2 - 20));
        Assert.Equal(["02", "01", "00"], _blocks.Select(block => block.Substring(2, 2)));
        var buffer = new byte[3000];
        foreach (var block in _blocks.AsEnumerable().Reverse())
        {
            Assert.True(receiver.Recv(buffer) < 0);
            receiver.Input(Convert.FromHexString(block));
        }
        // A buffer one byte too small is refused and the message stays queued, so the next call
        // still gets it whole.
        Assert.Equal(-3, receiver.Recv(new byte[2999]));
        Assert.Equal(3000, receiver.Recv(buffer));
        Assert.Equal(message, buffer);
    }

    [Fact]
    public void What_arrives_is_acknowledged_and_delivered_once()
    {
        var data = new byte[10];
        // Number 0 is missing, so nothing can be read yet, though 1 has arrived, and that twice.
        Assert.Equal(0, Input(Push(1, "BB") + Push(1, "EE") + Push(40, "CC")));
        Assert.Equal(-1, _engine.Recv(data));
        Assert.Equal(0, Input(Push(0, "AA")));

        Assert.Equal(1, _engine.Recv(data));
        Assert.Equal(0xAA, data[0]);
        Assert.Equal(1, _engine.Recv(data));
        Assert.Equal(0xBB, data[0]);
        _engine.Update(1);
        // Number 40 lies beyond the window of 32.
        var ack = "52002000" + "07000000" + "{0}000000" + "02000000" + "00000000";
        // The doubled segment is acknowledged twice, in order of arrival, since the first answer
        // might have been lost. Each one also names 2 as the next number expected.
        Assert.Equal([string.Concat(ack.Replace("{0}", "01"), ack.Replace("{0}", "01"), ack.Replace("{0}", "00"))], _blocks);
    }

    [Fact]
    public void What_later_segments_overtook_is_sent_again_before_its_time()
    {
        // The third argument, 2, is how often a segment must be overtaken before it is sent again.
        _engine.NoDelay(true, 10, 2, true);
        for (var count = 0; count < 9; count++) _engine.Send([1]);
        _engine.Update(0);
        Assert.Equal(Enumerable.Range(0, 9), Sent());

        // Nobody can have received what was never sent.
        for (var count = 0; count < 2; count++) Input(Ack(100, 0));
        Input(Ack(6, 5));
        _engine.Update(10);
        // 5 has been overtaken once, by 6. Had the two acknowledgements of 100 counted, it would
        // already have left again.
        Assert.Empty(Sent());
        Input(Ack(8, 5));       // 5 was overtaken twice, 7 once
        _engine.Update(20);

        Assert.Equal([5], Sent());
    }

    [Fact]
    public void Resends_come_ever_later()
    {
        _engine.NoDelay(true, 10, 0, true);
        _engine.Send([1]);
        var times = new List<uint>();
        // Jumps to the time Check names, but at least 1 ms ahead, so the loop ends even if Check
        // returns the present.
        for (var now = 0u; now < 1500; now = Math.Max(_engine.Check(now), now + 1))
        {
            _engine.Update(now);
            if (Sent().Length > 0) times.Add(now);
        }

        // The waits are 200, 300, 400 and 500 ms, each 100 longer than the one before.
        Assert.Equal([0u, 200, 500, 900, 1400], times);
    }

    [Fact]
    public void A_receiver_without_room_is_asked_ever_less_often()
    {
        const int Ask = 0x53;
        _engine.Send([1]);
        Input(Ack(0, 0, window: 0));
        var times = new List<uint>();
        for (var now = 0u; now < 40_000; now += 100)
        {
            _engine.Update(now);
            // Must come before Sent, which empties _blocks.
            if (_blocks.Any(block => block.StartsWith(Ask.ToString("X2")))) times.Add(now);
            Assert.DoesNotContain(0, Sent());
        }
        // Each wait is half as long again: 7000, 10,500, then 15,750, which ends at 33,250 and is
        // seen at the next step of 100.
        Assert.Equal([7000u, 17_500, 33_300], times);

        Input(Ack(0, 0, window: 1));
        _engine.Update(40_000);
        Assert.Equal([0], Sent());
    }

    /// <summary>
    /// A length beyond the bytes that follow gives -2, an unknown command -3. A block shorter than
    /// a header is passed over with 0.
    /// </summary>
    [Theory]
    [InlineData("51 00 2000 00000000 00000000 00000000 05000000 AABB", -2)]
    [InlineData("51 00 2000 00000000 00000000 00000000 FFFFFFFF AABB", -2)]
    [InlineData("50 00 2000 00000000 00000000 00000000 00000000", -3)]
    [InlineData("51 00", 0)]
    [InlineData("50 00 0000 00000000 00000000 FFFFFF7F 00000000", -3)]      // would acknowledge everything
    public void Malformed_blocks_are_refused(string block, int result)
    {
        _engine.NoDelay(true, 10, 0, true);
        _engine.Send([1]);
        _engine.Update(0);

        Assert.Equal(result, Input(block));
        // The segment sent above still waits, so a refused block must not have had its oldest
        // number applied, 0x7FFFFFFF in the last case.
        Assert.Equal(1, _engine.WaitSnd());
    }
}
