using System.Diagnostics;
using System.Globalization;

namespace Skarn.Sim;

/// <summary>Finds ways over the scene's nav mesh.</summary>
public sealed class PathFindingManager : ISimLogic
{
    static readonly TimeSpan SlowSearch = TimeSpan.FromMilliseconds(11);

    readonly PathFinding pathFinding = new();

    public override bool Init()
    {
        Engine.RegEventCallback(LogicType.engine, SimEventType.onStart, OnStart);
        return true;
    }

    void OnStart(object? sender, StartEventArgs e)
    {
        if (!pathFinding.SetMeshInfo((e.startInfo as BattleInfo)?.navmeshInfo)) Engine.logger.Error("寻路数据字符串为空！！！！！！");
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
