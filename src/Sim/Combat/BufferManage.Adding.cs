namespace Skarn.Sim;

public sealed partial class BufferManage
{
    /// <summary>More than any battle gives in one frame: here it stops when buffers give each other without end.</summary>
    const int MostInFrame = 400;

    // Columns of "bufferOnlyOneRec".
    const int OnlyOneId = 0;
    const int OnlyOneUid = 1;
    const int OnlyOneTarget = 2;

    /// <summary>The next buffer's uid.</summary>
    int mCurBufferUid;
    int mGivenTick;
    int mGivenInFrame;

    /// <summary>The new buffer's uid; -1 when it was refused or went into one that is there.</summary>
    public int AddBuffer(ObjectID target, ObjectID sender, string bufferID, int amount = 1, buffData? buffDataInit = null)
    {
        if (!Engine.ExistsSimObject(target)) return Fail("AddBuffer target is null!");
        if (!Engine.ExistsSimObject(sender)) return Fail("AddBuffer sender is null!");
        if (Config.GetBufferConfig(bufferID) is not { } config) return Fail("BUFFER 配置错误！找不到buff！！: " + bufferID);
        if (!CountGiven()) return Fail($"more than {MostInFrame} buffers in one frame: {bufferID}");

        amount = Math.Max(amount, 1);
        var same = FindSameSenderBufferByConfig(target, sender, bufferID, config);
        if (same >= 0)
        {
            DoBufferSuperpose(target, sender, same, amount, config);
            return -1;
        }
        if (ImmunityBuffer(target, config) || !TestReplaceBuffer(target, sender, config)) return -1;

        var uid = mCurBufferUid++;
        var row = Engine.AddRecordRow(target, Rec.bufferRec, bufferID, uid, Engine.tick, amount, sender, 0, false);
        if (row < 0) return -1;
        CheckSameSenderOnlyOne(target, sender, bufferID, uid, config);
        if (buffDataInit != null) dictionaryBuffDatas.TryAdd(uid, buffDataInit);
        ActiveBuffer(target, row, config, TriggerEvent.BuffStart);

        // Its own start may have ended it; then nobody would take off its handlers any more.
        if (!ExistsBuffer(target, uid)) return uid;
        foreach (var effect in config.effects)
        {
            var triggerEvent = effect.onEventCondition.tryTriggerEvent;
            effect.onEventCondition.Init(new(target, EventKey, bufferID), target, sender, target,
                data => mBattleManage.effectQueue.Add(effect, new(sender, target, triggerEvent, 1, uid, data: data)));
        }
        ShowInHud(target, config, uid);
        return uid;
    }

    static int Fail(string reason)
    {
        Engine.logger.Error(reason);
        return -1;
    }

    bool CountGiven()
    {
        if (mGivenTick != Engine.tick) mGivenInFrame = 0;
        mGivenTick = Engine.tick;
        return ++mGivenInFrame <= MostInFrame;
    }

    /// <summary>The row of the buffer into which a new one goes, or -1.</summary>
    static int FindSameSenderBufferByConfig(ObjectID target, ObjectID sender, string bufferID, SimBufferConfig config)
    {
        var buffers = new BufferRows(target);
        for (var row = 0; row < buffers.Count; row++)
        {
            if (!buffers.IsEnding(row) && buffers.Id(row) == bufferID && (!config.bNeedSameSender || buffers.Sender(row) == sender)) return row;
        }
        return -1;
    }

    /// <summary>Adds stacks up to the maximum. The buffer's life begins anew in any case.</summary>
    static void DoBufferSuperpose(ObjectID target, ObjectID sender, int row, int amount, SimBufferConfig config)
    {
        var buffers = new BufferRows(target);
        var (old, uid) = (buffers.Amount(row), buffers.Uid(row));
        var most = Math.Max(config.maxAmount, 1);
        var stacks = old < most ? Math.Min(most, old + amount) : old;
        Engine.SetRecordGrid(target, Rec.bufferRec, row, (int)BufferRecCol.amount, stacks);
        Engine.SetRecordGrid(target, Rec.bufferRec, row, (int)BufferRecCol.addTime, Engine.tick);
        Engine.SetRecordGrid(target, Rec.bufferRec, row, (int)BufferRecCol.effectCounter, 0);
        foreach (var effect in config.effects) effect.Reset(sender, target, stacks - old, TriggerEvent.BuffStart, uid);
    }

    static bool ImmunityBuffer(ObjectID target, SimBufferConfig config)
    {
        var buffers = new BufferRows(target);
        for (var row = 0; row < buffers.Count; row++)
        {
            if (!buffers.IsEnding(row) && buffers.Config(row) is { } existing && SimBufferConfig.SharesTag(existing.immunityTagData, config.buffTagData)) return true;
        }
        return false;
    }

    /// <summary>Ends what yields to the new buffer. False when one does not: what ended before it stays ended.</summary>
    bool TestReplaceBuffer(ObjectID target, ObjectID sender, SimBufferConfig config)
    {
        if (config.replaceCategory <= 0) return true;
        var buffers = new BufferRows(target);
        for (var row = 0; row < buffers.Count; row++)
        {
            if (buffers.IsEnding(row) || buffers.Config(row) is not { } existing || existing.replaceCategory != config.replaceCategory) continue;
            var isOwn = buffers.Sender(row) == sender;
            var isHigher = existing.replaceLevel > config.replaceLevel;
            switch (existing.replaceType)
            {
                case 2:
                case 0 when isHigher:
                case 4 when isOwn && isHigher:
                    return false;
                case 0 or 1:
                case 3 or 4 when isOwn:
                    EndBuffer(target, row);
                    break;
            }
        }
        return true;
    }

    /// <summary>Of some buffers a sender has one at a time: the one before, on whomever, ends.</summary>
    void CheckSameSenderOnlyOne(ObjectID target, ObjectID sender, string bufferID, int uid, SimBufferConfig config)
    {
        var given = Engine.GetRecord(sender, Rec.bufferOnlyOneRec);
        if (!config.bSameSenderOnlyOne || given.isNull) return;
        var row = given.FindRow(OnlyOneId, bufferID);
        if (row < 0)
        {
            Engine.AddRecordRow(sender, Rec.bufferOnlyOneRec, bufferID, uid, target);
            return;
        }
        RemoveBuffer((ObjectID)given.GetGridValue(row, OnlyOneTarget), (int)given.GetGridValue(row, OnlyOneUid));
        Engine.SetRecordGrid(sender, Rec.bufferOnlyOneRec, row, OnlyOneTarget, target);
        Engine.SetRecordGrid(sender, Rec.bufferOnlyOneRec, row, OnlyOneUid, uid);
    }
}
