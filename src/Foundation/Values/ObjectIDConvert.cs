using System.Text.Json;
using System.Text.Json.Serialization;

namespace Skarn.Foundation;

/// <summary>Writes an id as the text "3-7". Whatever is no text reads as the null id.</summary>
public sealed class ObjectIDConvert : JsonConverter<ObjectID>
{
    public override ObjectID Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.String) return ObjectID.Parse(reader.GetString()!);
        reader.Skip();
        return ObjectID.Null;
    }

    public override void Write(Utf8JsonWriter writer, ObjectID value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value.ToString());
}
