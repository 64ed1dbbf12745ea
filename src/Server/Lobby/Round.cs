using System.Diagnostics;

namespace Skarn.Server;

/// <summary>Does something for all players who are here, some in each pass: battles do not wait for the others.</summary>
sealed class Round(Action<Player> visit)
{
    static readonly TimeSpan Turn = TimeSpan.FromMilliseconds(1);

    readonly Queue<Player> _waiting = [];

    public void Begin(IEnumerable<Player> players)
    {
        _waiting.Clear();
        foreach (var player in players) _waiting.Enqueue(player);
    }

    public void Update()
    {
        var start = Stopwatch.GetTimestamp();
        while (_waiting.TryDequeue(out var player))
        {
            visit(player);
            if (Stopwatch.GetElapsedTime(start) > Turn) break;
        }
    }
}
