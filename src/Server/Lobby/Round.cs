using System.Diagnostics;

namespace Skarn.Server;

/// <summary>Does something for many, a few in each pass: battles do not wait for the others.</summary>
sealed class Round<T>(Action<T> visit)
{
    static readonly TimeSpan Turn = TimeSpan.FromMilliseconds(1);

    readonly Queue<T> _waiting = [];

    public bool IsOver => _waiting.Count == 0;

    /// <summary>Also when some of the last round still wait.</summary>
    public void Begin(IEnumerable<T> all)
    {
        _waiting.Clear();
        foreach (var one in all) Add(one);
    }

    public void Add(T one) => _waiting.Enqueue(one);

    public void Update()
    {
        var start = Stopwatch.GetTimestamp();
        while (_waiting.TryDequeue(out var one))
        {
            visit(one);
            if (Stopwatch.GetElapsedTime(start) > Turn) break;
        }
    }
}
