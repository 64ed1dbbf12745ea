namespace Skarn.Sim;

/// <summary>
/// Timers. Those of one period wait in one queue in the order in which they fall due, so that a frame looks only at the front of each.
/// Handlers may arm, reset and remove timers, their own too, while the queues are walked: a removed one is only marked until the walk reaches it.
/// </summary>
sealed partial class SimEngine
{
    readonly List<HeartBeatSlot> mHeartBeatSlots = [];
    readonly OrderedTable<long, List<HeartBeatInfo>> mObjectHeartBeats = new();    // by the key of the object's id
    readonly List<HeartBeatInfo?> mHeartBeatInfos = [];                             // by the ident of the timer's id
    readonly Stack<int> mFreeIndex = new();
    uint mHeartbeatSerial;

    public override ObjectID AddHeartBeat(ObjectID objId, HeartBeatCallback callback, int sepTime, VarList paras) =>
        AddHeartCount(objId, callback, sepTime, 0, paras);

    public override ObjectID AddHeartCount(ObjectID objId, HeartBeatCallback callback, int sepTime, int maxTimes, VarList paras)
    {
        if (!ExistsSimObject(objId) || !IsPeriod(sepTime, callback)) return ObjectID.Null;

        if (!mFreeIndex.TryPop(out var index))
        {
            index = mHeartBeatInfos.Count;
            mHeartBeatInfos.Add(null);
        }
        if (mHeartbeatSerial == 0) mHeartbeatSerial = 1; // An id with serial 0 could be the Null id.
        var heartBeat = new HeartBeatInfo
        {
            id = new((uint)index, mHeartbeatSerial++),
            objId = objId,
            callback = callback,
            sepTime = sepTime,
            needTimes = maxTimes,
            lastTick = mTick,
            paras = paras.Clone(),
            slot = GetHeartBeatSlot(sepTime),
        };

        heartBeat.slot.heartBeats.Enqueue(heartBeat);
        if (!mObjectHeartBeats.TryGetValue((long)objId, out var ofObject)) mObjectHeartBeats.Add((long)objId, ofObject = []);
        ofObject.Add(heartBeat);
        mHeartBeatInfos[index] = heartBeat;
        return heartBeat.id;
    }

    bool IsPeriod(int sepTime, HeartBeatCallback callback)
    {
        if (sepTime >= 1) return true;
        mLogger.Error("心跳错误！！！sep_time 为0！！ funcName: " + callback.Method.Name);
        return false;
    }

    HeartBeatSlot GetHeartBeatSlot(int sepTime)
    {
        foreach (var slot in mHeartBeatSlots)
        {
            if (slot.sepTime == sepTime) return slot;
        }
        var added = new HeartBeatSlot(sepTime);
        mHeartBeatSlots.Add(added);
        return added;
    }

    public override bool RemoveHeartBeat(ObjectID objId, HeartBeatCallback callback) => RemoveHeartBeat(FindHeartBeat(objId, callback));

    public override bool RemoveHeartBeat(ObjectID hbId) => RemoveHeartBeat(FindHeartBeat(hbId));

    bool RemoveHeartBeat(HeartBeatInfo? heartBeat)
    {
        if (heartBeat == null) return false;
        heartBeat.removed = true;
        if (mObjectHeartBeats.TryGetValue((long)heartBeat.objId, out var ofObject) && ofObject.Remove(heartBeat) && ofObject.Count == 0)
            mObjectHeartBeats.Remove((long)heartBeat.objId);
        return true;
    }

    /// <summary>Removes all timers of an object.</summary>
    void ClearHeartBeat(ObjectID objId)
    {
        if (!mObjectHeartBeats.TryGetValue((long)objId, out var ofObject)) return;
        foreach (var heartBeat in ofObject) heartBeat.removed = true;
        mObjectHeartBeats.Remove((long)objId);
    }

    public override bool ExistsHeartBeat(ObjectID objId, HeartBeatCallback callback) => FindHeartBeat(objId, callback) != null;

    public override ObjectID GetHeartBeatId(ObjectID objId, HeartBeatCallback callback) => FindHeartBeat(objId, callback)?.id ?? ObjectID.Null;

    HeartBeatInfo? FindHeartBeat(ObjectID objId, HeartBeatCallback callback)
    {
        if (!mObjectHeartBeats.TryGetValue((long)objId, out var ofObject)) return null;
        foreach (var heartBeat in ofObject)
        {
            if (heartBeat.callback == callback) return heartBeat;
        }
        return null;
    }

    HeartBeatInfo? FindHeartBeat(ObjectID hbId)
    {
        if (hbId.Ident >= (uint)mHeartBeatInfos.Count) return null;
        var heartBeat = mHeartBeatInfos[(int)hbId.Ident];
        return heartBeat is { removed: false } && heartBeat.id == hbId ? heartBeat : null;
    }

    public override void ResetHeartBeat(ObjectID hbId, int sepTime, int maxTimes)
    {
        if (FindHeartBeat(hbId) is not { } heartBeat || !IsPeriod(sepTime, heartBeat.callback)) return;
        heartBeat.slot.Remove(heartBeat);
        heartBeat.sepTime = sepTime;
        heartBeat.needTimes = maxTimes;
        heartBeat.lastTick = mTick;
        heartBeat.slot = GetHeartBeatSlot(sepTime);
        heartBeat.slot.heartBeats.Enqueue(heartBeat);
        if (heartBeat == mFiring) mFiring = null;
    }

    /// <summary>The timer whose handler runs, until that handler resets it.</summary>
    HeartBeatInfo? mFiring;

    void UpdateHeartBeats()
    {
        // The count is read anew each time: handlers may arm timers of new periods.
        for (var index = 0; index < mHeartBeatSlots.Count;)
        {
            var queue = mHeartBeatSlots[index].heartBeats;
            if (queue.Count == 0)
            {
                mHeartBeatSlots.RemoveAt(index);
                continue;
            }
            while (queue.TryPeek(out var heartBeat) && (heartBeat.removed || mTick - heartBeat.lastTick >= heartBeat.sepTime))
            {
                if (!heartBeat.removed && FireHeartBeat(heartBeat)) continue;
                queue.Dequeue();
                ReleaseHeartBeat(heartBeat);
            }
            index++;
        }
    }

    /// <summary>Calls the handler of the timer at the front of its queue. False when that was the last time.</summary>
    bool FireHeartBeat(HeartBeatInfo heartBeat)
    {
        mFiring = heartBeat;
        try
        {
            heartBeat.callback(heartBeat.objId, heartBeat.sepTime, heartBeat.paras);
        }
        catch (Exception e)
        {
            mLogger.Exception(e);
        }
        // Reset by its own handler: it has left the front already, and its new count holds.
        if (mFiring == null) return true;

        heartBeat.lastTick = mTick;
        if (heartBeat.needTimes < 1 || --heartBeat.needTimes != 0)
        {
            heartBeat.slot.heartBeats.Enqueue(heartBeat.slot.heartBeats.Dequeue());
            return true;
        }
        if (mObjectHeartBeats.TryGetValue((long)heartBeat.objId, out var ofObject)) ofObject.Remove(heartBeat);
        return false;
    }

    void ReleaseHeartBeat(HeartBeatInfo heartBeat)
    {
        heartBeat.paras.Release();
        var index = (int)heartBeat.id.Ident;
        mHeartBeatInfos[index] = null;
        mFreeIndex.Push(index);
    }
}
