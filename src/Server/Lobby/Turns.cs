using System.Diagnostics;
using System.Net;

namespace Skarn.Server;

/// <summary>
/// Whatever is asked of the lobby waits here, and gets a few milliseconds of each pass: battles do not wait for it. Addresses have their turns,
/// and so have those who ask at each, one thing at a time: nobody waits long because somebody else wants much.
/// </summary>
public sealed class Turns(int mostWaiting)
{
    static readonly TimeSpan Pass = TimeSpan.FromMilliseconds(3);

    // What a thing takes besides what was sent.
    const int Overhead = 200;

    readonly Dictionary<IPAddress, Household> _households = [];
    readonly Queue<Household> _next = [];

    sealed class Household(IPAddress address)
    {
        public readonly IPAddress Address = address;
        public readonly Queue<Asker> Next = [];
        public int Size;
    }

    /// <summary>Who asks. His things are done in his order. He is sent away if he lets most wait where too much does.</summary>
    public sealed class Asker(IPAddress address, Action? sendAway = null)
    {
        internal readonly Queue<(Action Thing, int Size)> Things = [];

        internal IPAddress Address { get; } = address;

        internal int Size { get; set; }

        internal Action? SendAway { get; } = sendAway;

        public bool IsWaiting => Things.Count > 0;
    }

    public void Add(Asker asker, Action thing, int size)
    {
        size += Overhead;
        if (!_households.TryGetValue(asker.Address, out var household))
        {
            _households.Add(asker.Address, household = new(asker.Address));
            _next.Enqueue(household);
        }
        if (!asker.IsWaiting) household.Next.Enqueue(asker);
        asker.Things.Enqueue((thing, size));
        asker.Size += size;
        household.Size += size;
        if (household.Size > mostWaiting && household.Next.Where(static other => other.SendAway != null).MaxBy(static other => other.Size) is { } greediest) Drop(household, greediest);
    }

    static void Drop(Household household, Asker asker)
    {
        household.Size -= asker.Size;
        asker.Size = 0;
        asker.Things.Clear();
        asker.SendAway!();
    }

    public void Update()
    {
        var start = Stopwatch.GetTimestamp();
        while (_next.TryDequeue(out var household))
        {
            var asker = household.Next.Dequeue();
            // Who was sent away waits for nothing more.
            asker.Things.TryDequeue(out var next);
            var (thing, size) = next;
            asker.Size -= size;
            household.Size -= size;
            if (asker.IsWaiting) household.Next.Enqueue(asker);
            if (household.Next.Count > 0) _next.Enqueue(household);
            else _households.Remove(household.Address);
            thing?.Invoke();
            if (Stopwatch.GetElapsedTime(start) > Pass) break;
        }
    }
}
