/*
 * Drives a NetClient through a test transport and a clock that the tests advance, and checks
 * connection events, idle messages, compression and the coding of bodies. The tests call Report
 * and Receive on _client.Server as a transport would; the client holds back what it is told until
 * Net.Update, which runs the handlers that fill _heard. Battle frames go straight to frameReceiver
 * instead. Connect puts a new transport in _client.Server, so a test that needs the old one must
 * keep it.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Skarn.Net.Tests.Protocol;

public class NetClientTests
{
    readonly TestClient _client = new();
    readonly List<string> _heard = [];

    public NetClientTests()
    {
        var net = _client.Net;
        net.OnConnected += (_, _) => _heard.Add("connected");
        net.OnConnectFailed += (_, error) => _heard.Add("connect failed " + error);
        net.OnDisconnected += (_, _) => _heard.Add("disconnected");
        net.OnError += (_, error) => _heard.Add("error " + error);
        net.OnReset += (_, _) => _heard.Add("reset");
        net.Receiver.OnError += (_, error) => _heard.Add("server says " + error.message);
        net.Receiver.OnFrame += (_, frame) => _heard.Add("frame " + frame.frame);
    }

    const string Banned = "0E 01000000 06000000 'banned'";

    [Fact]
    public void The_last_words_of_a_server_are_heard_after_its_end()
    {
        _client.Server.Report.OnSockConnected();
        _client.Server.Receive(Banned);
        _client.Server.Report.OnSockDisconnected();
        // The transport is cleared and sending refused at once, but the handlers wait for Update.
        Assert.Empty(_heard);
        Assert.True(_client.Server.Cleared);
        Assert.False(_client.Net.Sender.leaveBattle());

        _client.Net.Update();

        // The ban came in before the disconnection but is heard last: connection events are handed
        // out ahead of messages.
        Assert.Equal(["connected", "disconnected", "server says banned"], _heard);
    }

    [Fact]
    public void A_new_connection_hears_nothing_of_the_old_one()
    {
        var old = _client.Server;
        old.Receive(Banned);
        old.Report.OnSockError(5, "broken");
        // Connect throws away what still waits from the old transport. Its later reports are
        // ignored and must not clear the new one.
        _client.Net.Connect("127.0.0.1", 1);
        old.Report.OnSockConnectFailed("too late");
        old.Report.OnSockConnected();
        old.Receive(Banned);
        _client.Net.Update();

        Assert.Empty(_heard);
        Assert.False(_client.Server.Cleared);
        Assert.True(_client.Net.Sender.leaveBattle());
        _client.Server.Report.OnSockConnected();
        _client.Net.Update();
        Assert.Equal(["connected"], _heard);
    }

    [Fact]
    public void A_program_does_not_wait_for_a_server_that_is_gone()
    {
        // Leave waits by the clock, so it runs on another thread while this one advances the clock
        // by 100 a turn.
        var leaving = Task.Run(_client.Net.Leave);
        Patience.Until(() =>
        {
            _client.Clock.Advance(100);
            return leaving.IsCompleted;
        });
        Assert.True(_client.Server.Cleared);
    }

    [Fact]
    public void An_address_must_be_numeric()
    {
        var net = new NetClient();
        Assert.Throws<FormatException>(() => net.Connect("example.org", 1));
        Assert.Null(net.Net);
    }

    [Fact]
    public void Idle_messages_measure_the_ping_and_do_not_care_about_the_date()
    {
        _client.Net.needPing = true;
        _client.Net.Update();
        _client.Net.Update();
        var idle = Assert.Single(_client.Server.Sent);
        Assert.Equal(9, idle.Length);
        // Behind the type byte stands the local time as a count of days; a millionth of a day is
        // under a tenth of a second.
        Assert.Equal(43832.127836, BinaryPrimitives.ReadDoubleLittleEndian(idle.AsSpan(1)), 6);

        _client.Clock.Advance(40);
        // The answer repeats the idle message and adds the server's time, here zero. The ping is
        // the 40 ms since the repeated time, with one allowed for rounding.
        _client.Server.Receive([.. idle, .. new byte[8]]);
        Assert.InRange(_client.Net.ping, 39, 40);

        _client.Clock.Date = _client.Clock.Date.AddHours(-1);
        // 40 + 1960 is exactly 2000 ms since the first message, still too soon; 2001 is enough,
        // though the date went back an hour.
        _client.Clock.Advance(1960);
        _client.Net.Update();
        Assert.Single(_client.Server.Sent);
        _client.Clock.Advance(1);
        _client.Net.Update();
        Assert.Equal(2, _client.Server.Sent.Count);

        _client.Server.Report.OnSockReset();
        _client.Clock.Advance(5000);
        _client.Net.Update();
        _client.Clock.Advance(5000);
        _client.Net.Update();
        Assert.Equal(3, _client.Server.Sent.Count);
    }

    [Fact]
    public void A_server_that_falls_silent_counts_as_gone()
    {
        _client.Net.needPing = true;
        Wait(5);
        Assert.True(_client.Net.isSilent);
        _client.Server.Receive("32 01000000");      // anything it says will do
        // These updates fall 0 to 5005 ms after the server spoke and find it alive. One of the
        // next two, at 6006 and 7007, must raise the error, and the 60 after them add none.
        Wait(6);
        Assert.Empty(_heard);

        Wait(2);
        Assert.StartsWith("error ", Assert.Single(_heard));
        Assert.True(_client.Server.Cleared);
        Wait(60);
        Assert.Single(_heard);

        void Wait(int seconds)
        {
            for (; seconds > 0; seconds--)
            {
                _client.Net.Update();
                _client.Clock.Advance(1001);
            }
        }
    }

    sealed class Frames : IFrameReceiver
    {
        public readonly List<string> Received = [];

        public override bool Input(byte[] data, int start, int length)
        {
            Received.Add(Convert.ToHexString(data, start, length));
            return true;
        }
    }

    [Fact]
    public void Battle_frames_do_not_wait_for_the_main_thread()
    {
        var frames = new Frames();
        // No receiver is set yet, so this frame is not delivered, then or later.
        _client.Server.Receive("32 01000000");
        _client.Net.frameReceiver = frames;

        _client.Server.Receive("32 02000000");
        Assert.Equal(["3202000000"], frames.Received);
        _client.Net.Update();
        Assert.Empty(_heard);
    }

    /// <summary>The announced length, then a zlib stream.</summary>
    static byte[] Compress(byte[] body, int announced)
    {
        using var stream = new MemoryStream();
        stream.Write([0, 0, 0, 0]);
        // Disposing zlib writes its last bytes, so it must come before ToArray; the true keeps the
        // stream open for that. The four zeros hold the place of the length.
        using (var zlib = new ZLibStream(stream, CompressionLevel.Fastest, true)) zlib.Write(body);
        var compressed = stream.ToArray();
        BinaryPrimitives.WriteInt32BigEndian(compressed, announced);
        return compressed;
    }

    [Fact]
    public void Compressed_bodies_are_inflated_if_they_are_what_they_claim_to_be()
    {
        var text = new string('x', 100_000);
        var body = Hex.Bytes($"0E 01000000 A0860100 '{text}'");

        _client.Server.Receive(Compress(body, body.Length), true);
        _client.Server.Receive(Compress(body, body.Length + 1), true);      // shorter than it claims
        _client.Net.Update();
        Assert.Equal(["server says " + text], _heard);

        // A negative length, or one a byte over 64 MiB, is refused with an exception, while the
        // body that came out too short was dropped quietly.
        Assert.Throws<InvalidDataException>(() => _client.Server.Receive(Compress(body, -1), true));
        Assert.Throws<InvalidDataException>(() => _client.Server.Receive(Compress(body, 0x4000001), true));
    }

    [Fact]
    public void More_messages_than_can_wait_end_the_connection_and_none_is_lost_silently()
    {
        var body = new byte[0x1FFFFF];
        body[0] = (byte)ServerMessage.custom;
        // Without an Update the bodies pile up. 31 of them, 65,011,681 bytes, must fit; the 32nd
        // makes 67,108,832 and the 33rd 69,205,983, and one of these two must be refused.
        for (var count = 0; count < 31; count++) _client.Server.Receive(body);
        Assert.Throws<InvalidDataException>(() =>
        {
            _client.Server.Receive(body);
            _client.Server.Receive(body);
        });
    }

    [Theory]
    [InlineData(15)]
    [InlineData(16)]
    [InlineData(17)]
    public void Messages_are_coded_in_blocks_and_the_rest_with_the_key(int length)
    {
        var key = Enumerable.Range(0x10, 16).Select(part => (byte)part).ToArray();
        var coded = new byte[length];
        // A message of zeros makes the rest show the key: 15 bytes come out as the key's first 15,
        // and a 17th as 10, its first byte.
        Coding.Encode(new byte[length], coded, key);

        // One block of AES-128, made with openssl.
        const string Block = "B7AD78216C5569D6DA1AAB87F6DBC561";
        if (length < 16) Assert.Equal(key[..length], coded);
        else Assert.Equal(Block + (length > 16 ? "10" : ""), Convert.ToHexString(coded));

        var message = new byte[length];
        Coding.Decode(coded, message, key);
        Assert.Equal(new byte[length], message);
    }

    [Fact]
    public void Each_direction_has_a_key_of_its_own()
    {
        var serverKey = "server's own key"u8.ToArray();
        NetClient.static_aes_key = serverKey;
        _client.Net.Encrypt = true;
        // The client has no key to send with until a shake brings one; static_aes_key decodes what
        // comes in.
        Assert.False(_client.Net.Sender.FirstShake(1));

        var shake = Hex.Bytes("02 00000000 10000000 'key from a shake' 05000000");
        var coded = new byte[shake.Length];
        Coding.Encode(shake, coded, serverKey);
        _client.Server.Receive(coded);
        _client.Net.Update();

        Assert.True(_client.Net.Sender.FirstShake(1));
        // Two bytes are less than a block, so 02 01 is XORed with the first two letters of the new
        // key.
        Assert.Equal([0x02 ^ (byte)'k', 0x01 ^ (byte)'e'], _client.Server.Sent[^1]);
        // Reading MsgSerial moves it on: the shake's 5 first, then 6.
        Assert.Equal(5, _client.Net.MsgSerial);
        Assert.Equal(6, _client.Net.MsgSerial);
    }
}
