using System.Text.Json;

namespace Skarn.ContentBuilder;

/// <summary>One authored file and where it belongs.</summary>
sealed record ContentFile(string Path, string Bundle, string AssetName, IImporter Importer);

/// <summary>
/// Which file goes into which bundle: the path of its folder is the name. A folder's bundle.json can say otherwise:
/// <c>{ "split": true }</c> gives each file name a bundle of its own, folder/name; with <c>"lowerCase": true</c> in small letters.
/// </summary>
static class ContentFolder
{
    sealed record Rule(bool Split = false, bool LowerCase = false);

    const string RuleFile = "bundle.json";

    /// <summary>By ordinal path, whatever order the file system has.</summary>
    public static List<ContentFile> Read(string folder, Action<ContentError> report)
    {
        List<ContentFile> files = [];
        var paths = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Select(path => System.IO.Path.GetRelativePath(folder, path).Replace('\\', '/'))
            .Where(static path => !path.Split('/').Any(static part => part[0] is '.' or '_'))
            .Order(StringComparer.Ordinal);
        foreach (var inFolder in paths.GroupBy(static path => path[..Math.Max(0, path.LastIndexOf('/'))]))
        {
            var rule = ReadRule(Path.Combine(folder, inFolder.Key, RuleFile), report);
            foreach (var relative in inFolder)
            {
                var (path, name) = (Path.Combine(folder, relative), Path.GetFileName(relative));
                if (name is RuleFile or "README.md") continue;
                if (inFolder.Key == "") report(new(path, 0, "a file needs a folder, which is its bundle"));
                else if (Importers.For(name) is not { } kind) report(new(path, 0, "no importer knows this kind of file"));
                else files.Add(Describe(path, inFolder.Key, name[..^kind.Ending.Length], kind.Importer, rule));
            }
        }
        return files;
    }

    static ContentFile Describe(string path, string folder, string name, IImporter importer, Rule rule)
    {
        var bundle = rule.Split ? $"{folder}/{name}" : folder;
        return new(path, rule.LowerCase ? bundle.ToLowerInvariant() : bundle, name, importer);
    }

    static Rule ReadRule(string path, Action<ContentError> report)
    {
        try
        {
            return File.Exists(path) ? JsonSerializer.Deserialize<Rule>(File.ReadAllText(path), JsonSerializerOptions.Web)! : new();
        }
        catch (JsonException e)
        {
            report(new(path, (int)(e.LineNumber ?? 0) + 1, e.Message));
            return new();
        }
    }
}
