/*
 * Looks up the leaves of a tree of nested rectangles, each leaf listing polygon indices.
 * Deserialize fills the tree from the root down, and the searches then descend only into nodes
 * whose rectangle contains the point, widened by the range in GetLeafs. GetLeaf returns a single
 * node and writes no shared state. GetLeafs writes into one array that belongs to the tree, so its
 * result holds only until the next call, and two threads must not call it on one tree at once.
 */
namespace Skarn.Foundation;

/// <summary>Finds the polygons near a point of the floor.</summary>
public sealed class QuadTree
{
    // Deeper than any real tree, shallower than the stack.
    const int MaxDepth = 64;

    public Node root = new();

    /// <summary>Reused by every call of <see cref="GetLeafs"/>.</summary>
    public readonly Node[] getLeafsResult = new Node[512];

    /// <summary>
    /// Entries of getLeafsResult from this index on are left over from earlier calls and must not
    /// be read.
    /// </summary>
    public int getLeafsResultCount;

    public sealed class Node
    {
        /// <summary>
        /// Bytes of a node without polygons and children: 32 for the rectangle, 1 for the flag and
        /// 8 for the two counts, 41 in all. It must change together with Serialize and Deserialize.
        /// </summary>
        internal const int MinSize = 4 * sizeof(long) + sizeof(bool) + 2 * sizeof(int);

        public NavRect rect;
        public bool leaf;

        /// <summary>Indices of the polygons that reach into the rectangle.</summary>
        public int[]? navNodes;

        public Node[]? nodes;

        internal void Deserialize(BinaryReader reader, int navNodeCount, int depth = 0)
        {
            // The root has depth 0, so 65 levels pass and a node on the 66th throws.
            if (depth > MaxDepth) throw new InvalidDataException("The quad tree is too deep");

            rect.left = Fix64.Deserialize(reader);
            rect.top = Fix64.Deserialize(reader);
            rect.right = Fix64.Deserialize(reader);
            rect.bottom = Fix64.Deserialize(reader);
            leaf = reader.ReadBoolean();

            var count = reader.ReadCountOrNone(sizeof(int));
            if (count > 0) navNodes = reader.ReadInts(count);
            // As uint a negative index becomes huge, -1 for instance 4294967295, so one comparison
            // covers both ends. Without a list the result is null, not false, and nothing is
            // thrown.
            if (navNodes?.All(index => (uint)index < (uint)navNodeCount) == false)
                throw new InvalidDataException("The quad tree names a polygon that does not exist");

            var children = reader.ReadCountOrNone(MinSize);
            if (children == 0) return;
            nodes = new Node[children];
            for (var i = 0; i < children; i++)
            {
                nodes[i] = new();
                nodes[i].Deserialize(reader, navNodeCount, depth + 1);
            }
        }

        internal void Serialize(BinaryWriter writer)
        {
            writer.Write(rect.left.RawValue);
            writer.Write(rect.top.RawValue);
            writer.Write(rect.right.RawValue);
            writer.Write(rect.bottom.RawValue);
            writer.Write(leaf);
            writer.WriteInts(navNodes ?? []);
            writer.Write(nodes?.Length ?? 0);
            foreach (var child in nodes ?? []) child.Serialize(writer);
        }
    }

    internal void Deserialize(BinaryReader reader, int navNodeCount) => root.Deserialize(reader, navNodeCount);

    internal void Serialize(BinaryWriter writer) => root.Serialize(writer);

    public Node? GetLeaf(Fix64 x, Fix64 z) => GetLeaf(root, x, z);

    static Node? GetLeaf(Node node, Fix64 x, Fix64 z)
    {
        if (!node.rect.Contains(x, z, Fix64.Zero)) return null;
        if (node.leaf) return node;
        // Where children share an edge, the first in stored order that yields a leaf wins.
        foreach (var child in node.nodes ?? [])
        {
            if (GetLeaf(child, x, z) is { } found) return found;
        }
        return null;
    }

    /// <summary>Collects the leaves that reach into the range, at most as many as the result holds.</summary>
    public int GetLeafs(Fix64 x, Fix64 z, Fix64 range, out Node[] result)
    {
        getLeafsResultCount = 0;
        Collect(root, x, z, range);
        result = getLeafsResult;
        return getLeafsResultCount;
    }

    void Collect(Node node, Fix64 x, Fix64 z, Fix64 range)
    {
        if (!node.rect.Contains(x, z, range)) return;
        if (node.leaf)
        {
            // There is room here: the loop below checks for a full array before each descent, and
            // a root that is itself a leaf writes at index 0.
            getLeafsResult[getLeafsResultCount++] = node;
            return;
        }
        foreach (var child in node.nodes ?? [])
        {
            if (getLeafsResultCount == getLeafsResult.Length) return;
            Collect(child, x, z, range);
        }
    }
}
