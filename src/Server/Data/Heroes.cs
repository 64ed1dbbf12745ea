using System.Text.Json;

namespace Skarn.Server;

/// <summary>The heroes that may be played, by their numbers, from the same files as the client's.</summary>
static class Heroes
{
    public static readonly int[] All = [.. ReadAll().Order()];

    static IEnumerable<int> ReadAll()
    {
        var options = new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
        var assembly = typeof(Heroes).Assembly;
        foreach (var name in assembly.GetManifestResourceNames())
        {
            using var file = JsonDocument.Parse(assembly.GetManifestResourceStream(name)!, options);
            var isClosed = file.RootElement.TryGetProperty("isOpen", out var isOpen) && !isOpen.GetBoolean();
            if (!isClosed) yield return file.RootElement.GetProperty("roleIndex").GetInt32();
        }
    }
}
