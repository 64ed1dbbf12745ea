/*
 * Checks that an ObjectID survives the trip through its text, its 64-bit key and JSON, and which
 * inputs Parse refuses.
 */
using System.Text.Json;

namespace Skarn.Foundation.Tests;

public class ObjectIDTests
{
    /// <summary>
    /// The key holds the first part in the upper 32 bits and the second in the lower, so a first
    /// part of uint.MaxValue makes the key negative.
    /// </summary>
    [Theory]
    [InlineData(3, 7, "3-7", (3L << 32) + 7)]
    [InlineData(uint.MaxValue, 1, "4294967295-1", (-1L << 32) + 1)]
    [InlineData(0, uint.MaxValue, "0-4294967295", uint.MaxValue)]
    public void Text_and_key_lead_back_to_the_id(uint ident, uint serial, string text, long key)
    {
        var id = new ObjectID(ident, serial);

        Assert.Equal(text, id.ToString());
        Assert.Equal(key, (long)id);
        Assert.Equal(id, new(key));
        Assert.Equal(id, ObjectID.Parse(text));
        Assert.Equal(id, JsonSerializer.Deserialize<ObjectID>(JsonSerializer.Serialize(id)));
    }

    [Theory]
    [InlineData("12-34-5")]
    [InlineData("1234")]
    public void A_text_of_another_form_is_named_in_the_error(string text) =>
        Assert.Equal("format not match, x-x, " + text, Assert.Throws<FormatException>(() => ObjectID.Parse(text)).Message);

    [Fact]
    public void Parts_must_be_numbers_of_32_bits()
    {
        // The dash splits this into an empty part and 5: the form fits, but the empty part is no
        // number.
        Assert.Throws<FormatException>(() => ObjectID.Parse("-5"));
        Assert.Throws<OverflowException>(() => ObjectID.Parse("4294967296-0"));
    }

    sealed record Order(ObjectID Owner, ObjectID? Target, int Price);

    [Fact]
    public void Json_without_a_text_reads_as_no_id()
    {
        // The reader must step over the whole nested value, or Price behind it would be lost.
        var order = JsonSerializer.Deserialize<Order>("""{"Owner":{"a":[1]},"Target":null,"Price":5}""");

        Assert.Equal(new(ObjectID.Null, null, 5), order);
        Assert.Equal("""{"Owner":"0-0","Target":null,"Price":5}""", JsonSerializer.Serialize(order));
    }
}
