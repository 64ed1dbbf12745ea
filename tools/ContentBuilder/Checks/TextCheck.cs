using System.Text.RegularExpressions;
using Skarn.Client;
using Skarn.Foundation;

namespace Skarn.ContentBuilder;

/// <summary>Whatever players read must have a text in each language; the game would show the key. <see cref="TextKeyAttribute"/> marks such fields.</summary>
sealed partial class TextCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        var languages = content.Files<TextDict>().Where(static one => one.Asset.textFiles is [{ }, ..]).DistinctBy(static one => one.Asset.textFiles[0]).Select(static one => (one.File.Bundle, Keys: KeysOf(one.Asset))).ToList();
        var windows = content.Files<Template>().Where(static one => one.Asset.Root.Get<Window>()).Select(static one => one.File.Path).ToHashSet();
        var told = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        foreach (var text in content.Texts.Where(text => text.Text != "" && (IsKey(text) || (windows.Contains(text.Path) && IsShownText(text)))))
        {
            if (Fault(text.Text) is { } fault) yield return text.Error(fault);
        }
        foreach (var (file, item) in content.Files<netItemConfig>().Where(static one => one.Asset.isShowTip))
        {
            if (Fault(SimpleHudTipDatabase.GetTextKey(item.itemKey)) is { } fault) yield return file.Error(fault, "\"isShowTip\"");
        }
        // Only the code knows the others: what one language has, all need.
        foreach (var (file, key) in content.Files<TextAsset>().Where(one => languages.Exists(language => language.Bundle == one.File.Bundle)).SelectMany(static one => KeysOf(one.Asset).Select(key => (one.File, key))))
        {
            if (Fault(key) is { } fault) yield return file.Error(fault, $"{key}=");
        }

        string? Fault(string key)
        {
            string[] missing = [.. languages.Where(language => !language.Keys.Contains(key)).Select(static language => language.Bundle)];
            return missing.Length > 0 && told.Add(key) ? $"'{key}' has no text in {string.Join(" and ", missing)}" : null;
        }
    }

    static HashSet<string> KeysOf(TextDict texts) =>
        texts.textFiles.SelectMany(static file => KeysOf(file!)).ToHashSet(StringComparer.OrdinalIgnoreCase);

    static IEnumerable<string> KeysOf(TextAsset file) => file.Text.Split('\n').Where(static line => line.Contains('=')).Select(static line => line[..line.IndexOf('=')]);

    static bool IsKey(WrittenText text) => Array.Exists(text.Owner.GetMember(text.Member), static member => member.IsDefined(typeof(TextKeyAttribute), inherit: true));

    /// <summary>All labels of a window are translated. Numbers, signs and single letters are shown as they stand.</summary>
    static bool IsShownText(WrittenText text) => text.Fills(typeof(Label), nameof(Label.text)) && Word().IsMatch(text.Text);

    [GeneratedRegex(@"^[^<{]*\p{L}{2}")]
    private static partial Regex Word();
}
