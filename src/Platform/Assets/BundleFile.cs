using System.Buffers.Binary;
using System.IO.Compression;

namespace Skarn.Platform;

/// <summary>One asset as it lies in a bundle. The class is a name that <see cref="AssetTypes"/> knows.</summary>
public sealed record BundleEntry(string Name, string TypeName, ReadOnlyMemory<byte> Payload);

/// <summary>
/// The form of a bundle file: "SKB1", the hash of all that follows, then, deflated, the number of assets, for each its
/// name, class and length, and last all payloads.
/// </summary>
public static class BundleFile
{
    const int HashStart = 4;
    const int BodyStart = HashStart + 16;

    static ReadOnlySpan<byte> Mark => "SKB1"u8;

    public static byte[] Write(IReadOnlyCollection<BundleEntry> entries)
    {
        var file = new MemoryStream();
        file.Write(new byte[BodyStart]);
        using (var body = new BinaryWriter(new DeflateStream(file, CompressionLevel.Fastest, leaveOpen: true)))
        {
            body.Write(entries.Count);
            foreach (var entry in entries)
            {
                body.Write(entry.Name);
                body.Write(entry.TypeName);
                body.Write(entry.Payload.Length);
            }
            foreach (var entry in entries) body.Write(entry.Payload.Span);
        }
        var bytes = file.ToArray();
        Mark.CopyTo(bytes);
        BinaryPrimitives.WriteUInt128LittleEndian(bytes.AsSpan(HashStart), ContentHash.Of(bytes.AsSpan(BodyStart)));
        return bytes;
    }

    /// <summary>Throws an <see cref="InvalidDataException"/> when the file is cut or altered.</summary>
    public static BundleEntry[] Read(byte[] file)
    {
        if (file.Length < BodyStart || !file.AsSpan().StartsWith(Mark)) throw new InvalidDataException("this is no bundle file");
        if (BinaryPrimitives.ReadUInt128LittleEndian(file.AsSpan(HashStart)) != ContentHash.Of(file.AsSpan(BodyStart)))
            throw new InvalidDataException("the bundle file is cut or altered");

        var body = new MemoryStream();
        using (var packed = new DeflateStream(new MemoryStream(file, BodyStart, file.Length - BodyStart), CompressionMode.Decompress)) packed.CopyTo(body);
        body.Position = 0;
        var reader = new BinaryReader(body);
        var heads = new (string Name, string TypeName, int Length)[reader.ReadInt32()];
        for (var i = 0; i < heads.Length; i++) heads[i] = (reader.ReadString(), reader.ReadString(), reader.ReadInt32());

        var start = (int)body.Position;
        return Array.ConvertAll(heads, head =>
        {
            var payload = body.GetBuffer().AsMemory(start, head.Length);
            start += head.Length;
            return new BundleEntry(head.Name, head.TypeName, payload);
        });
    }
}
