/*
 * Builds a template's tree of nodes from XML. ReadNode, ReadChildren and ReadComponent walk the
 * elements, set the nodes' own attributes at once and note ids, while the filling of components
 * waits in a list that Read runs at the end. For a <Use>, Include reads the other template's XML
 * into the same node, with an XmlContent of its own but the same list. Faults inside the tree are
 * reported and the walk goes on; Read gives none only when the top element cannot be used.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Skarn.Platform;

/// <summary>Reads a template: first all nodes and components, then their members, so that references may point ahead.</summary>
sealed class TemplateReader
{
    /// <summary>
    /// A new attribute needs a line in SetUp too. On a &lt;Use&gt;, names outside this list, except
    /// "template", count as arguments.
    /// </summary>
    static readonly string[] NodeAttributes = ["id", "name", "tag", "layer", "active", "pos", "turn", "scale"];

    /// <summary>
    /// Runs in the order of adding: an included template's fills come before those of the
    /// &lt;Use&gt; around it, whose values therefore win.
    /// </summary>
    readonly List<Action> _fills = [];

    public static Template? Read(AssetReader asset)
    {
        var content = new XmlContent(asset);
        if (content.Parse() is not { } source) return null;
        if (source.Name.LocalName is not ("Node" or "Scene" or "Use"))
        {
            content.Report(source, "a template begins with <Node>, <Scene> or <Use>");
            return null;
        }
        var reader = new TemplateReader();
        var root = Node.NewTemplate(asset.Name);
        // The template's own top is the first node, so that it can be switched off, moved and named like any other.
        reader.ReadNode(content, source, root);
        foreach (var fill in reader._fills) fill();
        return new(root, asset, source);
    }

    void ReadNode(XmlContent content, XElement element, Node node)
    {
        if (element.Name.LocalName == "Use")
        {
            Include(content, element, node);
            return;
        }
        SetUp(content, element, node);
        foreach (var attribute in element.Attributes())
            if (!NodeAttributes.Contains(attribute.Name.LocalName)) content.Report(attribute, $"a node has no '{attribute.Name.LocalName}'");
        ReadChildren(content, element, node, below: node);
    }

    /// <summary>
    /// Components go to the node itself, child nodes to "below". The two differ only for a
    /// &lt;Use&gt; whose template has a content node.
    /// </summary>
    void ReadChildren(XmlContent content, XElement element, Node node, Node below)
    {
        foreach (var child in element.Elements())
        {
            if (child.Name.LocalName is "Node" or "Use") ReadNode(content, child, new Node(parent: below));
            else ReadComponent(content, child, node);
        }
    }

    void ReadComponent(XmlContent content, XElement element, Node node)
    {
        // One that an included template has already made, also of a class below the named one, is only changed.
        var type = element.Parent!.Name.LocalName == "Use" ? AssetTypes.Find(element.Name.LocalName) : null;
        // Without a type nothing matches, so under a plain <Node> two elements of one class make
        // two components.
        var component = node.Components.FirstOrDefault(known => type?.IsInstanceOfType(known) == true);
        if (component is null)
        {
            component = content.Create<Component>(element);
            if (component is null) return;
            node.Attach(component);
        }
        Remember(content, element, component);
        _fills.Add(() =>
        {
            // Fill must come first: FindControls passes over fields that already have a value, so
            // what the author wrote wins.
            content.Fill(component, element);
            if (component.GetType().IsDefined(typeof(FindsControlsAttribute), inherit: true)) content.FindControls(component, element);
        });
    }

    /// <summary>Another template's content with this element's attributes as its arguments.</summary>
    void Include(XmlContent content, XElement element, Node node)
    {
        // Without a template the node stays in the tree, but its attributes and children are not
        // read.
        if (element.Attribute("template") is not { } name)
        {
            content.Report(element, "<Use> needs a template");
            return;
        }
        if (!content.Convert(typeof(Template), name.Value, name, out var found) || found is not Template template) return;
        foreach (var argument in element.Attributes())
        {
            // The brace is left open so that the search for "speed" finds both "{speed}" and
            // "{speed=3}".
            if (!NodeAttributes.Contains(argument.Name.LocalName) && argument != name && !template.Reader.Text.Contains($"{{{argument.Name.LocalName}"))
                content.Report(argument, $"'{template.Name}' takes no '{argument.Name.LocalName}'");
        }

        // Later steps win: first the template's name, then what its top element says, then the
        // attributes of this <Use>.
        node.Name = template.Name;
        var inner = new XmlContent(template.Reader) { Arguments = (content, element) };
        ReadNode(inner, template.Source, node);
        SetUp(content, element, node);
        if ((string?)element.Attribute("id") is { } id) content.Included[id] = inner;
        // The ids in inner are known only after its ReadNode. A template without a node called
        // "content" takes the children directly below its top.
        ReadChildren(content, element, node, below: inner.Ids.GetValueOrDefault("content") as Node ?? node);
    }

    void SetUp(XmlContent content, XElement element, Node node)
    {
        Remember(content, element, node);
        Set<string>("name", name => node.Name = name);
        Set<string>("tag", tag => node.Tag = tag);
        Set<Layer>("layer", layer => SetLayer(node, layer));
        Set<bool>("active", active => node.Active = active);
        Set<Vector3>("pos", position => node.LocalPosition = position);
        Set<Quaternion>("turn", rotation => node.LocalRotation = rotation);
        Set<Vector3>("scale", scale => node.LocalScale = scale);

        void Set<T>(string name, Action<T> set)
        {
            if (element.Attribute(name) is { } attribute && content.Convert(typeof(T), attribute.Value, attribute, out var value)) set((T)value!);
        }
    }

    /// <summary>
    /// A plain node has no children yet when this runs; for a &lt;Use&gt; the included nodes
    /// already stand, and all take the layer.
    /// </summary>
    static void SetLayer(Node node, Layer layer)
    {
        node.Layer = layer;
        foreach (var child in node.Children) SetLayer(child, layer);
    }

    /// <summary>
    /// Nodes and components share one set of ids. The first holder keeps the id, and the text is
    /// taken as written, with no placeholders filled.
    /// </summary>
    static void Remember(XmlContent content, XElement element, object meant)
    {
        if ((string?)element.Attribute("id") is { } id && !content.Ids.TryAdd(id, meant)) content.Report(element, $"the id '{id}' is used twice");
    }
}
