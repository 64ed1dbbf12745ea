namespace Skarn.Net;

/// <summary>
/// The owner of a connection: hears what happens to it, on the network thread, and shapes its bytes. It must not block there.
/// After a failed connect, a disconnect or an error it clears the connection.
/// </summary>
public abstract class INetHooker
{
    public INet Net { get; internal set; } = null!;

    public abstract void OnSockConnected();
    public abstract void OnSockConnectFailed(string error_msg);
    public abstract void OnSockDisconnected();
    public abstract void OnSockError(int error_code, string error_msg);

    /// <summary>One whole frame. <paramref name="len"/> is its header, whose highest bit is a flag and not part of the length.</summary>
    public abstract void OnSockReceived(byte[] data, int start, int len);

    public abstract void OnSockSended(int size);

    /// <summary>The other end had lost the connection, which now begins anew. Bytes under way are lost.</summary>
    public abstract void OnSockReset();

    /// <summary>The size of a message once it is framed.</summary>
    public abstract int getSendDataLength(int len);

    public abstract int genSendData(byte[] data, int len, byte[] dst);

    /// <summary>Reports the whole frames at the front of the received bytes and gives the number of bytes they took.</summary>
    public abstract int TryReceive(byte[] data, int len);
}
