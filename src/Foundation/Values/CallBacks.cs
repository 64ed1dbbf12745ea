namespace Skarn.Foundation;

/// <summary>
/// Handlers in the order of their registration, each once. Handlers may add and remove handlers, and cause the next call, while they run.
/// </summary>
public sealed class CallBacks<T>
{
    sealed class Item(Action<T> func)
    {
        public readonly Action<T> func = func;
        public bool deleted;
    }

    List<Item>? callbacks;
    bool bInvoking;

    public void Add(Action<T> func)
    {
        callbacks ??= [];
        foreach (var item in callbacks)
        {
            if (item.func != func) continue;
            item.deleted = false;
            return;
        }
        callbacks.Add(new(func));
    }

    public void Remove(Action<T> func)
    {
        if (callbacks == null) return;
        foreach (var item in callbacks)
        {
            if (item.func == func) item.deleted = true;
        }
    }

    public void Clear()
    {
        if (callbacks == null) return;
        foreach (var item in callbacks) item.deleted = true;
    }

    /// <summary>Removed handlers keep their places, and with them all that they hold, until the next call. Who outlives many of them lets go of them here.</summary>
    public void Trim()
    {
        if (!bInvoking) callbacks?.RemoveAll(static item => item.deleted);
    }

    /// <summary>Calls the handlers, also those added meanwhile. One that fails is logged and ends this call.</summary>
    public void Invoke(T arg)
    {
        if (callbacks == null) return;
        var outermost = !bInvoking;
        bInvoking = true;
        try
        {
            for (var index = 0; index < callbacks.Count;)
            {
                var item = callbacks[index];
                if (item.deleted && outermost)
                {
                    // Only here: a nested call must not move the entries under the walk outside it.
                    callbacks.RemoveAt(index);
                    continue;
                }
                if (!item.deleted) item.func(arg);
                index++;
            }
        }
        catch (Exception e)
        {
            Logger.Exception(e);
        }
        finally
        {
            if (outermost) bInvoking = false;
        }
    }
}
