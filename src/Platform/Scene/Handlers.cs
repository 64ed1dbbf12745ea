namespace Skarn.Platform;

/// <summary>
/// Handlers that may come and go while they are called: a call uses the list as it stood when it began.
/// Walking it allocates nothing, which a delegate's own invocation list does.
/// </summary>
struct Handlers<T>() where T : Delegate
{
    T[] _all = [];

    public readonly ReadOnlySpan<T> All => _all;

    public void Add(T? handler)
    {
        if (handler is not null) _all = [.. _all, handler];
    }

    /// <summary>Takes the one away that was added last.</summary>
    public void Remove(T? handler)
    {
        var index = Array.LastIndexOf(_all, handler);
        if (index >= 0) _all = [.. _all[..index], .. _all[(index + 1)..]];
    }
}
