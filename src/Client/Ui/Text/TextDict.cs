namespace Skarn.Client;

/// <summary>All texts of one language by key. Keys may be written in any letter case.</summary>
public sealed class TextDict : DataAsset
{
    OrderedDictionary<string, string>? dict;

    /// <summary>Lines of key=value. A later line takes the place of an earlier one with the same key.</summary>
    public TextAsset?[] textFiles = [];
    /// <summary>Words that players must not use, one on each line.</summary>
    public TextAsset? shieldedWordFiles;

    public void InitContent()
    {
        dict = new(StringComparer.OrdinalIgnoreCase);
        foreach (var file in textFiles)
        {
            using var reader = new StringReader(file?.Text ?? "");
            while (reader.ReadLine() is { } line)
                if (line.Split('=', 2) is [var key, var value]) dict[key] = value;
        }
        if (shieldedWordFiles != null) IllegalWordDetection.Init(shieldedWordFiles.Text.ReplaceLineEndings("\n").Split('\n'));
    }

    public string this[string key] => dict != null && dict.TryGetValue(key, out var text) ? text : key;

    public bool ContainsKey(string key) => dict?.ContainsKey(key) == true;

    /// <summary>The first key of a text; empty when nothing says that.</summary>
    public string FindKey(string content) => dict?.FirstOrDefault(entry => entry.Value == content).Key ?? "";
}
