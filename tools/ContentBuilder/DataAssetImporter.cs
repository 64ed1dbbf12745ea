/*
 * Parses a JSON file only to check its form and find the class named by $type, then hands on the
 * unchanged bytes as one asset.
 */
using System.Text.Json;

namespace Skarn.ContentBuilder;

/// <summary>Data assets are packed as they were written; only their class is looked up here.</summary>
sealed class DataAssetImporter : IImporter
{
    /// <summary>
    /// Comments and trailing commas are accepted, but a property written twice fails the parse and
    /// is reported like any other syntax error.
    /// </summary>
    static readonly JsonDocumentOptions Options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true, AllowDuplicateProperties = false };

    public IReadOnlyList<string> Endings => [".json"];

    public IEnumerable<PackedAsset> Import(SourceFile file)
    {
        try
        {
            using var json = JsonDocument.Parse(file.Text, Options);
            if (json.RootElement.ValueKind != JsonValueKind.Object || !json.RootElement.TryGetProperty("$type", out var typeName))
                throw file.Error(1, "write the class first: { \"$type\": \"ClassName\", … }");
            if (AssetTypes.Find(typeName.ToString()) is not { } type || !type.IsAssignableTo(typeof(DataAsset)))
                throw file.Error(1, $"there is no data asset class '{typeName}'");
            return [new(file.Name, type, file.Bytes)];
        }
        catch (JsonException e)
        {
            throw file.Error((int)(e.LineNumber ?? 0) + 1, e.Message);
        }
    }
}
