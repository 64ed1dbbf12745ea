using System.Text.Json;

namespace Skarn.Server;

/// <summary>A hero that may be played, and the numbers of its skins, from 1.</summary>
sealed record Hero(int Index, int[] Skins);

/// <summary>The heroes, by their numbers, from the same files as the client's.</summary>
static class Heroes
{
    public static readonly Hero[] All = [.. ReadAll().OrderBy(static hero => hero.Index)];

    static IEnumerable<Hero> ReadAll()
    {
        var options = new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
        var assembly = typeof(Heroes).Assembly;
        foreach (var name in assembly.GetManifestResourceNames())
        {
            using var file = JsonDocument.Parse(assembly.GetManifestResourceStream(name)!, options);
            var hero = file.RootElement;
            if (hero.TryGetProperty("isOpen", out var isOpen) && !isOpen.GetBoolean()) continue;
            yield return new(hero.GetProperty("roleIndex").GetInt32(),
                [.. hero.GetProperty("skinDatas").EnumerateArray().Select(static skin => skin.GetProperty("index").GetInt32())]);
        }
    }
}
