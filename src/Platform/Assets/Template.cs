using System.Numerics;
using System.Xml.Linq;

namespace Skarn.Platform;

/// <summary>An authored tree of nodes. It stands outside every scene and runs no hooks; its clones do.</summary>
public sealed class Template : Asset
{
    internal Template(Node root, AssetReader reader, XElement source)
    {
        Root = root;
        Reader = reader;
        Source = source;
    }

    public Node Root { get; }

    // What other templates need to read it again with arguments of their own.
    internal AssetReader Reader { get; }
    internal XElement Source { get; }

    public Node Clone(Node? parent = null) => Root.Clone(parent);
    public Node Clone(Vector3 position, Quaternion rotation, Node? parent = null) => Root.Clone(position, rotation, parent);
}
