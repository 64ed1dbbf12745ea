/*
 * Keeps released lists by exact length, on the thread that releases them, and hands out the latest
 * first.
 */
namespace Skarn.Foundation;

/// <summary>The pools behind <see cref="VarList.Create"/>: for each thread and length a stack of released lists.</summary>
static class VarListFactory
{
    static readonly ThreadData<ThreadVarListFactory> threadFactorys = new();

    public static VarList? get(int count)
    {
        var pools = threadFactorys.get().sVarListList;
        // As unsigned, -1 becomes 4294967295, so one comparison refuses negative counts and those
        // from 128 on.
        if ((uint)count >= (uint)pools.Length) return null;
        if (pools[count] is not { } pool || !pool.TryPop(out var list)) return new VarList(count);
        list.released = false;
        return list;
    }

    public static void release(VarList list)
    {
        var pools = threadFactorys.get().sVarListList;
        // The length now counts, not that at creation: a list grown to 200 entries is not kept.
        if (list.Count >= pools.Length) return;
        list.released = true;
        (pools[list.Count] ??= new()).Push(list);
    }

    sealed class ThreadVarListFactory
    {
        public readonly Stack<VarList>?[] sVarListList = new Stack<VarList>?[128];
    }
}
