using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Skarn.Sim;

/// <summary>
/// Names as players wrote them. The framework's encoders escape emoji and rare letters, other programs do not, and the server compares
/// what its clients report letter by letter.
/// </summary>
sealed class PlainText : JsonConverter<string>
{
    static readonly JavaScriptEncoder Ascii = JavaScriptEncoder.UnsafeRelaxedJsonEscaping;

    public override string? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => reader.GetString();

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options)
    {
        var letters = value.EnumerateRunes().Select(static letter => letter.IsAscii ? Ascii.Encode(letter.ToString()) : letter.ToString());
        writer.WriteRawValue($"\"{string.Concat(letters)}\"");
    }
}
