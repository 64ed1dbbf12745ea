using System.Buffers.Binary;
using System.IO.Compression;

namespace Skarn.Server;

/// <summary>Compresses and codes what leaves the server, and decodes what arrives.</summary>
/// <param name="key">Of all messages to clients; none for a server that codes nothing.</param>
sealed class Codec(byte[]? key)
{
    const int WorthCompressing = 512;

    readonly MemoryStream _compressed = new();
    byte[] _decoded = new byte[0x1000];

    public Packet Seal(ReadOnlySpan<byte> message)
    {
        var compresses = message.Length >= WorthCompressing;
        if (compresses) message = Compress(message);
        var body = new byte[message.Length];
        if (key == null) message.CopyTo(body);
        else Coding.Encode(message, body, key);
        return new(body, compresses);
    }

    /// <summary>The length, then what a zlib stream consists of.</summary>
    ReadOnlySpan<byte> Compress(ReadOnlySpan<byte> message)
    {
        Span<byte> length = stackalloc byte[sizeof(int)];
        BinaryPrimitives.WriteInt32BigEndian(length, message.Length);
        _compressed.SetLength(0);
        _compressed.Write(length);
        using (var stream = new ZLibStream(_compressed, CompressionLevel.Fastest, leaveOpen: true)) stream.Write(message);
        return _compressed.GetBuffer().AsSpan(0, (int)_compressed.Length);
    }

    /// <summary>Opens a client's message for reading. The next one overwrites it.</summary>
    public void Open(LoadArchive reader, byte[] data, int start, int length, byte[] clientKey)
    {
        if (key == null)
        {
            reader.SetData(data, start, length);
            return;
        }
        if (_decoded.Length < length) _decoded = new byte[Math.Max(length, 2 * _decoded.Length)];
        Coding.Decode(data.AsSpan(start, length), _decoded, clientKey);
        reader.SetData(_decoded, 0, length);
    }
}
