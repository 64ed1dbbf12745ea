using System.Diagnostics;
using System.Globalization;

namespace Skarn.Sim;

/// <summary>Finds ways over the scene's nav mesh.</summary>
public sealed class PathFindingManager : ISimLogic
{
    static readonly TimeSpan SlowSearch = TimeSpan.FromMilliseconds(11);

    readonly PathFinding pathFinding = new();

    NavMeshInfo? mMesh;

    /// <summary>For each polygon of the mesh the first one that ways join it to.</summary>
    int[] mIslands = [];

    public override bool Init()
    {
        Engine.RegEventCallback(LogicType.engine, SimEventType.onStart, OnStart);
        return true;
    }

    void OnStart(object? sender, StartEventArgs e)
    {
        mMesh = (e.startInfo as BattleInfo)?.navmeshInfo;
        if (!pathFinding.SetMeshInfo(mMesh)) Engine.logger.Error("寻路数据字符串为空！！！！！！");
        FindIslands(mMesh?.nodes ?? []);
    }

    void FindIslands(NavNode[] nodes)
    {
        mIslands = new int[nodes.Length];
        Array.Fill(mIslands, -1);
        var open = new Stack<int>();
        for (var first = 0; first < nodes.Length; first++)
        {
            if (mIslands[first] < 0) open.Push(first);
            while (open.TryPop(out var node))
            {
                mIslands[node] = first;
                foreach (var link in nodes[node].linkedNodes)
                    if (link.nid >= 0 && mIslands[link.nid] < 0) open.Push(link.nid);
            }
        }
    }

    /// <summary>Whether there is a way.</summary>
    // PERF: BattleBenchmarks. Bots ask for many more ways than they go.
    public bool IsJoined(Point3 start, Point3 end)
    {
        NavVec3 from = OnGround(start), to = OnGround(end);
        return from != to && IslandOf(from) is >= 0 and var island && island == IslandOf(to);
    }

    int IslandOf(NavVec3 place)
    {
        if (mMesh == null) return -1;
        var node = mMesh.getNavNode(place);
        if (node < 0) node = mMesh.getNeareastNavNode(place);
        return node < 0 ? -1 : mIslands[node];
    }

    /// <summary>The way points from start to end, the start first; empty when there is no way.</summary>
    public List<Point3> FindPath(Point3 start, Point3 end)
    {
        var count = Search(start, end, out var points);
        var path = new List<Point3>(count);
        for (var i = 0; i < count; i++) path.Add(new((int)points![i].x, (int)points[i].y, (int)points[i].z));
        return path;
    }

#pragma warning disable SK0001, RS0030 // Times for the log line about slow searches: no decision may read them.
    int Search(Point3 start, Point3 end, out NavVec3[]? points)
    {
        var began = Stopwatch.GetTimestamp();
        var count = pathFinding.FindPath(OnGround(start), OnGround(end), out points);
        if (count > 0 && Stopwatch.GetElapsedTime(began) >= SlowSearch)
        {
            Engine.logger.Warning(string.Create(CultureInfo.InvariantCulture,
                $"find path, cost:{pathFinding.findPathCost}, cost1:{pathFinding.findPathFixPosCost}, cost2:{pathFinding.findPathAStarPosCost}, cost3:{pathFinding.findPathAWayPointCost}, from:{start}, to:{end}"));
        }
        return count;
    }
#pragma warning restore SK0001, RS0030

    /// <summary>Ways run between whole units of the ground.</summary>
    static NavVec3 OnGround(Point3 position) => new((Fix64)position.x, Fix64.Zero, (Fix64)position.z);
}
