/*
 * Stands in for a real connection so that tests can read what the client wanted to send.
 */
using Skarn.Net;

namespace Skarn.Client.Tests;

/// <summary>A connection that keeps what is sent. Nobody answers.</summary>
sealed class TestConnection(INetHooker hooker) : INet(hooker)
{
    const int HeaderSize = 4;

    public List<byte[]> Sent { get; } = [];

    public override bool Connect(string addr, int port) => true;

    protected override bool Queue(byte[] framed, int len)
    {
        // The range makes a new array without the header, so a later reuse of the buffer can't
        // change what was kept.
        Sent.Add(framed[HeaderSize..len]);
        return true;
    }

    public override bool ThreadStart() => true;
    public override bool ThreadUpdate() => true;
    public override void ThreadEnd() { }
}
