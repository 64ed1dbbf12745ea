/*
 * Pins the byte form of what StoreArchive writes, and checks that LoadArchive takes the same bytes
 * back or refuses them. Expected bytes are hexadecimal texts: Written turns an archive into such a
 * text, and Reader turns a text into a LoadArchive over a range inside a larger array. Tests of
 * bad input go through AssertFails, which checks the message of the InvalidDataException and how
 * far the reader had moved by then.
 */
namespace Skarn.Foundation.Tests;

public class ArchiveTests
{
    /// <summary>
    /// One tag byte comes first, then the value with its low byte first: (short)-2 is tag 03 and FE
    /// FF. A string carries a four-byte count of its UTF-8 bytes, not of its characters, so "é" has
    /// count 2 and the bytes C3 A9.
    /// </summary>
    public static TheoryData<VarData, string> Forms => new()
    {
        { true,                                     "01 01" },
        { (byte)200,                                "02 C8" },
        { (short)-2,                                "03 FE FF" },
        { 5,                                        "04 05 00 00 00" },
        { -2L,                                      "05 FE FF FF FF FF FF FF FF" },
        { 1.5f,                                     "06 00 00 C0 3F" },
        { 1.5,                                      "07 00 00 00 00 00 00 F8 3F" },
        { "é",                                      "08 02 00 00 00 C3 A9" },
        { "",                                       "08 00 00 00 00" },
        { new ObjectID(1, uint.MaxValue),           "0A 01 00 00 00 FF FF FF FF" },
        { new Point3(1, -2, 3),                     "0C 01 00 00 00 FE FF FF FF 03 00 00 00" },
    };

    [Theory]
    [MemberData(nameof(Forms))]
    public void Values_keep_their_bytes(VarData value, string bytes)
    {
        // There is no room at the start, so the write has to grow the buffer from zero.
        var archive = new StoreArchive(0);

        archive.WriteVarData(value);

        Assert.Equal(bytes, Written(archive));
        Assert.Equal(value, Reader(bytes).ReadVarData());
    }

    /// <summary>
    /// GetData hands out the whole buffer with its spare room, so the text must end at GetLength.
    /// </summary>
    static string Written(StoreArchive archive) => BitConverter.ToString(archive.GetData(), 0, archive.GetLength()).Replace('-', ' ');

    static LoadArchive Reader(string bytes)
    {
        // Bytes around the range must never be read.
        var data = Convert.FromHexString("AA" + bytes.Replace(" ", "") + "AAAAAAAAAAAAAAAAAAAA");
        // One byte stands before the range and ten after it, hence start 1 and a length smaller by
        // 11.
        return new(data, 1, data.Length - 11);
    }

    [Fact]
    public void Lists_and_byte_arrays_keep_their_bytes()
    {
        var archive = new StoreArchive(4);
        var list = new VarList();
        list.AddBoolean(true);
        list.AddBoolean(false);

        archive.WriteVarList(list);
        archive.WriteBinary([7, 8, 9], 1, 2);
        archive.WritePoint3(new((Fix64)1.5, (Fix64)0.9999, (Fix64)(-1.5)));     // whole units only

        // The list has a two-byte count and tagged items, the byte array a four-byte count and no
        // tag. The point becomes 1, 1, -1: 0.9999 is so close to 1 that it reads as 1, while the
        // other two lose their fraction.
        Assert.Equal("02 00 01 01 01 00 02 00 00 00 08 09 01 00 00 00 01 00 00 00 FF FF FF FF", Written(archive));
        var reader = Reader(Written(archive));
        Assert.Equal("True,False", reader.ReadVarList().ToString());
        Assert.Equal([8, 9], reader.ReadBinary());
        Assert.Equal(new(1, 1, -1), reader.ReadPoint3());
        Assert.Equal(0, reader.GetRemain());
        // Inside a VarData the same counted form follows the tag 0B.
        Assert.Equal([5], (byte[]?)Reader("0B 01 00 00 00 05").ReadVarData());
    }

    [Fact]
    public void A_cut_number_is_not_consumed() => AssertFails("01 02 03", reader => reader.ReadInt32(), "out of range", 0);

    /// <summary>
    /// The count itself is consumed, hence four bytes, but it must be compared with the bytes left
    /// before an array of that size is created. A reservation of 2 GiB would break the limit of 1
    /// MiB below.
    /// </summary>
    [Theory]
    [InlineData("0A 00 00 00 61 62 63", 4)]
    [InlineData("FF FF FF 7F 61 62 63", 4)]     // claims 2 GiB
    [InlineData("FF FF FF FF 61 62 63", 4)]     // claims less than nothing
    public void A_count_beyond_the_bytes_fails_before_anything_is_reserved(string bytes, int consumed)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        AssertFails(bytes, reader => reader.ReadString(), "out of range", consumed);
        AssertFails(bytes, reader => reader.ReadBinary(), "out of range", consumed);
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 1 << 20);
    }

    /// <summary>
    /// The tag is consumed and nothing after it, even where four more bytes follow.
    /// </summary>
    [Theory]
    [InlineData("00")]
    [InlineData("09 01 02 03 04")]
    [InlineData("0D")]
    [InlineData("FF")]
    public void Unknown_tags_are_refused(string bytes) =>
        AssertFails(bytes, reader => reader.ReadVarData(), "read vardata failed, var type failed.", 1);

    /// <summary>
    /// The count is a signed short: FF FF is -1 and 80 00 is 128. In the last case the first item
    /// is read whole and the second finds no tag, so all four bytes are gone.
    /// </summary>
    [Theory]
    [InlineData("FF FF", "read varlist failed, illegal count.-1", 2)]
    [InlineData("80 00", "read varlist failed, illegal count.128", 2)]
    [InlineData("02 00 01 01", "out of range", 4)]
    public void Broken_lists_are_refused(string bytes, string message, int consumed) =>
        AssertFails(bytes, reader => reader.ReadVarList(), message, consumed);

    /// <summary>
    /// Adding int.MaxValue to the position would overflow to a negative number, which a plain
    /// comparison with the end would let through.
    /// </summary>
    [Theory]
    [InlineData(4)]
    [InlineData(int.MaxValue)]
    [InlineData(-1)]        // a way back would let a message keep its reader for ever
    public void Skipping_stays_within_the_bytes(int count) =>
        AssertFails("01 02 03", reader => reader.IncPosi(count), "out of range", 0);

    static void AssertFails(string bytes, Action<LoadArchive> read, string message, int consumed)
    {
        var reader = Reader(bytes);
        Assert.Equal(message, Assert.Throws<InvalidDataException>(() => read(reader)).Message);
        // Positions count from the start of the array, so the byte before the range adds 1.
        Assert.Equal(1 + consumed, reader.GetPosition());
    }

    [Fact]
    public void A_reader_refuses_a_range_outside_its_array()
    {
        var reader = new LoadArchive();

        // In turn: too long, starting at the end, starting before the array, a sum that overflows,
        // and a negative length. An empty range at the very end is allowed, as the last line
        // shows.
        foreach (var (start, length) in new[] { (0, 4), (3, 1), (-1, 2), (1, int.MaxValue), (2, -1) })
            Assert.Throws<InvalidDataException>(() => reader.SetData([1, 2, 3], start, length));
        Assert.True(reader.SetData([1, 2, 3], 3, 0));
    }

    [Fact]
    public void Kinds_without_a_form_are_not_written()
    {
        foreach (var value in new VarData[] { VarData.Null, new([1]) })
        {
            var archive = new StoreArchive(8);
            var error = Assert.Throws<InvalidOperationException>(() => archive.WriteVarData(value));
            Assert.Equal("write vardata failed, invalide var type", error.Message);
            // One byte is already in the archive when the error comes, so a failed write does not
            // leave it as it was.
            Assert.Equal(1, archive.GetLength());
        }
    }

    /// <summary>
    /// A text of 2000 takes 2004 bytes with its count, which twice 1024 can hold. One of 5000 needs
    /// 5004, more than twice, and gets exactly that.
    /// </summary>
    [Theory]
    [InlineData(2000, 2048)]        // doubled
    [InlineData(5000, 5004)]        // as large as needed
    public void The_buffer_grows_with_what_is_written(int length, int capacity)
    {
        var archive = new StoreArchive(1024);
        var text = new string('a', length);

        archive.WriteString(text);

        Assert.Equal(capacity, archive.GetData().Length);
        Assert.Equal(text, new LoadArchive(archive.GetData(), 0, archive.GetLength()).ReadString());
        // Seek may go up to the capacity and moves the length with it; a refused Seek changes
        // nothing.
        Assert.True(archive.Seek(capacity));
        Assert.False(archive.Seek(capacity + 1));
        Assert.False(archive.Seek(-1));
        Assert.Equal(capacity, archive.GetLength());
    }
}
