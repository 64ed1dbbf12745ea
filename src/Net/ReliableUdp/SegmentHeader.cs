using System.Buffers.Binary;

namespace Skarn.Net.ReliableUdp;

/// <summary>The 20 bytes in front of every segment's data, little-endian.</summary>
struct SegmentHeader
{
    public const int Size = 20;

    public SegmentCommand cmd;
    public byte frg;        // segments of the same message that still follow
    public ushort wnd;      // how many segments the sender has room for
    public uint ts;         // the sender's clock; an ack returns that of the segment it answers
    public uint sn;
    public uint una;        // everything below has reached the sender
    public int len;

    public static SegmentHeader Read(ReadOnlySpan<byte> bytes) => new()
    {
        cmd = (SegmentCommand)bytes[0],
        frg = bytes[1],
        wnd = BinaryPrimitives.ReadUInt16LittleEndian(bytes[2..]),
        ts = BinaryPrimitives.ReadUInt32LittleEndian(bytes[4..]),
        sn = BinaryPrimitives.ReadUInt32LittleEndian(bytes[8..]),
        una = BinaryPrimitives.ReadUInt32LittleEndian(bytes[12..]),
        len = BinaryPrimitives.ReadInt32LittleEndian(bytes[16..]),
    };

    public readonly void Write(Span<byte> bytes)
    {
        bytes[0] = (byte)cmd;
        bytes[1] = frg;
        BinaryPrimitives.WriteUInt16LittleEndian(bytes[2..], wnd);
        BinaryPrimitives.WriteUInt32LittleEndian(bytes[4..], ts);
        BinaryPrimitives.WriteUInt32LittleEndian(bytes[8..], sn);
        BinaryPrimitives.WriteUInt32LittleEndian(bytes[12..], una);
        BinaryPrimitives.WriteInt32LittleEndian(bytes[16..], len);
    }
}

enum SegmentCommand : byte
{
    Push = 81,
    Ack = 82,
    AskWindow = 83,
    TellWindow = 84,
}
