/*
 * Holds the fonts and sprite sheets of one language in two tables, which LoadDatabase fills. Until
 * its steps have run, the lookups return null, as they do for unknown names.
 */
namespace Skarn.Client;

/// <summary>Fonts and little pictures for texts, by name in the player's language.</summary>
public static class RichTextAssetManager
{
    static readonly Dictionary<string, Font> m_Fonts = [];
    static readonly Dictionary<string, SpriteSheet> m_Sprites = [];

    public static string GetAssetBundleName(string key) => $"config/ui/richtext/{Language.currentLanguage.ToLowerInvariant()}/{key}";

    public static Steps LoadDatabase()
    {
        // Happens at the call itself, before the returned steps run. The language is read then
        // too, so a change of language needs another call.
        m_Fonts.Clear();
        m_Sprites.Clear();
        return ContentTables.Load<RichTextAssetDatabase>(GetAssetBundleName("richtext_assets"), "richtext_assets", static database =>
        {
            // A missing database or an empty slot adds nothing; of two fonts with one name the
            // later stays.
            foreach (var font in database?.fonts ?? [])
                if (font != null) m_Fonts[font.Name] = font;
            foreach (var sheet in database?.sprites ?? [])
                if (sheet != null) m_Sprites[sheet.Name] = sheet;
        });
    }

    public static Font? GetFontAsset(string name) => m_Fonts.GetValueOrDefault(name);
    public static SpriteSheet? GetSpriteAsset(string name) => m_Sprites.GetValueOrDefault(name);
}
