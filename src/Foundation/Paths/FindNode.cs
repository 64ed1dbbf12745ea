namespace Skarn.Foundation;

/// <summary>What the running search knows of one polygon.</summary>
public sealed class FindNode
{
    public int nodeid;

    /// <summary>1 once the search has reached the polygon.</summary>
    public int pathSessionId;

    /// <summary>The polygon it was reached from, -1 for none.</summary>
    public int ParentID = -1;

    public bool Open;

    /// <summary>The estimated cost to the end and the cost so far, both in squared distances.</summary>
    public Fix64 HValue, GValue;

    public void Clear()
    {
        pathSessionId = 0;
        ParentID = -1;
        Open = false;
        HValue = GValue = Fix64.Zero;
    }

    public void CalcHeuristic(NavMeshInfo info, NavVec3 endPos) =>
        HValue = NavVec3.DistAZSquare(endPos, info.nodes[nodeid].gravity);

    public Fix64 GetCost(NavMeshInfo info, int neighborID) =>
        NavVec3.DistAZSquare(info.nodes[nodeid].gravity, info.nodes[neighborID].gravity);
}
