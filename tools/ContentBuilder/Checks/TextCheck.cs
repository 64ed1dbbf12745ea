using System.Text.RegularExpressions;
using Skarn.Client;
using Skarn.Foundation;

namespace Skarn.ContentBuilder;

/// <summary>
/// Whatever players read must have a text in each language, with room for the same values; the game would show the key.
/// <see cref="TextKeyAttribute"/> marks such fields.
/// </summary>
sealed partial class TextCheck : IContentCheck
{
    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        var languages = content.Files<TextDict>().Where(static one => one.Asset.textFiles is [{ }, ..]).DistinctBy(static one => one.Asset.textFiles[0]).Select(static one => (one.File.Bundle, Texts: TextsOf(one.Asset))).ToList();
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
        foreach (var (file, money) in content.Files<AddMoneyItemData>())
        {
            if (Fault("desc_" + money.Name) is { } fault) yield return file.Error(fault);
        }
        // Only the code knows the others: what one language has, all need.
        foreach (var (file, line) in content.Files<TextAsset>().Where(one => languages.Exists(language => language.Bundle == one.File.Bundle)).SelectMany(static one => LinesOf(one.Asset).Select(line => (one.File, line))))
        {
            if ((Fault(line.Key) ?? Difference(line.Key)) is { } fault) yield return file.Error(fault, $"{line.Key}=");
        }

        string? Fault(string key)
        {
            string[] missing = [.. languages.Where(language => !language.Texts.ContainsKey(key)).Select(static language => language.Bundle)];
            return missing.Length > 0 && told.Add(key) ? $"'{key}' has no text in {string.Join(" and ", missing)}" : null;
        }

        // A value without its place is never read, and one place too many ends whatever shows the text.
        string? Difference(string key)
        {
            string[] values = [.. languages.Select(language => ValuesIn(language.Texts.GetValueOrDefault(key, ""))).Distinct()];
            return values.Length > 1 && told.Add(key) ? $"'{key}' has other values in other languages: {string.Join(" or ", values.Select(static one => one == "" ? "none" : one))}" : null;
        }
    }

    static string ValuesIn(string text) => string.Join(' ', Value().Matches(text).Select(static value => value.Value + "}").Distinct().Order());

    /// <summary>The last text of a key counts.</summary>
    static Dictionary<string, string> TextsOf(TextDict texts)
    {
        var found = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (key, text) in texts.textFiles.SelectMany(static file => LinesOf(file!))) found[key] = text;
        return found;
    }

    static IEnumerable<(string Key, string Text)> LinesOf(TextAsset file) =>
        file.Text.Split('\n').Where(static line => line.Contains('=')).Select(static line => (line[..line.IndexOf('=')], line[(line.IndexOf('=') + 1)..]));

    static bool IsKey(WrittenText text) => Array.Exists(text.Owner.GetMember(text.Member), static member => member.IsDefined(typeof(TextKeyAttribute), inherit: true));

    /// <summary>All labels of a window are translated. Numbers, signs and single letters are shown as they stand.</summary>
    static bool IsShownText(WrittenText text) => text.Fills(typeof(Label), nameof(Label.text)) && Word().IsMatch(text.Text);

    [GeneratedRegex(@"\{\d+")]
    private static partial Regex Value();

    [GeneratedRegex(@"^[^<{]*\p{L}{2}")]
    private static partial Regex Word();
}
