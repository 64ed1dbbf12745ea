/*
 * Checks the stored form of a battle, which BattleData.Load reads and Save writes. The constants
 * spell the unpacked record in hex, with the low byte of a number first, and File packs it: four
 * bytes for the unpacked length, then a zlib stream. The pieces must be joined in the order
 * version, heading, players, frames, frame bytes, since no mark separates them. The tests take a
 * whole record through Load and Save, look for the result in a last frame, and offer damaged
 * records.
 */
using System.IO.Compression;

namespace Skarn.Sim.Tests;

public sealed class BattleDataTests
{
    const string Version = "00000000 01000000";
    const string Heading = "02000000 6231" + "06000000 56616E747269" + "01000000 73" + "78000000 32000000 02 01";     // b1, Vantri, s, 120 s, 50 ms, 2 groups of 1
    const string Players = "01 01 01000000 75 01000000 6E 03000000 04000000";
    /// <summary>
    /// The count of 3 comes first, then number and byte length of each frame. Two frames share
    /// number 2, and one of them is empty.
    /// </summary>
    const string Frames = "03000000 00000000 02000000 02000000 00000000 02000000 07000000";
    /// <summary>
    /// 9 is the sum of the frame lengths 2 + 0 + 7. The last seven bytes hold the result: tag 02,
    /// the text's length 2, and {}.
    /// </summary>
    const string FrameBytes = "09000000 0506 02 02000000 7B7D";

    /// <summary>
    /// A given length stands in front instead of the true one, for a file that lies about its size.
    /// </summary>
    static byte[] File(string record, int? length = null)
    {
        var bytes = Convert.FromHexString(record.Replace(" ", ""));
        using var file = new MemoryStream();
        file.Write(BitConverter.GetBytes(length ?? bytes.Length));
        // The packing stream must be closed before ToArray, because it writes its last bytes on
        // closing.
        using (var packed = new ZLibStream(file, CompressionLevel.Optimal, leaveOpen: true)) packed.Write(bytes);
        return file.ToArray();
    }

    /// <summary>Servers store battles in this form.</summary>
    [Fact]
    public void Stored_battle_keeps_its_bytes()
    {
        const string record = Version + Heading + Players + Frames + FrameBytes;
        var battle = BattleData.Load(File(record));

        Assert.Equal(("b1", "Vantri", "s", 120, 50, 2, 1), (battle.uid, battle.battleType, battle.sceneRes, battle.battleTime, battle.frameTime, battle.groups, battle.groupPlayers));
        Assert.Equal([new(1, "u", "n", 3, 4)], battle.players);
        Assert.Equal([new(0, 2), new(2, 0), new(2, 7)], battle.frames);
        Assert.Equal(("{}", 2), (battle.battleResult, battle.PlayedFrames));

        var saved = battle.Save();
        Assert.Equal(record.Replace(" ", "").Length / 2, BitConverter.ToInt32(saved));
        using var unpacked = new MemoryStream();
        // Skips the four bytes of length and the two of the zlib header. The unpacked record is
        // compared, as the packed bytes may differ from one zlib to another.
        new DeflateStream(new MemoryStream(saved, 6, saved.Length - 6), CompressionMode.Decompress).CopyTo(unpacked);
        Assert.Equal(record.Replace(" ", ""), Convert.ToHexString(unpacked.ToArray()));
    }

    [Theory]
    [InlineData("02 02000000 6F6B", "ok")]
    [InlineData("01 0100 00 07 00000000 09 02 02000000 6F6B", "ok")]    // behind an operation and a tag without content
    [InlineData("00 02 02000000 6F6B", "")]                             // a battle's begin ends the search
    [InlineData("", "")]
    public void Result_stands_in_the_last_frame(string frame, string result)
    {
        // One hex byte and three zero bytes make an int for frames of up to 255 bytes: 7 becomes
        // 07000000. It is needed twice, as the frame's length and as the sum of all.
        var length = (frame.Replace(" ", "").Length / 2).ToString("X2") + "000000";
        Assert.Equal(result, BattleData.Load(File($"{Version}{Heading} 00 01000000 00000000 {length} {length}{frame}")).battleResult);
    }

    /// <summary>
    /// Each record is sound up to its damage, so the reason named is the first one that Load meets.
    /// FFFFFF7F is 2147483647, far more than the bytes that follow.
    /// </summary>
    public static TheoryData<byte[], string> Damaged => new()
    {
        { [1, 2, 3], "out of range" },
        { File("00000000 02000000"), "parse battle data failed, cant support version:0.2" },
        { File(Version + Heading), "out of range" },
        { File(Version + Heading + "00 00000000"), "battle without frames" },
        { File(Version + Heading + "00 FFFFFF7F"), "out of range" },
        { File(Version + Heading + "00 01000000 01000000 FFFFFF7F 02000000 0000"), "frame outside the battle, 1, 2147483647" },
        { File(Version + Heading + "00 01000000 FFFFFFFF 01000000 02000000 0000"), "frame outside the battle, -1, 1" },
        { File(Version, length: int.MaxValue), "illegal length of a battle, 2147483647" },
    };

    /// <summary>
    /// Throws accepts InvalidDataException itself and no other type, so an exception let through
    /// from reading past the end would fail here.
    /// </summary>
    [Theory]
    [MemberData(nameof(Damaged), DisableDiscoveryEnumeration = true)]
    public void Damaged_file_is_refused(byte[] file, string reason) =>
        Assert.Equal(reason, Assert.Throws<InvalidDataException>(() => BattleData.Load(file)).Message);
}
