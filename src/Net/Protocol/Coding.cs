/*
 * Checks the length of a message and passes it to Code, which does both directions and writes into
 * the caller's target, at least as long as the source.
 */
using System.Security.Cryptography;

namespace Skarn.Net;

/// <summary>Codes messages: AES-CBC for the whole blocks, with the key as initialisation vector, and XOR for the bytes left over. Lengths do not change.</summary>
public static class Coding
{
    const int BlockSize = 16;
    const int MaxLength = 0x200000;

    public static void Encode(ReadOnlySpan<byte> message, Span<byte> coded, byte[] key)
    {
        if (message.Length > MaxLength) throw new InvalidOperationException("encode message failed, len too long");
        Code(message, coded, key, decode: false);
    }

    public static void Decode(ReadOnlySpan<byte> coded, Span<byte> message, byte[] key)
    {
        if (coded.Length > MaxLength) throw new InvalidOperationException("decode message failed, len too long");
        Code(coded, message, key, decode: true);
    }

    static void Code(ReadOnlySpan<byte> source, Span<byte> target, byte[] key, bool decode)
    {
        // Integer division rounds down to whole blocks: 37 bytes give 32 for AES and leave 5 for
        // the XOR.
        var blocks = source.Length / BlockSize * BlockSize;
        if (blocks > 0)
        {
            using var aes = Aes.Create();
            aes.Key = key;
            var vector = key.AsSpan(0, BlockSize);
            if (decode) aes.DecryptCbc(source[..blocks], vector, target, PaddingMode.None);
            else aes.EncryptCbc(source[..blocks], vector, target, PaddingMode.None);
        }
        // At most 15 bytes are left, so the index stays within the key's first block. XOR undoes
        // itself, so one line serves both directions.
        for (var index = blocks; index < source.Length; index++) target[index] = (byte)(source[index] ^ key[index - blocks]);
    }
}
