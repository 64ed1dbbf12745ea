using System.Text.RegularExpressions;
using Skarn.Client;
using NoticeData = Skarn.Sim.SimEventConfig.CreateData.NoticeData;

namespace Skarn.ContentBuilder;

/// <summary>Whatever players read must have a text in each language; the game would show the key.</summary>
sealed partial class TextCheck : IContentCheck
{
    static readonly (Type Owner, string[] Members)[] Keys =
    [
        (typeof(RoleConfig), [nameof(RoleConfig.showName), nameof(RoleConfig.title), nameof(RoleConfig.description), nameof(RoleConfig.roleType), nameof(RoleConfig.roleDifficulty), nameof(RoleConfig.getDesc)]),
        (typeof(RoleConfig.SkinData),
        [
            nameof(RoleConfig.SkinData.showName), nameof(RoleConfig.SkinData.profession), nameof(RoleConfig.SkinData.belong), nameof(RoleConfig.SkinData.talk),
            nameof(RoleConfig.SkinData.description), nameof(RoleConfig.SkinData.featureDesc),
        ]),
        (typeof(SkillConfig), [nameof(SkillConfig.showName), nameof(SkillConfig.info), nameof(SkillConfig.Cd), nameof(SkillConfig.lockTip)]),
        (typeof(BufferConfig), [nameof(BufferConfig.showName), nameof(BufferConfig.info)]),
        (typeof(TalentItemConfig), [nameof(TalentItemConfig.text), nameof(TalentItemConfig.desc)]),
        (typeof(TextGroup), [nameof(TextGroup.texts), nameof(TextGroup.defaultText)]),
        (typeof(TextGroup.TextItem), [nameof(TextGroup.TextItem.text)]),
        (typeof(TextWithKeyControl), [nameof(TextWithKeyControl.key)]),
        (typeof(NoticeData), [nameof(NoticeData.content)]),
    ];

    public IEnumerable<ContentError> Check(CheckedContent content)
    {
        var languages = content.Files<TextDict>().Where(static one => one.Asset.textFiles is [{ }, ..]).DistinctBy(static one => one.Asset.textFiles[0]).Select(static one => (one.File.Bundle, Keys: KeysOf(one.Asset))).ToList();
        var windows = content.Files<Template>().Where(static one => one.Asset.Root.Get<Window>()).Select(static one => one.File.Path).ToHashSet();
        var told = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        foreach (var text in content.Texts.Where(text => text.Text != "" && (IsKey(text) || (windows.Contains(text.Path) && IsShownText(text)))))
        {
            if (Fault(text.Text) is { } fault) yield return text.Error(fault);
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

    static bool IsKey(WrittenText text) => Array.Exists(Keys, keys => text.Owner.IsAssignableTo(keys.Owner) && keys.Members.Contains(text.Member));

    /// <summary>All labels of a window are translated. Numbers, signs and single letters are shown as they stand.</summary>
    static bool IsShownText(WrittenText text) => text.Fills(typeof(Label), nameof(Label.text)) && Word().IsMatch(text.Text);

    [GeneratedRegex(@"^[^<{]*\p{L}{2}")]
    private static partial Regex Word();
}
