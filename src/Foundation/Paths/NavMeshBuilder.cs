/*
 * Turns loose polygons into a mesh that can be searched. Build brings the corners of each into one
 * turning direction, gives equal corners one shared index and shifts them by the nudge, then fills
 * the bounds. Link finds neighbours by comparing those indices, and Divide sorts the polygons into
 * a quad tree by their bounding boxes, so both need the finished nodes. A polygon that is not
 * convex, or two that run along an edge in the same direction, end in an InvalidDataException.
 */
namespace Skarn.Foundation;

/// <summary>Makes a searchable mesh of convex polygons. Neighbours share whole edges, with the same two vertices.</summary>
public static class NavMeshBuilder
{
    const int MaxLeafPolygons = 8;
    /// <summary>
    /// Ends the division where more than 8 polygons meet in one point, since no split would part
    /// them; such a leaf holds them all.
    /// </summary>
    const int MaxTreeDepth = 8;

    /// <summary>
    /// Moves the mesh by less than a hundredth. Positions are whole units, and on a border they would lie in no polygon:
    /// with these two fractions, in the golden ratio, no edge between whole vertices meets a whole position.
    /// </summary>
    static readonly Fix64 NudgeX = new(16777216L), NudgeZ = new(10368890L);

    /// <summary>The vertices of a polygon may run in either direction.</summary>
    public static NavMeshInfo Build(IReadOnlyList<NavVec3[]> polygons)
    {
        var vertexes = new List<NavVec3>();
        var vertexIndices = new Dictionary<NavVec3, int>();
        var nodes = new NavNode[polygons.Count];
        for (var i = 0; i < nodes.Length; i++)
        {
            var corners = InSearchOrder(polygons[i], i);
            int[] poly = [.. corners.Select(IndexOf)];
            // Read back from the list, so that centre and bounds carry the nudge as well.
            corners = [.. poly.Select(vertex => vertexes[vertex])];
            var (min, max) = Bounds(corners);
            nodes[i] = new() { nodeID = i, poly = poly, gravity = Centre(corners), min = min, max = max };
        }

        var mesh = new NavMeshInfo { vertexes = [.. vertexes], nodes = nodes };
        (mesh.min, mesh.max) = Bounds(mesh.vertexes);
        Link(mesh);
        mesh.quadTree.root = Divide(mesh, mesh.min, mesh.max, [.. nodes.Select(node => node.nodeID)], 0);
        return mesh;

        int IndexOf(NavVec3 vertex)
        {
            // The key is the corner before the nudge, height included: corners that differ only in
            // y stay apart, and their polygons get no link there.
            if (vertexIndices.TryGetValue(vertex, out var index)) return index;
            vertexIndices.Add(vertex, vertexes.Count);
            vertexes.Add(new(vertex.x + NudgeX, vertex.y, vertex.z + NudgeZ));
            return vertexes.Count - 1;
        }
    }

    /// <summary>Turning from +z toward +x, as <see cref="NavMeshInfo.inPoly"/> expects it.</summary>
    static NavVec3[] InSearchOrder(NavVec3[] polygon, int index)
    {
        if (TurnsOneWay(polygon)) return polygon;
        NavVec3[] reversed = [.. polygon.Reverse()];
        if (TurnsOneWay(reversed)) return reversed;
        throw new InvalidDataException($"Polygon {index} is not convex");
    }

    static bool TurnsOneWay(NavVec3[] polygon)
    {
        var area = Fix64.Zero;
        for (var i = 0; i < polygon.Length; i++)
        {
            var next = polygon[(i + 1) % polygon.Length];
            var turn = NavVec3.cross(polygon[i], next, polygon[(i + 2) % polygon.Length]);
            // Seen from the first vertex too: a star turns one way as well.
            var fan = NavVec3.cross(polygon[0], polygon[i], next);
            // A turn of 0 passes, so a corner may lie on a straight edge.
            if (turn > Fix64.Zero || fan > Fix64.Zero || polygon[i] == next) return false;
            area += fan;
        }
        // Twice the area, negative in the wanted direction: the square (0,0), (0,1), (1,1), (1,0)
        // in x and z gives -2. Zero means a flat polygon or fewer than three corners.
        return area < Fix64.Zero;
    }

    static NavVec3 Centre(NavVec3[] corners)
    {
        // The mean of the corners, not of the area: an extra corner on an edge draws it that way.
        NavVec3 sum = default;
        foreach (var corner in corners) sum = new(sum.x + corner.x, sum.y + corner.y, sum.z + corner.z);
        var count = (Fix64)corners.Length;
        return new(sum.x / count, sum.y / count, sum.z / count);
    }

    /// <summary>
    /// Min and Max throw on an empty array, so a mesh without polygons gets zero bounds.
    /// </summary>
    static (NavVec3 Min, NavVec3 Max) Bounds(NavVec3[] points) => points.Length == 0 ? default : (
        new(points.Min(point => point.x), points.Min(point => point.y), points.Min(point => point.z)),
        new(points.Max(point => point.x), points.Max(point => point.y), points.Max(point => point.z)));

    static void Link(NavMeshInfo mesh)
    {
        // As all polygons turn the same way, neighbours run along their border in opposite directions.
        var owners = new Dictionary<(int From, int To), int>();
        foreach (var node in mesh.nodes)
        {
            foreach (var edge in Edges(node))
            {
                if (!owners.TryAdd(edge, node.nodeID))
                    throw new InvalidDataException($"Polygons {owners[edge]} and {node.nodeID} overlap");
            }
        }

        // A second pass, as a neighbour may come later in the list.
        foreach (var node in mesh.nodes)
        {
            var links = new List<NodeLinkItem>();
            foreach (var (from, to) in Edges(node))
            {
                // An edge that no polygon runs backwards is the rim of the floor.
                if (!owners.TryGetValue((to, from), out var neighbor)) continue;
                var length = Fix64.Sqrt(NavVec3.DistAZSquare(mesh.vertexes[from], mesh.vertexes[to]));
                links.Add(new() { nid = neighbor, pt1 = from, pt2 = to, length = length });
            }
            node.linkedNodes = [.. links];
        }
    }

    static IEnumerable<(int From, int To)> Edges(NavNode node) =>
        node.poly.Select((vertex, i) => (vertex, node.poly[(i + 1) % node.poly.Length]));

    static QuadTree.Node Divide(NavMeshInfo mesh, NavVec3 min, NavVec3 max, int[] inside, int depth)
    {
        var node = new QuadTree.Node { rect = new() { left = min.x, right = max.x, top = min.z, bottom = max.z } };
        if (inside.Length <= MaxLeafPolygons || depth == MaxTreeDepth)
        {
            node.leaf = true;
            node.navNodes = inside.Length > 0 ? inside : null;
            return node;
        }

        var two = (Fix64)2;
        var middle = new NavVec3((min.x + max.x) / two, Fix64.Zero, (min.z + max.z) / two);
        node.nodes =
        [
            Child(min, middle),
            Child(new(middle.x, min.y, min.z), new(max.x, max.y, middle.z)),
            Child(new(min.x, min.y, middle.z), new(middle.x, max.y, max.z)),
            Child(middle, max),
        ];
        return node;

        // A polygon across the middle goes into each quarter it touches, because getNavNode looks
        // in one leaf only.
        QuadTree.Node Child(NavVec3 from, NavVec3 to) =>
            Divide(mesh, from, to, [.. inside.Where(index => Touches(mesh.nodes[index], from, to))], depth + 1);
    }

    /// <summary>
    /// Compares bounding boxes, touching sides included. A polygon may be listed where only its box
    /// reaches, which costs getNavNode one more test in inPoly.
    /// </summary>
    static bool Touches(NavNode node, NavVec3 min, NavVec3 max) =>
        node.min.x <= max.x && node.max.x >= min.x && node.min.z <= max.z && node.max.z >= min.z;
}
