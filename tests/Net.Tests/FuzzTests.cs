/*
 * Throws mutated traffic at a reliable UDP link, at a server with a real player and at a client's
 * message reader. Conversation records genuine datagrams, Mutate damages copies of recorded or
 * hand-written messages, and the tests check that nothing unexpected is thrown and that ordinary
 * traffic still gets through. The class is constructed and disposed anew for each test, so the
 * generator starts from the same seed and the memory budget applies to one test alone.
 */
using System.Net;
using System.Net.Sockets;
using Skarn.Net.ReliableUdp;
using Skarn.Net.Tests.Protocol;
using Skarn.Net.Tests.ReliableUdp;
using Skarn.Net.Tests.Transport;

namespace Skarn.Net.Tests;

/// <summary>Broken and hostile input, 10,000 pieces at a time. Nobody fails, hangs or hoards, and honest players notice nothing.</summary>
public sealed class FuzzTests : IDisposable
{
    const int Pieces = 10_000;

    readonly Random _random = new(3);
    /// <summary>
    /// The baseline from before the test: Dispose lets the heap grow by at most 32 &lt;&lt; 20, or
    /// 33,554,432 bytes, and shrink freely.
    /// </summary>
    readonly long _memory = GC.GetTotalMemory(true);

    public void Dispose() => Assert.InRange(GC.GetTotalMemory(true) - _memory, long.MinValue, 32 << 20);

    /// <summary>
    /// Spares the first keep bytes, which must exist. One piece in eight gets a random length, and
    /// up to five bytes among the next 40 are overwritten: with keep 9 and 500 bytes, indexes 9 to
    /// 48. The range copies the array, so the recorded bytes can be drawn again undamaged.
    /// </summary>
    byte[] Mutate(byte[] bytes, int keep = 0)
    {
        var length = _random.Next(8) == 0 ? _random.Next(keep, bytes.Length + 1) : bytes.Length;
        var mutated = bytes[..length];
        for (var count = _random.Next(6); count > 0 && length > keep; count--)
        {
            mutated[_random.Next(keep, Math.Min(length, keep + 40))] = _random.Next(3) switch
            {
                0 => 0,
                1 => 255,
                _ => (byte)_random.Next(256),
            };
        }
        return mutated;
    }

    /// <summary>Everything that two ends say to each other in a short life.</summary>
    static LossyPath Conversation()
    {
        var path = new LossyPath { Loss = 0.2, MaxSize = 1300 }.Connect();
        for (var count = 0; count < 20; count++)
        {
            path.Client.pushSend(new byte[500], 500);
            path.Server.pushSend(new byte[500], 500);
            path.Run(20);
        }
        path.Run(7000);
        path.Client.disconnect();
        path.Run(1000);
        return path;
    }

    [Fact]
    public void A_link_survives_whatever_its_other_end_says()
    {
        var heard = Conversation().Sent.ConvertAll(sent => sent.Bytes);
        var path = new LossyPath();
        for (var count = 0; count < Pieces; count++)
        {
            // Mutated bytes may close an end; without a fresh pair the remaining pieces would meet
            // a dead link.
            if (path.Client.state == RUDP_STATE.RS_CLOSED || path.Server.state == RUDP_STATE.RS_CLOSED) path = new();
            if (count % 3 == 0) path.Run(_random.Next(40));
            var bytes = heard[_random.Next(heard.Count)];
            // The header stays as a rule, or nearly all would be dropped unread.
            (bytes[0] == 1 ? path.Client : path.Server).pushRecv(Mutate(bytes, _random.Next(10) == 0 ? 0 : 9));
            LossyPath.Read(path.Client);
            LossyPath.Read(path.Server);
            LossyPath.Events(path.Client);
            // The recorded datagrams come from another path, so only this path's own record is
            // dropped, which would otherwise grow round by round.
            path.Sent.Clear();
        }
    }

    [Fact]
    public void Strangers_do_not_disturb_the_players_of_a_server()
    {
        var datagrams = Conversation().Sent.ConvertAll(sent => sent.Bytes);
        using var server = new TestServer();
        var player = new NetClient { NetType = NetType.Udp };
        player.Connect("127.0.0.1", server.Port(NetType.Udp));
        Patience.Until(() =>
        {
            server.Update();
            return server.Clients is [{ Heard.Count: 1 }];
        });
        using var stranger = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        stranger.Connect(IPAddress.Loopback, server.Port(NetType.Udp));

        var sent = 0;
        for (var count = 0; count < Pieces; count++)
        {
            stranger.Send(count % 10 == 0 ? [] : Mutate(datagrams[_random.Next(datagrams.Count)]));
            if (count % 20 != 0) continue;
            server.Update();
            // Rounds 0, 20, 40 and so on make 500 attempts, the upper bound below. The number sent
            // is the count of accepted sends, so a refused number is tried again and the server
            // must see 0, 1, 2 without gaps.
            if (player.Sender.selectHero(sent)) sent++;
        }
        Patience.Until(() =>
        {
            server.Update();
            return server.Clients[0].Frames.Count == sent;
        });

        Assert.InRange(sent, 400, 500);
        // The number starts behind two bytes, 14 and 00.
        Assert.Equal(Enumerable.Range(0, sent), server.Clients[0].Frames.Select(frame => BitConverter.ToInt32(frame, 2)));
        Assert.Single(server.Clients);
        player.Clear();
    }

    [Fact]
    public void A_client_survives_whatever_a_server_says()
    {
        // A four-byte big-endian length goes before each body. Only its last byte is set, so a
        // body must stay below 256 bytes.
        var frames = new[]
        {
            "00 0000000000000000 0000000000000000", "02 01000000'1' 02000000'ab' 09000000",
            "03 01 0000000000006940 0100 02000000'hp' 04 0100 03000000'bag' 02 08 04 02000000'me' 01000000'p' 0100 0000 64000000 0100 0000 0100 01000000'a' 01000000",
            "1E 02000000'me' 0100 0000 32000000", "1F 02000000'me' 0000 0100 0100 01000000'b' 02000000", "20 02000000'me' 0000 0000",
            "21 02000000'me' 0000 0100 0000 01000000'c' 03000000", "22 02000000'me' 0000 01 09000000", "23 02000000'me' 0000 0100 0000 01 05000000",
            "63 05 0200 04 2A000000 0A 0100000002000000", "0B 01 01000000't' 0200 02 07 08 01000000'z'", "0C 0700000000000000 00000000 00000000 00000000 0100 01000000'x'",
        }.Select(body => Hex.Bytes(body)).Select(body => (byte[])[0, 0, 0, (byte)body.Length, .. body]).ToArray();
        var standardError = Console.Error;
        Console.SetError(TextWriter.Null);
        var client = new TestClient();
        for (var count = 0; count < Pieces; count++)
        {
            var frame = Mutate(frames[_random.Next(frames.Length)], _random.Next(10) == 0 ? 0 : 4);
            try
            {
                // InvalidDataException and ArgumentException count as a refusal; another exception
                // fails the test.
                client.Server.Report.TryReceive(frame, frame.Length);
            }
            catch (Exception e) when (e is InvalidDataException or ArgumentException)
            {
                // What a transport makes of it.
                client.Server.Report.OnSockError(-1, e.Message);
                client.Net.Connect("127.0.0.1", 1);
            }
            client.Net.Update();
        }
        Console.SetError(standardError);

        // Subscribed only now, so the count is of the one undamaged entry message that follows.
        var heard = 0;
        client.Net.Receiver.OnEntryGame += (_, _) => heard++;
        client.Server.Report.TryReceive(frames[2], frames[2].Length);
        client.Net.Update();
        Assert.Equal(1, heard);
    }
}
