using System.Buffers.Binary;

namespace Skarn.Net.ReliableUdp;

/// <summary>One datagram: who it is for, what it is, and the payload. Pooled.</summary>
sealed class Package
{
    public const int HeaderSize = 9;
    public const int MaxSize = 1472;        // what an Ethernet frame has room for

    public readonly byte[] buffer = new byte[MaxSize];
    public int dataLength;

    public Span<byte> payload => buffer.AsSpan(HeaderSize, dataLength - HeaderSize);

    public static Package create(PackageHeader header, int payloadLength)
    {
        var package = Pool<Package>.getData();
        package.dataLength = HeaderSize + payloadLength;
        header.Write(package.buffer);
        return package;
    }

    public void destroy() => Pool<Package>.releaseData(this);
}

/// <summary>The identity of the receiving end, and the kind of message.</summary>
readonly record struct PackageHeader(uint index, uint serial, RUDP_MESSAGE_TYPE id)
{
    public static PackageHeader Read(ReadOnlySpan<byte> datagram) => new(
        BinaryPrimitives.ReadUInt32LittleEndian(datagram),
        BinaryPrimitives.ReadUInt32LittleEndian(datagram[4..]),
        (RUDP_MESSAGE_TYPE)datagram[8]);

    public void Write(Span<byte> datagram)
    {
        BinaryPrimitives.WriteUInt32LittleEndian(datagram, index);
        BinaryPrimitives.WriteUInt32LittleEndian(datagram[4..], serial);
        datagram[8] = (byte)id;
    }
}
