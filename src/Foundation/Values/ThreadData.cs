namespace Skarn.Foundation;

/// <summary>One T for each thread, made on the thread's first request: the base of all pools.</summary>
public sealed class ThreadData<T> where T : class, new()
{
    readonly ThreadLocal<T> dataTable = new(() => new T());

    public T get() => dataTable.Value!;
}
