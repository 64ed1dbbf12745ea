/*
 * Holds one polygon of the mesh with its neighbours and ready-made paths, and reads and writes it
 * as binary data. The search asks isLinkTo for the width of a border and getLinkBorder for its two
 * vertices; both go through FindLink. Deserialize must read the fields in the order in which
 * Serialize writes them, and NavMeshInfo checks the vertex indices afterwards.
 */
namespace Skarn.Foundation;

/// <summary>One convex polygon of the walkable floor.</summary>
public sealed class NavNode
{
    /// <summary>Also the polygon's index in the mesh.</summary>
    public int nodeID;

    public int[] poly = [];
    public NodeLinkItem[] linkedNodes = [];

    /// <summary>Ready-made paths from here, by the target's id.</summary>
    public WayPoints?[]? wayPointsNodes;

    /// <summary>The centre, which stands for the polygon in the costs of a search.</summary>
    public NavVec3 gravity;

    public NavVec3 min, max;

    public bool isLinkTo(int nid, out Fix64 length)
    {
        var found = FindLink(nid, out var link);
        length = link.length;
        return found;
    }

    /// <summary>
    /// Without a link both indices are -1, which must not be used on the vertexes.
    /// </summary>
    public bool getLinkBorder(int nid, out int pt1, out int pt2)
    {
        var found = FindLink(nid, out var link);
        (pt1, pt2) = found ? (link.pt1, link.pt2) : (-1, -1);
        return found;
    }

    bool FindLink(int nid, out NodeLinkItem found)
    {
        found = default;
        // Links with a negative id lead nowhere, so asking for one must not match them.
        if (nid < 0 || nid == nodeID) return false;
        foreach (ref readonly var link in linkedNodes.AsSpan())
        {
            if (link.nid != nid) continue;
            found = link;
            return true;
        }
        return false;
    }

    public void Deserialize(BinaryReader reader)
    {
        nodeID = reader.ReadInt32();
        poly = reader.ReadInts(reader.ReadCount(sizeof(int)));

        linkedNodes = new NodeLinkItem[reader.ReadCount(NodeLinkItem.Size)];
        for (var i = 0; i < linkedNodes.Length; i++)
        {
            linkedNodes[i] = new()
            {
                nid = reader.ReadInt32(),
                pt1 = reader.ReadInt32(),
                pt2 = reader.ReadInt32(),
                length = Fix64.Deserialize(reader),
            };
        }

        // A target takes at least its own count of 4 bytes, which bounds how many the data can
        // hold.
        var targets = reader.ReadCount(sizeof(int));
        wayPointsNodes = targets == 0 ? null : new WayPoints?[targets];
        for (var i = 0; i < targets; i++)
        {
            // A count of 0 leaves the entry null; Serialize writes 0 for a target without a path.
            var count = reader.ReadCountOrNone(NavVec3.Size);
            if (count > 0) wayPointsNodes![i] = new() { points = reader.ReadPoints(count) };
        }

        gravity = NavVec3.Deserialize(reader);
        min = NavVec3.Deserialize(reader);
        max = NavVec3.Deserialize(reader);
    }

    internal void Serialize(BinaryWriter writer)
    {
        writer.Write(nodeID);
        writer.WriteInts(poly);

        writer.Write(linkedNodes.Length);
        foreach (var link in linkedNodes)
        {
            writer.Write(link.nid);
            writer.Write(link.pt1);
            writer.Write(link.pt2);
            writer.Write(link.length.RawValue);
        }

        writer.Write(wayPointsNodes?.Length ?? 0);
        foreach (var wayPoints in wayPointsNodes ?? []) writer.WritePoints(wayPoints?.points ?? []);

        gravity.Serialize(writer);
        min.Serialize(writer);
        max.Serialize(writer);
    }
}

/// <summary>The border that a polygon shares with a neighbour.</summary>
public struct NodeLinkItem
{
    /// <summary>
    /// 12 bytes of indices and 8 of length make 20. It must follow the fields that Serialize writes
    /// for a link.
    /// </summary>
    internal const int Size = 3 * sizeof(int) + sizeof(long);

    public int nid;
    public int pt1, pt2;
    public Fix64 length;
}

/// <summary>
/// The corners of one path without its start and end, which AStar adds.
/// </summary>
public sealed class WayPoints
{
    public NavVec3[] points = [];
}
