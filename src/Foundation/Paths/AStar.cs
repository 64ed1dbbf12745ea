/*
 * Finds a way across a navigation mesh as a list of points. Reset must come first, as it sizes the
 * arrays that the later steps share. FindPathUsePreProcess answers a repeated question from the
 * last result and otherwise runs Search, which finds the polygons of both ends, prefers a path
 * stored in the mesh for distant ends, and else runs calcAStarPolyPath. That leaves its polygons
 * in mAStarNodes, from which calcWayPoints makes the corners. As searches overwrite these arrays,
 * one instance serves one search at a time.
 */
namespace Skarn.Foundation;

/// <summary>
/// Searches the polygons of a mesh, then pulls a string through the borders between them.
/// All arrays are made by <see cref="Reset"/>: a search allocates nothing.
/// </summary>
public sealed partial class AStar
{
    /// <summary>The half width that a border must have to be walked through, and the distance kept from its ends.</summary>
    static readonly Fix64 Margin = Fix64.One / (Fix64)2;

    static readonly Fix64 Tolerance = (Fix64)0.001m;

    /// <summary>Squared: only ends further apart than 1000 use the paths stored in the mesh.</summary>
    readonly Fix64 dontUsePreWayPointDistance = (Fix64)1000000;

    NavMeshInfo? mNavMeshInfo;
    FindNode[] nodeFind = [];
    OpenNode[] mOpenList = [];
    int[] mAStarNodes = [];
    /// <summary>
    /// Entry i is the border between polygons i and i + 1 of mAStarNodes, with both ends already
    /// pulled in.
    /// </summary>
    NavVec3[,] mAStartBorders = new NavVec3[0, 2];
    NavVec3[] mFindPathResult = [];
    int mFindPathResultCount;
    NavVec3 lastStartPos, lastEndPos;

    public NavMeshInfo? NavMeshInfo => mNavMeshInfo;

    public void Reset(NavMeshInfo? mesh)
    {
        mNavMeshInfo = mesh;
        if (mesh == null) return;

        var count = mesh.nodes.Length;
        nodeFind = [.. mesh.nodes.Select(node => new FindNode { nodeid = node.nodeID })];
        mOpenList = new OpenNode[count];
        mAStarNodes = new int[count];
        mAStartBorders = new NavVec3[count, 2];
        mFindPathResult = new NavVec3[Math.Max(count, 3)]; // Start, one corner, end, however small the mesh is.
        mFindPathResultCount = 0;
        lastStartPos = lastEndPos = default;
    }

    /// <summary>
    /// The result is the shared buffer: only the returned number of entries counts, and the next
    /// search overwrites them. A failed search is remembered too, as 0.
    /// </summary>
    public int FindPathUsePreProcess(NavVec3 startPos, NavVec3 endPos, out NavVec3[] result)
    {
        result = mFindPathResult;
        if (mNavMeshInfo == null) return 0;
        if (startPos == lastStartPos && endPos == lastEndPos) return mFindPathResultCount;

        lastStartPos = startPos;
        lastEndPos = endPos;
        return mFindPathResultCount = Search(mNavMeshInfo, startPos, endPos);
    }

    int Search(NavMeshInfo mesh, NavVec3 startPos, NavVec3 endPos)
    {
        StartClock();
        var startPoly = FindPolygon(mesh, startPos);
        var endPoly = FindPolygon(mesh, endPos);
        if (startPoly < 0 || endPoly < 0) return 0;
        // Polygons are convex, so two points inside the same one need no corner between them.
        if (startPoly == endPoly)
        {
            mFindPathResult[0] = startPos;
            mFindPathResult[1] = endPos;
            return 2;
        }
        EndsFound();

        if (StoredWayPoints(mesh, startPoly, endPoly, startPos, endPos) is { } stored)
        {
            mFindPathResult[0] = startPos;
            // Stored points leave out both ends: 3 of them fill entries 1 to 3 of 5.
            stored.CopyTo(mFindPathResult, 1);
            mFindPathResult[stored.Length + 1] = endPos;
            PolygonsFound();
            PathFound(usedFunnel: false);
            return stored.Length + 2;
        }

        var polygons = calcAStarPolyPath(mesh, startPoly, endPoly, endPos, Margin);
        if (polygons == 0)
        {
            NothingFound();
            return 0;
        }
        PolygonsFound();
        var count = calcWayPoints(mesh, startPos, endPos, polygons, Margin);
        PathFound(usedFunnel: true);
        return count;
    }

    static int FindPolygon(NavMeshInfo mesh, NavVec3 pos)
    {
        var inside = mesh.getNavNode(pos);
        return inside >= 0 ? inside : mesh.getNeareastNavNode(pos);
    }

    NavVec3[]? StoredWayPoints(NavMeshInfo mesh, int startPoly, int endPoly, NavVec3 startPos, NavVec3 endPos)
    {
        var stored = mesh.nodes[startPoly].wayPointsNodes;
        if (stored == null || endPoly >= stored.Length) return null;
        // Both sides are squares: ends exactly 1000 apart give 1000000 and are still searched.
        if (NavVec3.DistAZSquare(startPos, endPos) <= dontUsePreWayPointDistance) return null;

        var points = stored[endPoly]?.points;
        return points?.Length > 0 && points.Length + 2 <= mFindPathResult.Length ? points : null;
    }

    /// <summary>Writes the polygons from start to end to <see cref="mAStarNodes"/> and answers their number, 0 for no path.</summary>
    int calcAStarPolyPath(NavMeshInfo mesh, int startPoly, int endPoly, NavVec3 endPos, Fix64 offset)
    {
        foreach (var node in nodeFind) node.Clear();
        // The start keeps the ParentID -1, which ends the walk back in WritePolygonPath.
        nodeFind[startPoly].pathSessionId = 1;

        // Always sorted, the cheapest polygon last.
        mOpenList[0] = new(startPoly, Fix64.Zero);
        var open = 1;
        // Each end of a border is pulled in by the offset, so with one half a border of width 1
        // shrinks to a point and a narrower one is refused.
        var narrowest = (Fix64)2 * offset;

        for (var closed = 0; open > 0; closed++)
        {
            var current = nodeFind[mOpenList[--open].Id];
            if (current.nodeid == endPoly) return WritePolygonPath(current);
            // A polygon enters the list at most once, so after as many rounds as there are
            // polygons nothing is left to try.
            if (closed + 1 >= nodeFind.Length) return 0;

            foreach (ref readonly var link in mesh.nodes[current.nodeid].linkedNodes.AsSpan())
            {
                if (open >= nodeFind.Length) break;
                if (link.nid < 0) continue;
                // Loading checks the vertices of a link but not this id, which would index past
                // the arrays.
                if (link.nid >= nodeFind.Length) return 0;

                var neighbor = nodeFind[link.nid];
                if (neighbor.pathSessionId == 1)
                {
                    if (!neighbor.Open) continue; // The start
                    // A neighbour already reached is not made cheaper here. It is tried as a
                    // better parent for the current polygon: 4 so far plus a step of 9 makes 13
                    // and replaces 20.
                    var detour = neighbor.GValue + neighbor.GetCost(mesh, current.nodeid);
                    if (detour >= current.GValue) continue;
                    current.GValue = detour;
                    current.ParentID = neighbor.nodeid;
                }
                else if (mesh.nodes[link.nid].isLinkTo(current.nodeid, out var width) && width >= narrowest)
                {
                    // Only a link that also leads back gets here, as the width was asked of the
                    // neighbour.
                    neighbor.pathSessionId = 1;
                    neighbor.Open = true;
                    neighbor.ParentID = current.nodeid;
                    neighbor.CalcHeuristic(mesh, endPos);
                    neighbor.GValue = current.GValue + current.GetCost(mesh, neighbor.nodeid);
                    mOpenList[open++] = new(neighbor.nodeid, neighbor.HValue + neighbor.GValue);
                    StableSort.InsertLast(mOpenList.AsSpan(0, open), default(OpenListComparer));
                }
            }
        }
        return 0;
    }

    int WritePolygonPath(FindNode end)
    {
        var count = 0;
        for (var id = end.nodeid; id >= 0; id = nodeFind[id].ParentID) mAStarNodes[count++] = id;
        mAStarNodes.AsSpan(0, count).Reverse();
        return count;
    }

    readonly record struct OpenNode(int Id, Fix64 Cost);

    /// <summary>Puts the largest cost first. Costs within the tolerance count as equal.</summary>
    readonly struct OpenListComparer : IComparer<OpenNode>
    {
        public int Compare(OpenNode x, OpenNode y)
        {
            // With costs 3 and 5 the answer is 1, so the cheaper one goes last, where the search
            // takes it without moving the rest.
            if (x.Cost < y.Cost - Tolerance) return 1;
            return x.Cost > y.Cost + Tolerance ? -1 : 0;
        }
    }
}
