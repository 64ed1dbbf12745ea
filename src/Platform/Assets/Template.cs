using System.Numerics;

namespace Skarn.Platform;

/// <summary>An authored tree of nodes. It stands outside every scene and runs no hooks; its clones do.</summary>
public sealed class Template(Node root) : Asset
{
    public Node Root => root;

    public Node Clone(Node? parent = null) => root.Clone(parent);
    public Node Clone(Vector3 position, Quaternion rotation, Node? parent = null) => root.Clone(position, rotation, parent);
}
