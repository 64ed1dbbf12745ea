using System.Text.Json;
using System.Text.Json.Nodes;

namespace Skarn.Server;

/// <summary>The same authored files as the client's, built into the server.</summary>
static class Content
{
    static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowOutOfOrderMetadataProperties = true,
        Converters = { new System.Text.Json.Serialization.JsonStringEnumConverter() },
    };

    /// <summary>Lets the filter know the words that nobody may be called by.</summary>
    public static void LoadBannedWords()
    {
        using var file = new StreamReader(typeof(Content).Assembly.GetManifestResourceStream("words")!);
        IllegalWordDetection.Init(file.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries));
    }

    /// <summary>What one file holds.</summary>
    public static T ReadFile<T>(string path)
    {
        using var file = typeof(Content).Assembly.GetManifestResourceStream(path)!;
        return JsonSerializer.Deserialize<T>(file, Options)!;
    }

    /// <summary>What the files of a folder hold, with their names. Whatever is no field of <typeparamref name="T"/> concerns only clients.</summary>
    public static IEnumerable<(string Name, T Value)> Read<T>(string folder)
    {
        foreach (var path in typeof(Content).Assembly.GetManifestResourceNames().Where(path => path.StartsWith(folder + "/")))
            yield return (path[(folder.Length + 1)..], ReadFile<T>(path));
    }

    /// <summary>Only those of one of the client's classes.</summary>
    public static Dictionary<string, T> Read<T>(string folder, string type) =>
        (from file in Read<JsonNode>(folder)
         where file.Value is JsonObject asset && (string?)asset["$type"] == type
         select (file.Name, file.Value.Deserialize<T>(Options))).ToDictionary();
}
