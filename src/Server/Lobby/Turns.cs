using System.Collections;
using System.Net;

namespace Skarn.Server;

/// <summary>
/// Whatever is asked of the lobby waits here, and gets a few milliseconds of each pass: battles do not wait for it. The address that has taken
/// least time is next, and at each address who has: nobody waits long because somebody else wants much.
/// </summary>
public sealed class Turns(TimeProvider clock, int mostWaiting)
{
    static readonly TimeSpan Pass = TimeSpan.FromMilliseconds(3);

    /// <summary>So much of a thing's time counts at most: what takes longer was held up, by the system or by ourselves, and whoever was having his turn is not to blame.</summary>
    static readonly TimeSpan MostCharged = TimeSpan.FromMilliseconds(10);

    // What a thing takes besides what was sent.
    const int Overhead = 200;

    // So much more may wait of all addresses together than of one.
    const int Greedy = 50;

    readonly Dictionary<IPAddress, Household> _households = [];
    readonly Line<Household> _line = new();
    long _size;

    /// <summary>Who stands in a line, with the time that he has taken.</summary>
    public abstract class Claimant
    {
        internal long Taken { get; set; }
    }

    /// <summary>Who asks. His things are done in his order. If too much waits at his address, and most of it is his, he is sent away.</summary>
    public sealed class Asker(IPAddress address, Action? sendAway = null) : Claimant
    {
        internal readonly Queue<(Action Thing, int Size)> Things = [];

        internal IPAddress Address => address;

        internal Action? SendAway => sendAway;

        /// <summary>Where his time counts. Once others have had as much as it, and nothing waits there, all begin anew.</summary>
        internal Household? Household { get; set; }

        internal int Size { get; set; }

        public bool IsWaiting { get; internal set; }
    }

    internal sealed class Household(IPAddress address) : Claimant
    {
        public readonly IPAddress Address = address;
        public readonly Line<Asker> Line = new();

        /// <summary>All who ask without a connection. Were each an asker of his own, the next would always go before those who have had a turn.</summary>
        public readonly Asker Visitors = new(address);
        public int Size;
    }

    internal sealed class Line<T> where T : Claimant
    {
        readonly PriorityQueue<T, (long Taken, long Number)> _waiting = new();
        long _least, _number;

        public IEnumerable<T> Waiting => _waiting.UnorderedItems.Select(static item => item.Element);

        public bool IsEmpty => _waiting.Count == 0;

        public void Add(T who)
        {
            // Nobody saves up time while he wants nothing.
            who.Taken = Math.Max(who.Taken, _least);
            _waiting.Enqueue(who, (who.Taken, _number++));
        }

        public T Next()
        {
            var next = _waiting.Dequeue();
            _least = next.Taken;
            return next;
        }
    }

    /// <summary>For what the server does of its own.</summary>
    public Asker Server { get; } = new(IPAddress.None);

    public void Add(Asker asker, Action thing, int size)
    {
        size += Overhead;
        var household = At(asker.Address);
        if (asker.Household != household) (asker.Household, asker.Taken) = (household, 0);
        if (!asker.IsWaiting) household.Line.Add(asker);
        asker.IsWaiting = true;
        asker.Things.Enqueue((thing, size));
        asker.Size += size;
        household.Size += size;
        _size += size;
        if (household.Size > mostWaiting) SendGreediestAway(household);
        else if (_size > (long)Greedy * mostWaiting) SendGreediestAway(_households.Values.MaxBy(static other => other.Size)!);
    }

    /// <summary>For what takes long: a step in each turn.</summary>
    public void Begin(Asker asker, IEnumerator steps, int size = 0)
    {
        Add(asker, Go, size);

        void Go()
        {
            if (steps.MoveNext()) Add(asker, Go, size);
        }
    }

    /// <summary>For who asks without a connection.</summary>
    public void Add(IPAddress address, Action thing) => Add(At(address).Visitors, thing, 0);

    Household At(IPAddress address)
    {
        if (!_households.TryGetValue(address, out var household))
        {
            _households.Add(address, household = new(address));
            _line.Add(household);
        }
        return household;
    }

    void SendGreediestAway(Household household)
    {
        if (household.Line.Waiting.Where(static other => other.SendAway != null).MaxBy(static other => other.Size) is not { } asker) return;
        household.Size -= asker.Size;
        _size -= asker.Size;
        asker.Size = 0;
        asker.Things.Clear();
        asker.SendAway!();
    }

    public void Update()
    {
        var start = clock.GetTimestamp();
        for (var now = start; !_line.IsEmpty && clock.GetElapsedTime(start, now) < Pass;)
        {
            var household = _line.Next();
            if (household.Line.IsEmpty)
            {
                _households.Remove(household.Address);
                continue;
            }
            var asker = household.Line.Next();
            Do(asker, household);
            var end = clock.GetTimestamp();
            var taken = Math.Min(end - now, clock.TimestampFrequency * MostCharged.Milliseconds / 1000);
            asker.Taken += taken;
            household.Taken += taken;
            now = end;

            asker.IsWaiting = asker.Things.Count > 0;
            if (asker.IsWaiting) household.Line.Add(asker);
            // Also if nothing waits there now: who always comes back with one thing more would else go before all others.
            _line.Add(household);
        }
    }

    void Do(Asker asker, Household household)
    {
        // None for who was sent away.
        if (!asker.Things.TryDequeue(out var next)) return;
        asker.Size -= next.Size;
        household.Size -= next.Size;
        _size -= next.Size;
        try
        {
            next.Thing();
        }
        catch (Exception e)
        {
            // Else nobody at this address would have a turn again.
            Logger.Exception(e);
        }
    }
}
