using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Skarn.Platform;

/// <summary>
/// Makes objects from XML: an element names a class, its attributes fill public fields and properties, its child elements
/// fill members that hold more than one text can say. Used by templates and by every other XML asset.
/// </summary>
public sealed partial class XmlContent(AssetReader asset)
{
    public AssetReader Asset => asset;

    /// <summary>What "#name" means here.</summary>
    internal Dictionary<string, object> Ids { get; } = [];

    /// <summary>Included templates by their id: "#name/inner" looks into them.</summary>
    internal Dictionary<string, XmlContent> Included { get; } = [];

    /// <summary>What an including template gives for {name}, as written in its own content; none when this stands alone.</summary>
    internal (XmlContent Giver, XElement Element)? Arguments { get; init; }

    /// <summary>The payload as XML with line numbers, or none after a report.</summary>
    public XElement? Parse()
    {
        try
        {
            using var reader = XmlReader.Create(new StringReader(asset.Text));
            return XDocument.Load(reader, LoadOptions.SetLineInfo).Root;
        }
        catch (XmlException e)
        {
            asset.Report(e.Message, e.LineNumber);
            return null;
        }
    }

    /// <summary>An object of the registered class that the element names; none, after a report, when it is unknown or no T.</summary>
    public T? Create<T>(XElement element) where T : class
    {
        var type = AssetTypes.Find(element.Name.LocalName);
        if (type is not null && type.IsAssignableTo(typeof(T))) return (T)Activator.CreateInstance(type)!;
        Report(element, type is null ? $"there is no class '{element.Name.LocalName}'" : $"{type.Name} cannot stand here");
        return null;
    }

    /// <summary>Fills the members of an object from the element's attributes and children.</summary>
    public void Fill(object target, XElement element)
    {
        FillAttributes(target, element);
        var members = AuthoredMembers.Of(target.GetType());
        foreach (var child in element.Elements())
        {
            if (members.Find(child.Name.LocalName) is { } member) FillMember(target, member, child);
            else Report(child, $"{target.GetType().Name} has no '{child.Name.LocalName}'");
        }
    }

    /// <summary>For elements whose children mean something else than members.</summary>
    public void FillAttributes(object target, XElement element)
    {
        var members = AuthoredMembers.Of(target.GetType());
        foreach (var attribute in element.Attributes())
        {
            if (members.Find(attribute.Name.LocalName) is { } member) Set(target, member, attribute.Value, attribute);
            else if (attribute.Name.LocalName != "id") Report(attribute, $"{target.GetType().Name} has no '{attribute.Name.LocalName}'");
        }
    }

    /// <summary>See <see cref="FindsControlsAttribute"/>.</summary>
    internal void FindControls(Component target, XElement element)
    {
        foreach (var field in target.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
        {
            if (field.FieldType != typeof(Node) && !field.FieldType.IsAssignableTo(typeof(Component)) || field.GetValue(target) is not null) continue;
            if (Ids.ContainsKey(field.Name))
            {
                if (FindLocal(field.FieldType, $"#{field.Name}", element, out var control)) field.SetValue(target, control);
            }
            else if (new NullabilityInfoContext().Create(field).ReadState == NullabilityState.NotNull)
            {
                Report(element, $"{target.GetType().Name} needs a {field.FieldType.Name} with the id '{field.Name}'");
            }
        }
    }

    void Set(object target, AuthoredMember member, string text, XObject place)
    {
        if (Convert(member.Type, text, place, out var value)) Try(place, () => member.Set(target, value));
    }

    /// <summary>One element for a nested object, for one more entry of a list, or for one more call of an event.</summary>
    void FillMember(object target, AuthoredMember member, XElement element)
    {
        if (member.Type.IsAssignableTo(typeof(EventList)))
        {
            if (ReadCall(element, member.Type) is not { } call) return;
            if (member.Get(target) is null) member.Set(target, Activator.CreateInstance(member.Type));
            ((EventList)member.Get(target)!).Add(call);
            return;
        }
        var listed = ListedType(member.Type);
        if (!MakeNested(listed ?? member.Type, listed is null ? member.Get(target) : null, element, out var value)) return;
        if (listed is not null) value = Append((IList?)member.Get(target), value, member.Type, listed);
        Try(element, () => member.Set(target, value));
    }

    bool MakeNested(Type type, object? present, XElement element, out object? value)
    {
        value = present;
        if (!AuthoredMembers.Of(type).IsAuthored) return Convert(type, element.Value, element, out value);
        value ??= Activator.CreateInstance(type)!;
        Fill(value, element);
        return true;
    }

    static IList Append(IList? list, object? value, Type listType, Type listed)
    {
        if (!listType.IsArray)
        {
            list ??= (IList)Activator.CreateInstance(listType)!;
            list.Add(value);
            return list;
        }
        var longer = Array.CreateInstance(listed, (list?.Count ?? 0) + 1);
        list?.CopyTo(longer, 0);
        longer.SetValue(value, longer.Length - 1);
        return longer;
    }

    static Type? ListedType(Type type) =>
        type.IsArray ? type.GetElementType() : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GenericTypeArguments[0] : null;

    EventCall? ReadCall(XElement element, Type events)
    {
        var name = (string?)element.Attribute("call") ?? "";
        var written = element.Attribute("value");
        if (!Convert(typeof(object), (string?)element.Attribute("target") ?? "", element, out var target)) return null;
        var argument = events.IsGenericType ? events.GenericTypeArguments[0] : null;
        // What a node itself cannot do is asked of its components.
        object[] targets = target is Node node ? [node, .. node.Components] : [target!];
        var (called, found) = targets.Select(one => (one, EventCall.Find(one.GetType(), name, written is not null, argument))).FirstOrDefault(static one => one.Item2 is not null);
        if (found is not { } operation)
        {
            Report(element, $"{target!.GetType().Name} has no '{name}' that fits");
            return null;
        }
        object? value = null;
        if (written is not null && !Convert(operation.Passed, written.Value, written, out value)) return null;
        return new(called, operation.Operation, value, PassesArgument: written is null);
    }

    /// <summary>False, after a report, when the text does not say such a value, or when it is left to an including template.</summary>
    internal bool Convert(Type type, string text, XObject place, out object? value)
    {
        value = null;
        if (Placeholder().Match(text) is { Success: true } placeholder)
        {
            // An argument alone is read where it was written: its references mean that place.
            if (placeholder.Length == text.Length && Arguments?.Element.Attribute(placeholder.Groups["name"].Value) is { } argument)
                return Arguments.Value.Giver.Convert(type, argument.Value, argument, out value);
            if (FillPlaceholders(text, place) is not { } filled) return false;
            text = filled;
        }
        if (Nullable.GetUnderlyingType(type) is { } given)
        {
            if (text == "") return true;
            type = given;
        }
        if (ContentReference.ListedAsset(type) is { } listedAsset)
        {
            value = ContentReference.ReadList(asset, type, listedAsset, Entries(text).Select(name => ((string?)name, LineOf(place))));
            return true;
        }
        if (ListedType(type) is { } listed)
        {
            IList? list = null;
            foreach (var entry in Entries(text))
            {
                if (!Convert(listed, entry, place, out var item)) return false;
                list = Append(list, item, type, listed);
            }
            value = list ?? (type.IsArray ? Array.CreateInstance(listed, 0) : Activator.CreateInstance(type));
            return true;
        }
        if (ContentText.ParserOf(type) is { } parse) return Try(place, () => parse(text), out value);
        if (text.StartsWith('#')) return FindLocal(type, text, place, out value);
        if (ContentReference.IsReference(type))
        {
            value = ContentReference.Read(asset, type, text, LineOf(place));
            return value is not null || text == "";
        }
        Report(place, $"'{text}' cannot be a {type.Name}");
        return false;
    }

    static string[] Entries(string text) => text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    string? FillPlaceholders(string text, XObject place)
    {
        var missing = false;
        var filled = Placeholder().Replace(text, match =>
        {
            var name = match.Groups["name"].Value;
            if (Arguments is { } given && given.Element.Attribute(name) is { } argument)
                return given.Giver.FillPlaceholders(argument.Value, argument) ?? "";
            if (match.Groups["default"].Success) return match.Groups["default"].Value;
            missing = true;
            if (Arguments is { } incomplete) incomplete.Giver.Report(incomplete.Element, $"'{asset.Name}' needs '{name}'");
            return "";
        });
        return missing ? null : filled;
    }

    [GeneratedRegex(@"\{(?<name>[A-Za-z]\w*)(=(?<default>[^}]*))?\}")]
    private static partial Regex Placeholder();

    /// <summary>"#name", "#name/inner" inside an included template, "#name.Class" for one component of a node.</summary>
    bool FindLocal(Type type, string text, XObject place, out object? value)
    {
        var dot = text.IndexOf('.');
        value = Find(dot < 0 ? text[1..] : text[1..dot]);
        if (dot >= 0) value = (value as Node)?.Components.FirstOrDefault(component => component.GetType().Name == text[(dot + 1)..]);
        else if (value is Node node && !type.IsInstanceOfType(node)) value = node.Components.FirstOrDefault(type.IsInstanceOfType);
        else if (value is Component component && type == typeof(Node)) value = component.Node;

        if (type.IsInstanceOfType(value)) return true;
        Report(place, $"there is no {(type == typeof(object) ? "node or component" : type.Name)} '{text}'");
        return false;
    }

    object? Find(string path)
    {
        var slash = path.IndexOf('/');
        return slash < 0 ? Ids.GetValueOrDefault(path) : Included.GetValueOrDefault(path[..slash])?.Find(path[(slash + 1)..]);
    }

    bool Try(XObject place, Func<object?> read, out object? value)
    {
        object? result = null;
        var succeeded = Try(place, () => { result = read(); });
        value = result;
        return succeeded;
    }

    bool Try(XObject place, Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e)
        {
            Report(place, e.Message);
            return false;
        }
    }

    /// <summary>Reports a fault at an element or attribute.</summary>
    public void Report(XObject place, string message) => asset.Report(message, LineOf(place));

    static int LineOf(XObject place) => ((IXmlLineInfo)place).LineNumber;
}
