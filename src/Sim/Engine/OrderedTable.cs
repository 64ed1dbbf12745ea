using System.Diagnostics.CodeAnalysis;

namespace Skarn.Sim;

/// <summary>
/// A table whose order is the same on every peer: that of the places in which entries lie. A new entry takes the place freed last, or else a new one at the end.
/// </summary>
sealed class OrderedTable<TKey, TValue> where TKey : notnull
{
    readonly Dictionary<TKey, int> places = [];
    readonly List<(TKey key, TValue value, bool used)> entries = [];
    readonly Stack<int> free = new();

    public int Count => places.Count;

    /// <summary>Fails for a key that is already there.</summary>
    public void Add(TKey key, TValue value)
    {
        places.Add(key, free.TryPeek(out var place) ? place : entries.Count);
        if (free.TryPop(out place)) entries[place] = (key, value, true);
        else entries.Add((key, value, true));
    }

    public bool Remove(TKey key)
    {
        if (!places.Remove(key, out var place)) return false;
        entries[place] = default;
        free.Push(place);
        return true;
    }

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        var found = places.TryGetValue(key, out var place);
        value = found ? entries[place].value : default;
        return found;
    }

    public Enumerator GetEnumerator() => new(entries);

    public struct Enumerator(List<(TKey key, TValue value, bool used)> entries)
    {
        int place = -1;

        public readonly (TKey key, TValue value) Current => (entries[place].key, entries[place].value);

        public bool MoveNext()
        {
            do place++;
            while (place < entries.Count && !entries[place].used);
            return place < entries.Count;
        }
    }
}
