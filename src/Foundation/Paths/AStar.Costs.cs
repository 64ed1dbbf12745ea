/*
 * Times one search by phases, in milliseconds. StartClock sets both stamps, then each closing call
 * takes the time since the previous one through EndPhase, so Search must call EndsFound,
 * PolygonsFound and PathFound in this order.
 */
using System.Diagnostics;

namespace Skarn.Foundation;

#pragma warning disable SK0001, RS0030 // Times for the log line about slow searches: no decision may read them.

public sealed partial class AStar
{
    long searchStart, phaseStart;

    /// <summary>Milliseconds of the last search.</summary>
    public double findPathCost { get; private set; }

    public double findPathFixPosCost { get; private set; }
    public double findPathAStarPosCost { get; private set; }
    public double findPathAWayPointCost { get; private set; }

    void StartClock() => searchStart = phaseStart = Stopwatch.GetTimestamp();

    void EndsFound() => findPathFixPosCost = EndPhase();

    void PolygonsFound() => findPathAStarPosCost = EndPhase();

    void PathFound(bool usedFunnel)
    {
        findPathAWayPointCost = usedFunnel ? EndPhase() : 0;
        findPathCost = Stopwatch.GetElapsedTime(searchStart).TotalMilliseconds;
    }

    void NothingFound() => findPathCost = 0;

    double EndPhase()
    {
        // One clock reading both ends this phase and starts the next, so no time falls between
        // them.
        var start = phaseStart;
        phaseStart = Stopwatch.GetTimestamp();
        return Stopwatch.GetElapsedTime(start, phaseStart).TotalMilliseconds;
    }
}
