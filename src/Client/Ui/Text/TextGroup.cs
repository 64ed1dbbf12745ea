namespace Skarn.Client;

public sealed class TextGroup
{
    readonly OrderedDictionary<int, string> m_Texts = [];

    /// <summary>For authors only.</summary>
    public string desc = "";
    public string key = "";
    [TextKey] public string[] texts = [];
    /// <summary>Further ones by their numbers; they go before <see cref="texts"/>.</summary>
    public TextItem[] indexTexts = [];
    /// <summary>For every number without a text.</summary>
    [TextKey] public string defaultText = "";

    public record struct TextItem(int index, [property: TextKey] string text);

    public void Load()
    {
        m_Texts.Clear();
        for (var i = 0; i < texts.Length; i++) m_Texts[i] = texts[i];
        foreach (var item in indexTexts) m_Texts[item.index] = item.text;
    }

    public string GetText(int index) => m_Texts.GetValueOrDefault(index, defaultText);
    public string[] GetAllTexts() => [.. m_Texts.Values];
}
