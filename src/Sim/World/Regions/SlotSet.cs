using System.Collections;

namespace Skarn.Sim;

/// <summary>
/// Distinct numbers from 0 on, in an order that all peers share and random choices rely on:
/// a new one takes the place that became free last, or else the end; a set that was emptied begins anew.
/// </summary>
sealed class SlotSet : IEnumerable<int>
{
    const int Free = -1;

    readonly List<int> mSlots = [];
    readonly Stack<int> mFreeSlots = new();

    public int Count => mSlots.Count - mFreeSlots.Count;

    public void Add(int value)
    {
        if (mFreeSlots.TryPop(out var slot)) mSlots[slot] = value;
        else mSlots.Add(value);
    }

    public void Remove(int value)
    {
        var slot = mSlots.IndexOf(value);
        if (slot < 0) return;
        mSlots[slot] = Free;
        mFreeSlots.Push(slot);
        if (Count > 0) return;
        mSlots.Clear();
        mFreeSlots.Clear();
    }

    public IEnumerator<int> GetEnumerator() => mSlots.Where(value => value != Free).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
