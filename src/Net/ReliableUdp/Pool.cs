namespace Skarn.Net.ReliableUdp;

/// <summary>Free objects of one kind. Each thread has its own: a client and a server may run in one process.</summary>
static class Pool<T> where T : class, new()
{
    static readonly ThreadData<Stack<T>> free = new();

    public static T getData() => free.get().TryPop(out var item) ? item : new();

    public static void releaseData(T item) => free.get().Push(item);
}
