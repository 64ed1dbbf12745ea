using System.Text.Json;

namespace Skarn.Server;

/// <summary>The heroes that exist, from the same files as the client's. Skins count from 1.</summary>
public sealed record Hero(int Index, int Skins, int Levels)
{
    /// <summary>Those that may be played, by index.</summary>
    public static readonly Hero[] All = [.. ReadAll().OrderBy(hero => hero.Index)];

    static IEnumerable<Hero> ReadAll()
    {
        var options = new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
        var assembly = typeof(Hero).Assembly;
        foreach (var name in assembly.GetManifestResourceNames())
        {
            using var file = JsonDocument.Parse(assembly.GetManifestResourceStream(name)!, options);
            var role = file.RootElement;
            if (role.TryGetProperty("isOpen", out var isOpen) && !isOpen.GetBoolean()) continue;
            yield return new(
                role.GetProperty("roleIndex").GetInt32(),
                role.GetProperty("skinDatas").GetArrayLength(),
                role.GetProperty("levelBseProps").GetArrayLength());
        }
    }
}
