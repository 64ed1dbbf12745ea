namespace Skarn.Foundation;

/// <summary>Finds the way points between two places on the floor. Each thread has one of its own, and its own <see cref="NavMeshInfo.Share"/> of the mesh.</summary>
public sealed class PathFinding
{
    readonly AStar mAStar = new();

    public bool SetMeshInfo(NavMeshInfo? navMeshInfo)
    {
        mAStar.Reset(navMeshInfo);
        return mAStar.NavMeshInfo != null;
    }

    /// <summary>
    /// The number of way points at the start of <paramref name="result"/>; 0 when there is no path.
    /// The array belongs to the finder and is overwritten by its next search.
    /// </summary>
    public int FindPath(NavVec3 startPos, NavVec3 endPos, out NavVec3[]? result)
    {
        if (startPos == endPos)
        {
            result = null;
            return 0;
        }
        return mAStar.FindPathUsePreProcess(startPos, endPos, out result);
    }

#pragma warning disable SK0001 // For the log line about slow searches only.
    public double findPathCost => mAStar.findPathCost;
    public double findPathFixPosCost => mAStar.findPathFixPosCost;
    public double findPathAStarPosCost => mAStar.findPathAStarPosCost;
    public double findPathAWayPointCost => mAStar.findPathAWayPointCost;
#pragma warning restore SK0001
}
