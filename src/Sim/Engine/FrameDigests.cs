/*
 * Computes MD5 for eight byte strings at once, with each element of a Vector256 working on its own
 * frame. Add copies and pads a state into the next free lane, and the eighth one sets off Digest.
 * GetLog digests a partly filled set first, so its text has all frames added since Clear. Digest
 * interleaves the lanes word by word and DigestBlock advances all of them by one block. The lanes
 * and the counter are shared without a lock, so calls must not overlap.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using System.Text;

namespace Skarn.Sim;

/// <summary>
/// The log of digests: a line with the MD5 of the state for each frame.
/// PERF: each step of MD5 waits for the one before, so eight frames go side by side. One by one they cost more than the frames themselves (EngineBenchmarks).
/// </summary>
sealed class FrameDigests
{
    /// <summary>
    /// Equals the number of 32-bit elements in a Vector256, and the lanes array must have as many
    /// entries.
    /// </summary>
    const int Lanes = 8;
    const int BlockSize = 64;
    const int BlockWords = BlockSize / sizeof(uint);

    /// <summary>
    /// One constant for each of the 64 steps, in step order: DigestBlock indexes them by its step
    /// counter.
    /// </summary>
    static readonly uint[] Sines =
    [
        0xd76aa478, 0xe8c7b756, 0x242070db, 0xc1bdceee, 0xf57c0faf, 0x4787c62a, 0xa8304613, 0xfd469501,
        0x698098d8, 0x8b44f7af, 0xffff5bb1, 0x895cd7be, 0x6b901122, 0xfd987193, 0xa679438e, 0x49b40821,
        0xf61e2562, 0xc040b340, 0x265e5a51, 0xe9b6c7aa, 0xd62f105d, 0x02441453, 0xd8a1e681, 0xe7d3fbc8,
        0x21e1cde6, 0xc33707d6, 0xf4d50d87, 0x455a14ed, 0xa9e3e905, 0xfcefa3f8, 0x676f02d9, 0x8d2a4c8a,
        0xfffa3942, 0x8771f681, 0x6d9d6122, 0xfde5380c, 0xa4beea44, 0x4bdecfa9, 0xf6bb4b60, 0xbebfbc70,
        0x289b7ec6, 0xeaa127fa, 0xd4ef3085, 0x04881d05, 0xd9d4d039, 0xe6db99e5, 0x1fa27cf8, 0xc4ac5665,
        0xf4292244, 0x432aff97, 0xab9423a7, 0xfc93a039, 0x655b59c3, 0x8f0ccc92, 0xffeff47d, 0x85845dd1,
        0x6fa87e4f, 0xfe2ce6e0, 0xa3014314, 0x4e0811a1, 0xf7537e82, 0xbd3af235, 0x2ad7d2bb, 0xeb86d391,
    ];

    /// <summary>The state of one frame, padded to whole blocks.</summary>
    sealed class Lane
    {
        public int frame;
        /// <summary>
        /// At least one block even before the first use, because Digest also reads lanes that hold
        /// no frame.
        /// </summary>
        public int blocks = 1;
        public byte[] text = new byte[BlockSize];
    }

    readonly StringBuilder log = new();
    readonly Lane[] lanes = [new(), new(), new(), new(), new(), new(), new(), new()];
    int waiting;

    public void Clear()
    {
        log.Clear();
        waiting = 0;
    }

    public void Add(int frame, ReadOnlySpan<byte> state)
    {
        var lane = lanes[waiting++];
        lane.frame = frame;
        // The padding needs at least 9 bytes, a marker and the 8-byte length. With 55 bytes of
        // state that gives 63 / 64 + 1 = 1 block, with 56 it gives 64 / 64 + 1 = 2.
        lane.blocks = (state.Length + sizeof(long)) / BlockSize + 1;
        var length = lane.blocks * BlockSize;
        // Twice the need, so a state that grows slowly doesn't allocate at each frame.
        if (lane.text.Length < length) lane.text = new byte[length * 2];

        state.CopyTo(lane.text);
        var padding = lane.text.AsSpan(state.Length, length - state.Length);
        // The buffer still has bytes of an earlier frame, which would otherwise enter the digest.
        padding.Clear();
        padding[0] = 0x80;
        // The length counts bits: 55 bytes are written as 440.
        BinaryPrimitives.WriteInt64LittleEndian(padding[^sizeof(long)..], state.Length * 8L);
        if (waiting == Lanes) Digest();
    }

    public string GetLog()
    {
        // With no frame waiting this adds nothing, so repeated calls return the same text.
        Digest();
        return log.ToString();
    }

    /// <summary>Writes the lines of the frames that wait.</summary>
    void Digest()
    {
        Span<uint> words = stackalloc uint[BlockWords * Lanes];
        Span<int> blocks = stackalloc int[Lanes];
        // An empty lane counts 0 blocks and so never takes part.
        for (var i = 0; i < Lanes; i++) blocks[i] = i < waiting ? lanes[i].blocks : 0;

        var a = Vector256.Create(0x67452301u);
        var b = Vector256.Create(0xefcdab89u);
        var c = Vector256.Create(0x98badcfeu);
        var d = Vector256.Create(0x10325476u);
        for (var block = 0; ; block++)
        {
            // A lane that has ended keeps its digest, whatever is read for it.
            var goesOn = Vector256.GreaterThan(Vector256.Create<int>(blocks), Vector256.Create(block)).AsUInt32();
            if (goesOn == Vector256<uint>.Zero) break;
            for (var i = 0; i < Lanes; i++)
            {
                // A lane that has ended reads its last block again, which keeps the slice inside
                // its buffer.
                var text = MemoryMarshal.Cast<byte, uint>(lanes[i].text.AsSpan(Math.Min(block, lanes[i].blocks - 1) * BlockSize, BlockSize));
                // Word 3 of lane 2 lands at 3 * 8 + 2 = 26, so each vector holds the same word of
                // all lanes.
                for (var word = 0; word < BlockWords; word++) words[word * Lanes + i] = text[word];
            }
            DigestBlock(MemoryMarshal.Cast<uint, Vector256<uint>>(words), goesOn, ref a, ref b, ref c, ref d);
        }

        for (var i = 0; i < waiting; i++)
            log.Append($"{lanes[i].frame}:{Convert.ToHexStringLower(MemoryMarshal.AsBytes<uint>([a[i], b[i], c[i], d[i]]))}\n");
        waiting = 0;
    }

    static void DigestBlock(ReadOnlySpan<Vector256<uint>> words, Vector256<uint> goesOn,
        ref Vector256<uint> sumA, ref Vector256<uint> sumB, ref Vector256<uint> sumC, ref Vector256<uint> sumD)
    {
        // Works on copies, since the old sums are needed for the addition at the end.
        var (a, b, c, d) = (sumA, sumB, sumC, sumD);
        // Each pass does four steps, and the variables change roles instead of being moved.
        for (var i = 0; i < 16; i += 4)
        {
            a = b + Rotate(a + words[i] + Vector256.Create(Sines[i]) + (d ^ (b & (c ^ d))), 7);
            d = a + Rotate(d + words[i + 1] + Vector256.Create(Sines[i + 1]) + (c ^ (a & (b ^ c))), 12);
            c = d + Rotate(c + words[i + 2] + Vector256.Create(Sines[i + 2]) + (b ^ (d & (a ^ b))), 17);
            b = c + Rotate(b + words[i + 3] + Vector256.Create(Sines[i + 3]) + (a ^ (c & (d ^ a))), 22);
        }
        for (var i = 16; i < 32; i += 4)
        {
            // The two masked terms have no bit in common, so adding them equals an OR. The word
            // index runs 1, 6, 11, 0 in the first pass.
            a = b + Rotate(a + words[(5 * i + 1) % 16] + Vector256.Create(Sines[i]) + (c & ~d) + (b & d), 5);
            d = a + Rotate(d + words[(5 * i + 6) % 16] + Vector256.Create(Sines[i + 1]) + (b & ~c) + (a & c), 9);
            c = d + Rotate(c + words[(5 * i + 11) % 16] + Vector256.Create(Sines[i + 2]) + (a & ~b) + (d & b), 14);
            b = c + Rotate(b + words[5 * i % 16] + Vector256.Create(Sines[i + 3]) + (d & ~a) + (c & a), 20);
        }
        for (var i = 32; i < 48; i += 4)
        {
            a = b + Rotate(a + words[(3 * i + 5) % 16] + Vector256.Create(Sines[i]) + (b ^ c ^ d), 4);
            d = a + Rotate(d + words[(3 * i + 8) % 16] + Vector256.Create(Sines[i + 1]) + (a ^ b ^ c), 11);
            c = d + Rotate(c + words[(3 * i + 11) % 16] + Vector256.Create(Sines[i + 2]) + (d ^ a ^ b), 16);
            b = c + Rotate(b + words[(3 * i + 14) % 16] + Vector256.Create(Sines[i + 3]) + (c ^ d ^ a), 23);
        }
        for (var i = 48; i < 64; i += 4)
        {
            a = b + Rotate(a + words[7 * i % 16] + Vector256.Create(Sines[i]) + (c ^ (b | ~d)), 6);
            d = a + Rotate(d + words[(7 * i + 7) % 16] + Vector256.Create(Sines[i + 1]) + (b ^ (a | ~c)), 10);
            c = d + Rotate(c + words[(7 * i + 14) % 16] + Vector256.Create(Sines[i + 2]) + (a ^ (d | ~b)), 15);
            b = c + Rotate(b + words[(7 * i + 5) % 16] + Vector256.Create(Sines[i + 3]) + (d ^ (c | ~a)), 21);
        }
        // The mask is all ones or zero, so an ended lane adds 0 and keeps its sum.
        sumA += a & goesOn;
        sumB += b & goesOn;
        sumC += c & goesOn;
        sumD += d & goesOn;
    }

    /// <summary>
    /// Valid for 1 to 31 bits. 0x80000001 rotated by 4 gives 0x10 | 0x8 = 0x18.
    /// </summary>
    static Vector256<uint> Rotate(Vector256<uint> value, int bits) => value << bits | value >>> (32 - bits);
}
