using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Skarn.ContentBuilder;

/// <summary>
/// Finds the texts of templates, timelines and animators. What a template is given for a {name} fills the member where that name stands,
/// and is found where it was given.
/// </summary>
/// <param name="templates">All of them, as "bundle:name".</param>
sealed partial class XmlTexts(Dictionary<string, XElement> templates)
{
    readonly Dictionary<XElement, ILookup<string, WrittenMember>> _parameters = [];

    public IEnumerable<WrittenText> Read(string path, string bundle, XElement root)
    {
        foreach (var (member, text, line) in Texts(root, bundle))
        {
            var standing = Parameter().Replace(text, static parameter => parameter.Groups["default"].Value);
            // A part of a text that others complete says nothing alone.
            if (standing == text || IsParameter(text)) yield return new(path, line, member.Owner, member.Name, standing);
        }
    }

    IEnumerable<(WrittenMember Member, string Text, int Line)> Texts(XElement root, string bundle)
    {
        foreach (var element in root.DescendantsAndSelf())
        {
            var members = element.Name.LocalName == "Use" ? Parameters(element, bundle) : ClassOf(element) is { } type ? MembersOf(type, element) : null;
            if (members is null) continue;
            foreach (var attribute in element.Attributes())
            {
                foreach (var member in members[attribute.Name.LocalName])
                    foreach (var text in Entries(member, attribute.Value)) yield return (member, text, ((IXmlLineInfo)attribute).LineNumber);
            }
        }
    }

    static ILookup<string, WrittenMember> MembersOf(Type type, XElement element) => element.Attributes()
        .Select(attribute => (attribute.Name.LocalName, Member: WrittenMember.Find(type, attribute.Name.LocalName)))
        .Where(static one => one.Member is { IsText: true })
        .ToLookup(static one => one.LocalName, static one => one.Member!);

    /// <summary>The members that the arguments of an included template fill, also through templates inside it.</summary>
    ILookup<string, WrittenMember>? Parameters(XElement use, string bundle)
    {
        var name = (string?)use.Attribute("template") ?? "";
        if (!name.Contains(':')) name = $"{bundle}:{name}";
        if (!templates.TryGetValue(name, out var template)) return null;
        if (_parameters.TryGetValue(template, out var known)) return known;
        return _parameters[template] = Texts(template, name[..name.IndexOf(':')])
            .Where(static one => IsParameter(one.Text))
            .ToLookup(static one => Parameter().Match(one.Text).Groups["name"].Value, static one => one.Member);
    }

    /// <summary>An element names a member of the class around it, else a class.</summary>
    static Type? ClassOf(XElement element) =>
        element.Parent is { } parent && parent.Name.LocalName is not ("Node" or "Scene" or "Use") && ClassOf(parent) is { } outer && WrittenMember.Find(outer, element.Name.LocalName) is { } member
            ? member.ItemType : AssetTypes.Find(element.Name.LocalName);

    static string[] Entries(WrittenMember member, string text) =>
        member.Type == typeof(string) ? [text] : text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    static bool IsParameter(string text) => Parameter().Match(text) is { Success: true } match && match.Length == text.Length;

    [GeneratedRegex(@"\{(?<name>[A-Za-z]\w*)(=(?<default>[^}]*))?\}")]
    private static partial Regex Parameter();
}
