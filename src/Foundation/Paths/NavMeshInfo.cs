namespace Skarn.Foundation;

/// <summary>
/// The walkable floor of a battle scene as convex polygons. Read-only after loading,
/// but its quad tree has scratch space: one thread searches it at a time.
/// </summary>
public sealed class NavMeshInfo
{
    /// <summary>How far outside the mesh a point may lie and still find a polygon.</summary>
    static readonly Fix64 NearRange = (Fix64)100;

    public NavVec3[] vertexes = [];
    public NavNode[] nodes = [];
    public NavVec3 min, max;
    public QuadTree quadTree = new();

    /// <summary>Null for data that is cut off or contradicts itself.</summary>
    public static NavMeshInfo? DeserializeObject(byte[] data)
    {
        using var reader = new BinaryReader(new MemoryStream(data));
        var mesh = new NavMeshInfo();
        try
        {
            mesh.Deserialize(reader);
            return mesh;
        }
        catch (Exception e) when (e is EndOfStreamException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>The same mesh for another thread.</summary>
    public NavMeshInfo Share() => new() { vertexes = vertexes, nodes = nodes, min = min, max = max, quadTree = new() { root = quadTree.root } };

    public byte[] SerializeObject()
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.WritePoints(vertexes);
        writer.Write(nodes.Length);
        foreach (var node in nodes) node.Serialize(writer);
        min.Serialize(writer);
        max.Serialize(writer);
        quadTree.Serialize(writer);
        return stream.ToArray();
    }

    public void Deserialize(BinaryReader reader)
    {
        vertexes = reader.ReadPoints(reader.ReadCount(NavVec3.Size));

        nodes = new NavNode[reader.ReadCount(sizeof(int))];
        for (var i = 0; i < nodes.Length; i++)
        {
            nodes[i] = new();
            nodes[i].Deserialize(reader);
            CheckIndices(nodes[i], i);
        }

        min = NavVec3.Deserialize(reader);
        max = NavVec3.Deserialize(reader);
        quadTree = new();
        quadTree.Deserialize(reader, nodes.Length);
    }

    /// <summary>Searches trust the indices, so a wrong one must not get further than here.</summary>
    void CheckIndices(NavNode node, int index)
    {
        var valid = node.nodeID == index
            && node.poly.All(IsVertex)
            && node.linkedNodes.All(link => link.nid < 0 || (IsVertex(link.pt1) && IsVertex(link.pt2)));
        if (!valid) throw new InvalidDataException($"Polygon {index} has a wrong index");

        bool IsVertex(int vertex) => (uint)vertex < (uint)vertexes.Length;
    }

    /// <summary>The polygon that contains the position, or -1.</summary>
    public int getNavNode(NavVec3 pos)
    {
        foreach (var index in quadTree.GetLeaf(pos.x, pos.z)?.navNodes ?? [])
        {
            if (inPoly(pos, nodes[index].poly)) return nodes[index].nodeID;
        }
        return -1;
    }

    /// <summary>The polygon with the nearest edge, each edge taken as an infinite line; -1 when none is near.</summary>
    public int getNeareastNavNode(NavVec3 pos)
    {
        var best = Fix64.MaxValue;
        var answer = -1;
        var count = quadTree.GetLeafs(pos.x, pos.z, NearRange, out var leafs);
        foreach (var leaf in leafs.AsSpan(0, count))
        {
            foreach (var index in leaf.navNodes ?? [])
            {
                var poly = nodes[index].poly;
                for (var k = 0; k < poly.Length; k++)
                {
                    var end = k + 1 < poly.Length ? poly[k + 1] : poly[0];
                    var distance = NavVec3.SquareDistAZAndDropPointToLine(pos, vertexes[poly[k]], vertexes[end], out _);
                    if (distance >= best) continue;
                    best = distance;
                    answer = nodes[index].nodeID;
                }
            }
        }
        return answer;
    }

    /// <summary>For convex polygons whose vertices turn from +z toward +x.</summary>
    public bool inPoly(NavVec3 p, int[] poly)
    {
        if (poly.Length < 3) return false;

        // The polygon is a fan around its first vertex: find the one triangle whose angle holds the point.
        var hub = vertexes[poly[0]];
        if (NavVec3.cross(hub, p, vertexes[poly[1]]) < Fix64.Zero) return false;
        if (NavVec3.cross(hub, p, vertexes[poly[^1]]) > Fix64.Zero) return false;

        int low = 2, high = poly.Length - 1, found = -1;
        while (low <= high)
        {
            var middle = (low + high) / 2;
            if (NavVec3.cross(hub, p, vertexes[poly[middle]]) < Fix64.Zero)
            {
                found = middle;
                high = middle - 1;
            }
            else
            {
                low = middle + 1;
            }
        }
        return found >= 0 && NavVec3.cross(vertexes[poly[found - 1]], p, vertexes[poly[found]]) > Fix64.Zero;
    }
}
