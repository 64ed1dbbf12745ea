/*
 * Takes the place of a socket in tests: Receive hands a frame body straight to the hooker, and
 * each frame queued for sending lands in Sent.
 */
namespace Skarn.Net.Tests.Protocol;

/// <summary>A connection whose other end is the test.</summary>
sealed class TestConnection(INetHooker hooker) : INet(hooker)
{
    public readonly List<byte[]> Sent = [];
    readonly INetHooker _hooker = hooker;

    public bool Cleared => Closed;

    public override bool Connect(string addr, int port) => true;

    public INetHooker Report => _hooker;

    /// <summary>A whole frame arrives, given as hexadecimal text.</summary>
    public void Receive(string body) => Receive(Hex.Bytes(body));

    /// <summary>
    /// The sign bit of the length marks compression: 5 such bytes arrive as 0x80000005.
    /// </summary>
    public void Receive(byte[] body, bool compressed = false) => _hooker.OnSockReceived(body, 0, compressed ? body.Length | int.MinValue : body.Length);

    protected override bool Queue(byte[] framed, int len)
    {
        // Drops the four-byte frame header, so Sent holds bodies only.
        Sent.Add(framed[4..len]);
        return true;
    }

    public override bool ThreadStart() => true;
    public override bool ThreadUpdate() => true;
    public override void ThreadEnd() { }
}
