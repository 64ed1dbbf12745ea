/*
 * Loads a table of text groups and indexes them by key, so that callers can fetch one text by
 * number or a whole group; unknown keys give empty results.
 */
namespace Skarn.Client;

/// <summary>Keys of texts that belong together, such as the tips of the loading screens.</summary>
public sealed class TextDatabase : TableAsset<TextDatabase>
{
    readonly Dictionary<string, TextGroup> m_Groups = [];

    public TextGroup[] groups = [];

    public static Steps LoadDatabase() => LoadOnce("texts", "texts");

    protected override void OnLoaded()
    {
        foreach (var group in groups)
        {
            // Of two groups with the same key the later one wins.
            m_Groups[group.key] = group;
            // Fills the group's own lookup, from which its texts are read.
            group.Load();
        }
    }

    public TextGroup? GetGroup(string key) => m_Groups.GetValueOrDefault(key);
    public string GetText(string key, int index) => GetGroup(key)?.GetText(index) ?? "";
    public string[] GetAllTexts(string key) => GetGroup(key)?.GetAllTexts() ?? [];
}
