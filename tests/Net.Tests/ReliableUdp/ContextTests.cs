/*
 * Runs two Context objects against each other over a LossyPath and checks the exact datagrams, the
 * choice of datagram size, delivery, delay, overhead and the ways a link ends. A datagram starts
 * with two four-byte numbers, lowest byte first, that name a link end, and byte 8 says what kind
 * it is. Tests usually call Connect first, then step the path and look at its Sent list, at the
 * received bytes or at the events. Events and Read both take away what they return, so a second
 * call shows only what is new. Random choices are seeded, so a failure can be repeated.
 */
using System.Buffers.Binary;
using Skarn.Net.ReliableUdp;
using static Skarn.Net.ReliableUdp.RUDP_EVENT;
using static Skarn.Net.ReliableUdp.RUDP_STATE;

namespace Skarn.Net.Tests.ReliableUdp;

public class ContextTests
{
    /// <summary>
    /// Heads the first request, when the client does not know the server's numbers yet.
    /// </summary>
    const string Nobody = "FFFFFFFF FFFFFFFF";
    const string Client = "01000000 01000000";
    /// <summary>
    /// 70 and 90, the numbers LossyPath gives its server, lowest byte first.
    /// </summary>
    const string Server = "46000000 5A000000";

    [Fact]
    public void A_link_begins_and_ends_with_these_datagrams()
    {
        var path = new LossyPath().Connect();
        Assert.Equal([RE_CONNECTED], LossyPath.Events(path.Client));
        Assert.Equal([RE_ACCEPT], LossyPath.Events(path.Server));

        path.Client.pushSend("hi"u8.ToArray(), 2);
        path.RunUntil(() => LossyPath.Read(path.Server).Length == 2);
        path.Client.disconnect();
        path.RunUntil(() => path.Client.state == RS_CLOSED);

        Assert.Equal([RE_DISCONNECT], LossyPath.Events(path.Client));
        Assert.Equal([RE_DISCONNECT], LossyPath.Events(path.Server));
        // The client asks with 01 and gets the server's numbers with 02. It then tries a size with
        // 05, padded to that size: C005 is 0x05C0 = 1472, of which 11 bytes are header, kind and
        // size. 06 confirms what arrived, 07 announces the choice and 08 accepts it.
        AssertBytes(
            [
                Nobody + "01" + Client,
                Client + "02" + Server,
                Server + "05" + "C005" + new string('0', 2 * (1472 - 11)),
                Client + "06" + "C005",
                Server + "07" + "C005",
                Client + "08",
            ],
            path.Sent.Take(6));
        AssertBytes([Server + "03", Client + "04"], path.Sent.TakeLast(2));
        // push, last fragment, window 512, clock, number 0, nothing received yet, 2 bytes
        var data = path.Sent.First(sent => sent.Bytes[8] == 9).Bytes;
        // The clock depends on how long the handshake took, so it is copied from the datagram. It
        // follows 9 bytes of header and kind and 4 of the segment, hence 13.
        var sentAt = Convert.ToHexString(data, 13, 4);
        AssertBytes([Server + "09" + "51 00 0002" + sentAt + "00000000 00000000 02000000" + "6869"], [(path.Client, data)]);
    }

    static void AssertBytes(string[] expected, IEnumerable<(Context Sender, byte[] Bytes)> sent) =>
        Assert.Equal(expected.Select(text => text.Replace(" ", "")), sent.Select(datagram => Convert.ToHexString(datagram.Bytes)));

    /// <summary>
    /// Kind 07 carries the chosen size in bytes 9 and 10.
    /// </summary>
    static int ChosenSize(LossyPath path) =>
        BinaryPrimitives.ReadUInt16LittleEndian(path.Connect().Sent.First(sent => sent.Bytes[8] == 7).Bytes.AsSpan(9));

    [Theory]
    [InlineData(1472)]
    [InlineData(1400)]
    [InlineData(1000)]
    public void The_largest_datagram_that_passes_is_found(int size) => Assert.Equal(size, ChosenSize(new() { MaxSize = size }));

    [Theory]
    [InlineData(5)]
    [InlineData(60)]
    public void The_search_for_it_ends_on_any_path(uint delay)
    {
        // A lost trial looks just like one that was too large, so the search may settle below
        // 1400. Only the range is checked, and a search without end fails on the step limit of
        // RunUntil.
        for (var seed = 0; seed < 100; seed++)
            Assert.InRange(ChosenSize(new(seed) { MaxSize = 1400, Loss = 0.3, Delay = delay }), 96, 1400);
    }

    [Fact]
    public void Six_thousand_messages_arrive_whole_and_in_order_whatever_the_path_does()
    {
        var path = new LossyPath { Loss = 0.1, Delay = 50, Jitter = 30, Doubled = 0.05 }.Connect();
        var random = new Random(2);
        var messages = Enumerable.Range(0, 6000).Select(_ => new byte[random.Next(1, 400)]).ToArray();
        foreach (var message in messages) random.NextBytes(message);
        var expected = messages.SelectMany(message => message).ToArray();
        var toServer = new List<byte>();
        var toClient = new List<byte>();
        var next = 0;

        // RunUntil calls this before each step, so it also does the sending: three messages each
        // way per millisecond, 6000 within 2000 steps.
        path.RunUntil(() =>
        {
            for (var count = 0; count < 3 && next < messages.Length; count++, next++)
            {
                Assert.True(path.Client.pushSend(messages[next], messages[next].Length));
                Assert.True(path.Server.pushSend(messages[next], messages[next].Length));
            }
            toServer.AddRange(LossyPath.Read(path.Server));
            toClient.AddRange(LossyPath.Read(path.Client));
            // Uses >= so that surplus bytes end the loop and fail the comparison below instead of
            // running into the limit.
            return toServer.Count >= expected.Length && toClient.Count >= expected.Length;
        });

        Assert.Equal(expected, toServer);
        Assert.Equal(expected, toClient);
    }

    /// <summary>What a player feels as a stutter: the slowest hundredth of the operations.</summary>
    [Fact]
    public void Of_a_hundred_small_messages_over_a_poor_path_99_arrive_within_130_ms()
    {
        const int Size = 100;
        var path = new LossyPath { Loss = 0.05, Delay = 25, Jitter = 4 }.Connect();
        var times = new List<uint>();
        var sentAt = new Queue<uint>();
        var received = 0;
        while (times.Count < 5000)
        {
            path.Client.pushSend(new byte[Size], Size);
            sentAt.Enqueue(path.Now);
            for (var ms = 0; ms < 50; ms++)
            {
                path.Run(1);
                received += LossyPath.Read(path.Server).Length;
                // Data arrives in order, so each 100 bytes complete the oldest message in the
                // queue. A remainder stays in received for the next pass.
                for (; received >= Size; received -= Size) times.Add(path.Now - sentAt.Dequeue());
            }
        }

        times.Sort();

        // Of 5000 sorted times this takes number 4950, so 49 may be slower. The lower bound is the
        // bare delay of the path, which no message can beat.
        Assert.InRange(times[times.Count * 99 / 100], 25u, 130u);
    }

    /// <summary>A player who returns to a battle gets all that was missed at once.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(40)]
    [InlineData(80)]
    public void A_narrow_link_gets_little_more_than_the_data(int kilobytesPerSecond)
    {
        const int Size = 300_000;
        var path = new LossyPath { Delay = 25, Rate = kilobytesPerSecond }.Connect();
        // Lets the rest of the handshake pass, so that the sum below covers only the transfer.
        path.Run(100);
        path.Sent.Clear();

        path.Server.pushSend(new byte[Size], Size);
        var received = 0;
        path.RunUntil(() => (received += LossyPath.Read(path.Client).Length) == Size);

        // Counts headers and resends too: at most 375,000 bytes for 300,000 of data. At 20 bytes a
        // millisecond the data alone takes 15 seconds, so needless resends would soon show.
        Assert.InRange(path.Sent.Where(sent => sent.Sender == path.Server).Sum(sent => sent.Bytes.Length), Size, Size * 5 / 4);
    }

    [Fact]
    public void A_silent_other_end_is_given_up_after_a_minute_and_an_idle_one_is_not()
    {
        var path = new LossyPath().Connect();
        path.Run(300_000);
        Assert.Equal(RS_CONNECTED, path.Client.state);

        // Stops only what is sent from now on; datagrams already underway still arrive. The end
        // must then come between 59 and 69 seconds later.
        path.Passes = _ => false;
        path.Run(59_000);
        Assert.Equal(RS_CONNECTED, path.Client.state);
        path.Run(10_000);

        Assert.Equal(RS_CLOSED, path.Client.state);
        Assert.Equal([RE_CONNECTED, RE_DISCONNECT], LossyPath.Events(path.Client));
    }

    [Fact]
    public void A_handshake_without_answer_fails_after_five_seconds()
    {
        var path = new LossyPath { Passes = _ => false };
        path.Run(5100);

        Assert.Equal([RE_CONNECT_FAILED], LossyPath.Events(path.Client));
        // Sent records datagrams before Passes drops them, so these are the client's five
        // attempts.
        Assert.Equal(5, path.Sent.Count);
    }

    [Theory]
    [InlineData(1, Nobody)]
    [InlineData(0, Server)]
    public void A_server_that_has_forgotten_the_link_makes_the_client_connect_anew(byte mode, string header)
    {
        var path = new LossyPath().Connect();
        path.Sent.Clear();

        // Wrong serial, then what the client itself wrote to that server.
        path.Client.pushRecv(Convert.FromHexString("460000005B00000063" + mode.ToString("X2")));
        Assert.Equal(RS_CONNECTED, path.Client.state);
        // Kind 0x63 is the reset, and the byte after it decides how the new request is addressed:
        // 1 forgets the server's numbers, 0 keeps them.
        path.Client.pushRecv(Convert.FromHexString("460000005A00000063" + mode.ToString("X2")));
        path.Run(1);

        Assert.Equal([RE_CONNECTED, RE_RESET], LossyPath.Events(path.Client));
        AssertBytes([header + "01" + Client], path.Sent);
    }

    [Fact]
    public void A_message_that_can_never_be_read_closes_the_link()
    {
        var path = new LossyPath().Connect();
        // Number 0 is marked as having one more fragment to follow, number 1 as the last. Each
        // holds 0x044C = 1100 bytes, so the message is complete with 2200.
        static byte[] Fragment(int number) =>
            [.. Hex.Bytes($"{Client} 09 51 {1 - number:X2} 0001 00000000 {number:X2}000000 00000000 4C040000"), .. new byte[1100]];

        path.Client.pushRecv(Fragment(0));
        path.Client.pushRecv(Fragment(1));

        Assert.Empty(LossyPath.Read(path.Client));
        Assert.Equal([RE_CONNECTED, RE_DISCONNECT], LossyPath.Events(path.Client));
    }
}
