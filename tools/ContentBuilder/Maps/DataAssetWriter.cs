using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Skarn.Client;
using Skarn.Foundation;

namespace Skarn.ContentBuilder;

/// <summary>Writes data assets as authors would. Assets that they refer to stand there by their names.</summary>
static class DataAssetWriter
{
    static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { DropReadOnly } },
        Converters = { new JsonStringEnumConverter(), new NameOf<netItemConfig>(), new NameOf<TimeEventData>(), new NameOf<Sprite>(), new PointAsObject() },
    };

    // Lists count as writable to the serializer even where nobody can set them.
    static void DropReadOnly(JsonTypeInfo type)
    {
        for (var i = type.Properties.Count - 1; i >= 0; i--)
            if (type.Properties[i].Set == null) type.Properties.RemoveAt(i);
    }

    public static byte[] Write(DataAsset asset) => JsonSerializer.SerializeToUtf8Bytes(asset, asset.GetType(), Options);

    /// <summary>A reference: <see cref="Asset.Name"/> says it as the content does, with the bundle if it is another.</summary>
    sealed class NameOf<T> : JsonConverter<T> where T : Asset
    {
        public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => throw new NotSupportedException();

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteStringValue(value.Name);
    }

    /// <summary>Whole units only.</summary>
    sealed class PointAsObject : JsonConverter<Point3>
    {
        public override Point3 Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => throw new NotSupportedException();

        public override void Write(Utf8JsonWriter writer, Point3 value, JsonSerializerOptions options) => JsonSerializer.Serialize(writer, new Int3(value.x, value.y, value.z), options);
    }
}
