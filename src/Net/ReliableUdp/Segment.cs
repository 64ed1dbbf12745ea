namespace Skarn.Net.ReliableUdp;

/// <summary>A piece of a message, from the moment it is sent or received until it is acknowledged or read.</summary>
sealed class Segment
{
    const int Capacity = 1472;

    public SegmentHeader header;
    public uint resendts;       // when it is sent again
    public uint rto;
    public int fastack;         // later segments that were acknowledged since it was last sent
    public int xmit;            // how often it was sent
    readonly byte[] bytes = new byte[Capacity];

    public ReadOnlySpan<byte> data => bytes.AsSpan(0, header.len);

    public static Segment createSegment(SegmentHeader header, ReadOnlySpan<byte> data)
    {
        if (data.Length > Capacity) throw new InvalidDataException("createSegment, invalidate size:" + data.Length);
        var segment = Pool<Segment>.getData();
        segment.header = header;
        segment.header.len = data.Length;
        segment.fastack = segment.xmit = 0;
        data.CopyTo(segment.bytes);
        return segment;
    }

    public void destroySegment() => Pool<Segment>.releaseData(this);
}
