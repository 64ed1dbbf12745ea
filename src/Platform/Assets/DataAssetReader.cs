/*
 * Makes a data asset and fills it from its JSON payload. Read creates the object and Fill walks
 * the top level by hand, so that FillMember gives each value to the serializer alone and one that
 * does not fit costs only its own member. Enums, references and values written as one text go
 * through the converters in Options. These learn their asset and the place of the current value
 * from two thread-static fields, which Read and Fill keep up to date.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Skarn.Platform;

/// <summary>Fills data assets from JSON. A member that cannot be read is reported with its line; the others are filled.</summary>
static class DataAssetReader
{
    static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new EnumNames(), new ContentConverters() },
    };

    // Converters have no other way to learn which asset they read for. References read further assets in between.
    [ThreadStatic] static AssetReader? _asset;
    /// <summary>
    /// Byte offset of the current value in the payload. The serializer counts from the value on: a
    /// token at 12 in a value at 40 stands at byte 52.
    /// </summary>
    [ThreadStatic] static int _valueStart;

    public static DataAsset Read(Type type, AssetReader reader)
    {
        // A reference can lead back here on the same thread. Unless both fields are put back, the
        // outer asset's later lines would be counted in the wrong payload.
        var outer = (_asset, _valueStart);
        _asset = reader;
        try
        {
            var data = (DataAsset)Activator.CreateInstance(type)!;
            Fill(data, reader);
            return data;
        }
        finally
        {
            (_asset, _valueStart) = outer;
        }
    }

    static void Fill(DataAsset data, AssetReader reader)
    {
        var json = new Utf8JsonReader(reader.Payload.Span, new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        var members = AuthoredMembers.Of(data.GetType());
        try
        {
            json.Read();
            if (json.TokenType != JsonTokenType.StartObject) throw new JsonException("this is no object", null, 0, null);
            while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
            {
                var name = json.GetString()!;
                json.Read();
                _valueStart = (int)json.TokenStartIndex;
                if (members.Find(name) is { } member) FillMember(data, member, ref json);
                else if (name != "$type") reader.Report($"{data.GetType().Name} has no '{name}'", LineAt(0));
                // FillMember reads from a copy, so json still stands on the value's first token.
                // This passes over a whole object or array, and does nothing for a single token.
                json.Skip();
            }
        }
        catch (JsonException e)
        {
            // Broken JSON ends the walk, but Read still returns the asset with the members filled
            // so far. The exception counts lines from 0.
            reader.Report(e.Message, (int)(e.LineNumber ?? 0) + 1);
        }
    }

    /// <summary>The line of a place in the value that is being read.</summary>
    static int LineAt(long start) => 1 + _asset!.Payload.Span[..(_valueStart + (int)start)].Count((byte)'\n');

    static void FillMember(DataAsset data, AuthoredMember member, ref Utf8JsonReader json)
    {
        var value = json;
        try
        {
            member.Set(data, JsonSerializer.Deserialize(ref value, member.Type, Options));
        }
        catch (JsonException e)
        {
            // Its lines are counted from the value on.
            _asset!.Report($"{member.Name}: {e.Message}", LineAt(0) + (int)(e.LineNumber ?? 0));
        }
    }

    /// <summary>Enum members by name, unless the enum has a form of its own.</summary>
    sealed class EnumNames : JsonConverterFactory
    {
        readonly JsonStringEnumConverter _names = new();

        /// <summary>
        /// Converters in the options go before an attribute on the type, so an enum that brings its
        /// own converter must be refused here.
        /// </summary>
        public override bool CanConvert(Type type) => type.IsEnum && !type.IsDefined(typeof(JsonConverterAttribute), inherit: false);

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) => _names.CreateConverter(type, options);
    }

    /// <summary>References by name, and values that are one text.</summary>
    sealed class ContentConverters : JsonConverterFactory
    {
        /// <summary>
        /// ParserOf would also accept float, which IsPlainJson keeps out so that it stays a JSON
        /// number. Only the namespace System itself counts: Vector3, from System.Numerics, is read
        /// from text such as "1,2,3".
        /// </summary>
        public override bool CanConvert(Type type) =>
            ContentReference.IsReference(type) || ContentReference.ListedAsset(type) is not null || (!IsPlainJson(type) && ContentText.ParserOf(type) is not null);

        // Numbers, texts and dates have their own form in JSON.
        static bool IsPlainJson(Type type) => type.IsEnum || type.Namespace == nameof(System);

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(ContentConverter<>).MakeGenericType(type))!;
    }

    sealed class ContentConverter<T> : JsonConverter<T>
    {
        public override T? Read(ref Utf8JsonReader json, Type type, JsonSerializerOptions options)
        {
            if (ContentReference.ListedAsset(type) is { } listed)
            {
                if (json.TokenType != JsonTokenType.StartArray) throw new JsonException("write the names as a list");
                // Each name keeps its own line for reports; a JSON null stays a null entry.
                List<(string?, int)> names = [];
                while (json.Read() && json.TokenType != JsonTokenType.EndArray) names.Add((json.GetString(), LineAt(json.TokenStartIndex)));
                return (T)ContentReference.ReadList(_asset!, type, listed, names);
            }
            if (json.TokenType != JsonTokenType.String) throw new JsonException($"write {type.Name} as text");
            var text = json.GetString()!;
            if (ContentReference.IsReference(type)) return (T?)ContentReference.Read(_asset!, type, text, LineAt(json.TokenStartIndex));
            try
            {
                return (T)ContentText.ParserOf(type)!(text);
            }
            catch (FormatException e)
            {
                // FillMember catches only JsonException; a FormatException would break off the
                // whole asset.
                throw new JsonException(e.Message);
            }
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
