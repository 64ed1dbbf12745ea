using System.Buffers.Binary;

namespace Skarn.Net;

/// <summary>Puts a 4-byte big-endian length in front of every message, whose highest bit is left to the owner.</summary>
public abstract class INetBinaryHooker : INetHooker
{
    protected const int Flag = int.MinValue;
    const int HeaderSize = 4;
    const int MaxLength = 0x1FFFFF;

    /// <summary>The longest message that may arrive: so much is collected for the other end before it has said anything.</summary>
    protected virtual int MaxReceived => MaxLength;

    /// <summary>So many messages are heard in a pass. The others wait for the next.</summary>
    protected virtual int MostInPass => int.MaxValue;

    public override int getSendDataLength(int len) => CheckLength(len, MaxLength) + HeaderSize;

    public override int genSendData(byte[] data, int len, byte[] dst)
    {
        BinaryPrimitives.WriteInt32BigEndian(dst, len);
        data.AsSpan(0, len).CopyTo(dst.AsSpan(HeaderSize));
        return len + HeaderSize;
    }

    public override int TryReceive(byte[] data, int len)
    {
        var consumed = 0;
        for (var heard = 0; heard < MostInPass && len - consumed >= HeaderSize; heard++)
        {
            var header = BinaryPrimitives.ReadInt32BigEndian(data.AsSpan(consumed));
            var size = CheckLength(header & ~Flag, MaxReceived);
            if (len - consumed - HeaderSize < size) break;
            if (size > 0) OnSockReceived(data, consumed + HeaderSize, header);
            consumed += HeaderSize + size;
        }
        return consumed;
    }

    static int CheckLength(int len, int max) => len <= max ? len : throw new InvalidDataException("msg len failed." + len);
}
