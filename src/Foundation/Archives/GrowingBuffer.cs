namespace Skarn.Foundation;

/// <summary>How the queues and socket buffers grow and shrink.</summary>
static class GrowingBuffer
{
    /// <summary>Doubles until <paramref name="more"/> bytes fit behind the used ones; false when that is beyond the maximum.</summary>
    public static bool TryGrow(ref byte[] data, int used, long more, int minCapacity, int maxCapacity)
    {
        var need = used + more;
        if (need > maxCapacity) return false;
        if (need <= data.Length) return true;
        long capacity = Math.Max(data.Length, minCapacity);
        while (capacity < need) capacity = Math.Min(capacity * 2, maxCapacity);
        // A new array, never a resized one: readers may still hold the old.
        var grown = new byte[capacity];
        data.AsSpan(0, used).CopyTo(grown);
        data = grown;
        return true;
    }

    /// <summary>Gives up half of the buffer, and all that it holds, but keeps the minimum.</summary>
    public static void Halve(ref byte[] data, int minCapacity)
    {
        if (data.Length > minCapacity) data = new byte[Math.Max(data.Length / 2, minCapacity)];
    }
}
