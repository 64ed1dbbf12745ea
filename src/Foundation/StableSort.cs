using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Skarn.Foundation;

/// <summary>
/// Sorts without changing the order of equal entries, so that every peer gets the same list.
/// The library's sorts leave that order to chance, and may throw when a comparison has a tolerance.
/// </summary>
public static class StableSort
{
    const int ShortLength = 32;

    public static void Sort<T>(List<T> list, Comparison<T> comparison) => Sort(CollectionsMarshal.AsSpan(list), comparison);

    /// <summary>Allocates nothing for short lists.</summary>
    public static void Sort<T>(Span<T> items, Comparison<T> comparison)
    {
        if (items.Length <= ShortLength)
        {
            for (var length = 2; length <= items.Length; length++) InsertLast(items[..length], new ByComparison<T>(comparison));
            return;
        }

        var half = items.Length / 2;
        Sort(items[..half], comparison);
        Sort(items[half..], comparison);
        if (comparison(items[half - 1], items[half]) > 0) Merge(items, half, comparison);
    }

    /// <summary>Moves the last entry to its place in a list that is sorted but for it, behind its equals.</summary>
    public static void InsertLast<T, TComparer>(Span<T> items, TComparer comparer) where TComparer : struct, IComparer<T>
    {
        var item = items[^1];
        int place = 0, end = items.Length - 1;
        while (place < end)
        {
            var middle = (place + end) / 2;
            if (comparer.Compare(items[middle], item) > 0) end = middle;
            else place = middle + 1;
        }
        items[place..^1].CopyTo(items[(place + 1)..]);
        items[place] = item;
    }

    readonly struct ByComparison<T>(Comparison<T> comparison) : IComparer<T>
    {
        public int Compare(T? x, T? y) => comparison(x!, y!);
    }

    static void Merge<T>(Span<T> items, int half, Comparison<T> comparison)
    {
        var buffer = ArrayPool<T>.Shared.Rent(half);
        var left = buffer.AsSpan(0, half);
        items[..half].CopyTo(left);

        var right = half;
        var place = 0;
        for (var next = 0; next < half; place++)
            items[place] = right < items.Length && comparison(left[next], items[right]) > 0 ? items[right++] : left[next++];

        ArrayPool<T>.Shared.Return(buffer, RuntimeHelpers.IsReferenceOrContainsReferences<T>());
    }
}
