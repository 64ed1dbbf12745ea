/*
 * Packs bytes into gzip and unpacks them, wholly in memory.
 */
using System.IO.Compression;

namespace Skarn.Client;

public static class GZip
{
    public static byte[] CompressBytes(byte[] bytes)
    {
        var result = new MemoryStream();
        // Must be disposed before ToArray, as gzip writes its last block and checksum only then.
        using (var gzip = new GZipStream(result, CompressionLevel.Optimal)) gzip.Write(bytes);
        return result.ToArray();
    }

    public static byte[] Decompress(byte[] bytes)
    {
        using var gzip = new GZipStream(new MemoryStream(bytes), CompressionMode.Decompress);
        var result = new MemoryStream();
        gzip.CopyTo(result);
        return result.ToArray();
    }
}
