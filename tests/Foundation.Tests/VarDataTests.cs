/*
 * Checks VarData, a value that carries its kind along. The Conversions table gives one value per
 * row with what each cast must return, and a single theory runs through it. The remaining tests
 * cover the text of floating numbers, equality and hash codes, the difference between absent and
 * empty text, and who owns a byte array.
 */
namespace Skarn.Foundation.Tests;

public class VarDataTests
{
    /// <summary>
    /// A number that does not fit the target gives 0 instead of being cut: 300 as a byte, 1L
    /// &lt;&lt; 40 as an int. Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. Text
    /// is read with blanks around it allowed, but "1.5" is a number only for the floating kinds,
    /// and only the text "true" gives true.
    /// </summary>
    public static TheoryData<VarData, bool, byte, short, int, long, double, string> Conversions => new()
    {
        // value                    bool   int8 int16  int32  int64       double       text
        { VarData.Null,             false, 0,   0,     0,     0,          0,           "" },
        { true,                     true,  1,   1,     1,     1,          1,           "True" },
        { 300,                      true,  0,   300,   300,   300,        300,         "300" },
        { -1,                       true,  0,   -1,    -1,    -1,         -1,          "-1" },
        { 1L << 40,                 true,  0,   0,     0,     1L << 40,   1L << 40,    "1099511627776" },
        { 2.5,                      true,  2,   2,     2,     2,          2.5,         "2.5" },
        { 3.5,                      true,  4,   4,     4,     4,          3.5,         "3.5" },
        { -2.5f,                    true,  0,   -2,    -2,    -2,         -2.5,        "-2.5" },
        { 1e19,                     true,  0,   0,     0,     0,          1e19,        "1E+19" },
        { double.NaN,               true,  0,   0,     0,     0,          double.NaN,  "NaN" },
        { " 42 ",                   false, 42,  42,    42,    42,         42,          " 42 " },
        { "4x2",                    false, 0,   0,     0,     0,          0,           "4x2" },
        { "1.5",                    false, 0,   0,     0,     0,          1.5,         "1.5" },
        { " true ",                 true,  0,   0,     0,     0,          0,           " true " },
        { new ObjectID(3, 7),       false, 0,   0,     0,     0,          0,           "3-7" },
        { new Point3(1, -2, 3),     false, 0,   0,     0,     0,          0,           "1,-2,3" },
        { new VarData([1, 2]),      false, 0,   0,     0,     0,          0,           "byte[]" },
        { new VarData((VarType)9),  false, 0,   0,     0,     0,          0,           "" },
    };

    [Theory]
    [MemberData(nameof(Conversions))]
    public void Reading_as_another_kind_converts_or_gives_its_zero(
        VarData value, bool flag, byte int8, short int16, int int32, long int64, double real, string text)
    {
        Assert.Equal(flag, (bool)value);
        Assert.Equal(int8, (byte)value);
        Assert.Equal(int16, (short)value);
        Assert.Equal(int32, (int)value);
        Assert.Equal(int64, (long)value);
        Assert.Equal(real, (double)value);
        // The table has no column for float; the expected value is the double narrowed.
        Assert.Equal((float)real, (float)value);
        Assert.Equal(text, (string)value);
        // Ids, points and bytes are never converted from another kind: each cast gives its null or
        // zero value unless the kind is its own.
        Assert.Equal(value.nType == VarType.Object ? new(3, 7) : ObjectID.Null, (ObjectID)value);
        Assert.Equal(value.nType == VarType.Point3 ? new(1, -2, 3) : Point3.Zero, (Point3)value);
        Assert.Equal(value.nType == VarType.Binary ? [1, 2] : null, (byte[]?)value);
    }

    [Fact]
    public void Floating_numbers_are_written_with_the_digits_their_kind_holds()
    {
        Assert.Equal("0.1", new VarData(0.1f).ToString());
        Assert.Equal("0.3333333", new VarData(1f / 3).ToString());
        // A double is written with 15 digits and a float with 7, so 0.1f shows as 0.1 without the
        // noise of its binary form.
        Assert.Equal("0.333333333333333", new VarData(1.0 / 3).ToString());
        Assert.Equal("1E+07", new VarData(1e7f).ToString());
        // The exponent form starts at 1E-05 for small floats; 0.0001 is still written out.
        Assert.Equal("1E-05", new VarData(1e-5f).ToString());
        Assert.Equal("0.0001", new VarData(1e-4f).ToString());
    }

    [Fact]
    public void Values_are_equal_when_kind_and_value_are()
    {
        byte[] bytes = [1, 2];
        var binary = new VarData(bytes);
        var absent = new VarData(VarType.String, null);
        // No two entries may be equal. The zeros differ in kind alone, absent text differs from
        // empty text, and two values made from the same bytes differ because each holds its own
        // array.
        VarData[] distinct =
        [
            VarData.Null, false, (byte)0, (short)0, 0, 0L, 0f, 0.0, "", "a", "A", absent,
            ObjectID.Null, new ObjectID(0, 1), Point3.Zero, new Point3(0, 0, 1), binary, new(bytes), new(VarType.Binary),
        ];

        for (var i = 0; i < distinct.Length; i++)
        {
            // Compares each value with itself too, so this covers both directions: equal on the
            // diagonal, unequal elsewhere.
            for (var j = 0; j < distinct.Length; j++) Assert.Equal(i == j, distinct[i] == distinct[j]);
        }
        Assert.NotEqual<VarData>(double.NaN, double.NaN);
        // A kind outside the known ones has no value to compare, so it does not even equal its
        // like.
        Assert.NotEqual(new VarData((VarType)9), new((VarType)9));
        Assert.Equal<VarData>(0.0, -0.0);
        // Both zeros are equal, so they must share a hash code, although their bits differ.
        Assert.Equal(new VarData(0.0).GetHashCode(), new VarData(-0.0).GetHashCode());
        // Concat makes a second string at run time, so the hash has to come from the characters,
        // not from the instance.
        Assert.Equal(new VarData("ab").GetHashCode(), new VarData(string.Concat("a", "b")).GetHashCode());
    }

    [Fact]
    public void An_absent_text_stays_absent_but_a_null_constructs_the_empty_one()
    {
        // Naming the kind keeps the null; the constructor that takes just a string turns null into
        // empty text.
        var absent = new VarData(VarType.String, null);

        Assert.Null((string)absent);
        Assert.Equal("null", absent.ToString());
        Assert.Equal("", (string)new VarData((string?)null));
        // ToString writes "null" here, while the cast to string gives empty text for the same
        // value, as the table above shows.
        Assert.Equal("null", VarData.Null.ToString());
    }

    [Fact]
    public void Bytes_are_copied_once_and_then_shared()
    {
        byte[] given = [1];
        var value = new VarData(given);
        // The constructor took a copy, so this write to the caller's array does not reach the
        // value.
        given[0] = 9;
        var copy = value;

        Assert.Equal([1], (byte[]?)value);
        // Assigning a VarData copies the reference, and the cast hands out that same array, so a
        // write through it would show in both.
        Assert.Same((byte[]?)value, (byte[]?)copy);
    }

    [Fact]
    public void A_boxed_value_of_the_kind_is_taken_as_it_is()
    {
        // The kind is named beside a boxed value of the matching type; the result equals the one
        // converted straight from the plain value.
        Assert.Equal<VarData>(5L, new(VarType.Int64, 5L));
        Assert.Equal<VarData>(new Point3(1, 2, 3), new(VarType.Point3, new Point3(1, 2, 3)));
    }
}
