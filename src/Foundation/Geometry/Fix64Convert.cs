using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Skarn.Foundation;

/// <summary>Writes the raw value as text, since JSON numbers lose bits above 2^53.</summary>
public sealed class Fix64Convert : JsonConverter<Fix64>
{
    public override Fix64 Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.String) return new(reader.GetString());
        reader.Skip();
        return default;
    }

    public override void Write(Utf8JsonWriter writer, Fix64 value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value.RawValue.ToString(CultureInfo.InvariantCulture));
}
