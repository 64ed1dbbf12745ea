/*
 * Parses each comma-separated name and merges its bit into one set; an empty string gives the
 * empty set, and writing throws.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Skarn.Sim;

/// <summary>A set of tags as authors write it: "debuff, slow".</summary>
sealed class BufferTagsConverter : JsonConverter<SimBufferConfig.BufferTag>
{
    public override SimBufferConfig.BufferTag Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        SimBufferConfig.BufferTag tags = 0;
        foreach (var name in reader.GetString()!.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (!Enum.TryParse(name, out SimBufferConfig.BufferTag tag)) throw new JsonException($"there is no tag '{name}'");
            // The enum numbers tags, so each needs its mask first: "debuff, slow" gives 2 | 8 =
            // 10, while the raw 2 | 4 = 6 would mean debuff and stun.
            tags |= SimBufferConfig.TagMask(tag);
        }
        return tags;
    }

    public override void Write(Utf8JsonWriter writer, SimBufferConfig.BufferTag value, JsonSerializerOptions options) => throw new NotSupportedException();
}
