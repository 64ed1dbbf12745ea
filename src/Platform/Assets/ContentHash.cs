using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Skarn.Platform;

/// <summary>The 128 bits by which the manifest knows a bundle file.</summary>
public static class ContentHash
{
    public static UInt128 Of(ReadOnlySpan<byte> file)
    {
        Span<byte> hash = stackalloc byte[SHA256.HashSizeInBytes];
        SHA256.HashData(file, hash);
        return BinaryPrimitives.ReadUInt128BigEndian(hash);
    }
}
