/*
 * Records each callback of a connection as a line in Heard, so that tests can compare whole
 * histories, and keeps the bytes of each frame in Frames as well. A failure, an error or a
 * disconnection also clears the connection.
 */
using System.Text;

namespace Skarn.Net.Tests.Transport;

/// <summary>An owner of a connection that writes down what it hears.</summary>
sealed class Listener : INetBinaryHooker
{
    public readonly List<string> Heard = [];
    public readonly List<byte[]> Frames = [];

    public int Most { private get; init; } = int.MaxValue;

    protected override int MostInPass => Most;

    /// <summary>Clears the connection after its end, as owners do.</summary>
    void End(string what)
    {
        Heard.Add(what);
        Net.Clear();
    }

    public override void OnSockConnected() => Heard.Add("connected");
    public override void OnSockConnectFailed(string error_msg) => End("connect failed");
    public override void OnSockDisconnected() => End("disconnected");
    /// <summary>
    /// Keeps only the first line of the message.
    /// </summary>
    public override void OnSockError(int error_code, string error_msg) => End($"error {error_code} {error_msg.Split('\r')[0]}");
    public override void OnSockReset() => Heard.Add("reset");
    public override void OnSockSended(int size) { }

    public override void OnSockReceived(byte[] data, int start, int len)
    {
        // The sign bit of len is a flag, not part of the length: 0x80000002 means two bytes,
        // written down as \"flagged\".
        Frames.Add(data[start..(start + (len & ~Flag))]);
        Heard.Add((len < 0 ? "flagged " : "") + Encoding.ASCII.GetString(Frames[^1]));
    }

    public void Send(string text) => Assert.True(Net.Send(Encoding.ASCII.GetBytes(text), text.Length));
}
