/*
 * Checks the bytes that NetSender hands to the transport, one call at a time. Messages pairs
 * expected hex with a call; the theory makes a new client, runs the call and compares the single
 * message sent. The serial is set to 100 first, which is why 64000000 stands in the messages that
 * carry one.
 */
namespace Skarn.Net.Tests.Protocol;

public class NetSenderTests
{
    /// <summary>
    /// Shared by the Rpc and Custom rows: a single Int32 of 5 travels as 0100 04 05000000, count,
    /// kind and value.
    /// </summary>
    static readonly VarList Args = new();

    static NetSenderTests() => Args.AddInt32(5);

    /// <summary>
    /// FirstShake sends the low byte, so 256 becomes 00. World chat leaves the receiver out, and
    /// frameData([1, 2, 3], 1, 2) takes two bytes from index 1.
    /// </summary>
    public static TheoryData<string, Func<NetClient.NetSender, bool>> Messages => new()
    {
        { "02 01", sender => sender.FirstShake(1) },
        { "02 00", sender => sender.FirstShake(256) },
        { "03 01000000'a' 02000000'pw' 01000000'i' 01000000'c' 07000000", sender => sender.Login("a", "pw", "i", "c", 7) },
        { "03 01000000'a' 02000000'pw' 01000000'i' 01000000'c' 07000000 03000000'1.2'", sender => sender.Login("a", "pw", "i", "c", 7, "1.2") },
        { "09 64000000 0200 0300000000000000 0100 04 05000000", sender => sender.Rpc(2, 3, Args) },
        { "0A 64000000 00 02000000'hi' 01000000'b'", sender => sender.Chat(NetClient.ChatType.whisper, "hi", "b") },
        { "0A 64000000 01 02000000'hi'", sender => sender.Chat(NetClient.ChatType.world, "hi", "b") },
        { "0C 64000000 0900000000000000 FFFFFFFF", sender => sender.DialogResult(9, -1) },
        { "63 64000000 08 0100 04 05000000", sender => sender.Custom(8, Args) },
        { "14 00 03000000", sender => sender.selectHero(3) },
        { "14 01 03000000", sender => sender.selectSkin(3) },
        { "14 02 01", sender => sender.selectReady(true) },
        { "14 03 32000000", sender => sender.loadProgess(50) },
        { "14 04 01", sender => sender.loadFinish(true) },
        { "14 0A 02000000 0203", sender => sender.frameData([1, 2, 3], 1, 2) },
        { "14 0A 00000000", sender => sender.frameData([], 0, 0) },
        { "14 0B 01000000'r'", sender => sender.frameResult("r") },
        { "14 0C 04000000 01000000'r'", sender => sender.frameStepResult(4, "r") },
        { "14 0D 05000000 09000000", sender => sender.requestFrame(5, 9) },
        { "14 14", sender => sender.leaveBattle() },
        { "14 15 01000000'b'", sender => sender.praise("b") },
    };

    /// <summary>
    /// Delegates cannot be serialized for test discovery, so the rows are made when the test runs.
    /// </summary>
    [Theory]
    [MemberData(nameof(Messages), DisableDiscoveryEnumeration = true)]
    public void Messages_have_these_bytes(string expected, Func<NetClient.NetSender, bool> send)
    {
        var client = new TestClient();
        client.Net.MsgSerial = 100;

        Assert.True(send(client.Net.Sender));

        Assert.Equal(Convert.ToHexString(Hex.Bytes(expected)), Convert.ToHexString(Assert.Single(client.Server.Sent)));
    }

    [Fact]
    public void A_message_too_long_for_a_frame_is_refused()
    {
        var client = new TestClient();
        // The refusal is a false and not an exception; half as many characters pass.
        Assert.False(client.Net.Sender.frameResult(new('x', 0x200000)));
        Assert.True(client.Net.Sender.frameResult(new('x', 0x100000)));
    }
}
