namespace Skarn.Sim;

/// <summary>
/// Buffers of players and NPCs: how they stack, replace and exclude each other, run their effects and end.
/// This file holds how they live and end; how they are given stands in <c>BufferManage.Adding.cs</c>.
/// An ended buffer stays in its holder's record, marked, until the next heartbeat: so rows keep their places while effects end and add buffers.
/// </summary>
public sealed partial class BufferManage : ISimLogic
{
    /// <summary>Milliseconds between two looks at a holder's buffers.</summary>
    const int UpdateTime = 50;

    /// <summary>Below it the entries of DictionaryUtility take off a buffer's handlers.</summary>
    const string EventKey = "buff";

    static readonly string[] HolderTypes = [LogicType.player, LogicType.npc, LogicType.liveItem];

    public static BufferManage Instance => Module<BufferManage>();

    BattleManage mBattleManage = null!;

    /// <summary>By uid.</summary>
    readonly Dictionary<int, buffData> dictionaryBuffDatas = new(200);

    /// <summary>What a buffer's effects remember.</summary>
    public sealed class buffData
    {
        /// <summary>The aim of the skill that gave the buffer.</summary>
        public Point3 skillSelectPos;
        public ObjectID bulletObj;
    }

    public override bool Init()
    {
        mBattleManage = Module<BattleManage>();
        foreach (var logicType in HolderTypes)
        {
            Engine.RegEventCallback(logicType, SimEventType.onCreate, OnCreate);
            Engine.RegEventCallback(logicType, SimEventType.onBeginMove, OnBeginMove);
            Engine.RegEventCallback(logicType, SimEventType.onMoved, OnMoved);
        }
        Engine.RegEventCallback(LogicType.liveItem, SimEventType.onDestroy, OnItemDestroy);
        return true;
    }

    void OnCreate(object? sender, SimObjectEventArgs e) => Engine.AddHeartBeat(e.objId, HBBuffer, UpdateTime, VarList.Empty);

    // Effects react to commands, not to the engine's events.
    void OnBeginMove(object? sender, SimObjectBeginMoveEventArgs e) => Engine.CommandToObject(SimCommand.beginMove.Create(e.objId, e.moveType));

    void OnMoved(object? sender, SimObjectMovedEventArgs e) => Engine.CommandToObject(SimCommand.moved.Create(e.objId, e.moveResult));

    void OnItemDestroy(object? sender, SimObjectEventArgs e) => RemoveAllBuffer(e.objId);

    void HBBuffer(ObjectID self, int sepTime, VarList paras)
    {
        // What effects add meanwhile is visited too.
        var buffers = new BufferRows(self);
        for (var row = 0; row < buffers.Count; row++)
        {
            if (!buffers.IsEnding(row)) UpdateBuffer(self, buffers, row);
        }
        for (var row = buffers.Count - 1; row >= 0; row--)
        {
            if (buffers.IsEnding(row)) Engine.RemoveRecordRow(self, Rec.bufferRec, row);
        }
    }

    void UpdateBuffer(ObjectID self, BufferRows buffers, int row)
    {
        if (buffers.Config(row) is not { effectType: SimBufferConfig.EffectType.Time or SimBufferConfig.EffectType.FixedTime } config) return;
        var remaining = config.life + buffers.AddTime(row) - Engine.tick;
        if (remaining < 1)
        {
            EndBuffer(self, row);
            return;
        }
        if (config.effectType != SimBufferConfig.EffectType.FixedTime) return;
        var updates = buffers.EffectCounter(row) + 1;
        if (config.life - config.effectTypePara * updates < remaining) return;
        ActiveBuffer(self, row, config, TriggerEvent.BuffUpdate);
        Engine.SetRecordGrid(self, Rec.bufferRec, row, (int)BufferRecCol.effectCounter, updates);
    }

    /// <summary>Starts and ends act at once, updates at the end of the frame.</summary>
    void ActiveBuffer(ObjectID self, int row, SimBufferConfig config, TriggerEvent triggerEvent)
    {
        var buffers = new BufferRows(self);
        var para = new EffectDefineBuff.ExecutePara(buffers.Sender(row), self, triggerEvent, buffers.Amount(row), buffers.Uid(row), config);
        foreach (var effect in config.effects)
        {
            if (triggerEvent == TriggerEvent.BuffUpdate) mBattleManage.effectQueue.Add(effect, para);
            else effect.Execute(para);
        }
    }

    void EndBuffer(ObjectID target, int row)
    {
        Engine.SetRecordGrid(target, Rec.bufferRec, row, (int)BufferRecCol.willRemove, true);
        var buffers = new BufferRows(target);
        if (buffers.Config(row) is not { } config) return;

        // Read first: the end effects may kill the holder, and an NPC is gone then.
        var (bufferId, uid, sender, amount) = (buffers.Id(row), buffers.Uid(row), buffers.Sender(row), buffers.Amount(row));
        ActiveBuffer(target, row, config, TriggerEvent.BuffEnd);
        foreach (var effect in config.effects) effect.Recover(sender, target, amount, uid);
        dictionaryBuffDatas.Remove(uid);
        ShowInHud(target, config, -1);
        OnEventCondition.Shut(new(target, EventKey, bufferId));     // of all its buffers of that id
    }

    /// <summary>Players see the time of some buffers: of the last one given.</summary>
    static void ShowInHud(ObjectID target, SimBufferConfig config, int uid)
    {
        if (config.bHudStillTime && Engine.ExistsAttr(target, Attr.bHudStillBuffName)) Engine.SetAttr(target, Attr.bHudStillBuffName, uid);
    }

    /// <summary>Ends the first buffer of that id. False for who cannot have buffers.</summary>
    public bool RemoveBuffer(ObjectID target, string bufferID)
    {
        if (!Engine.ExistsRecord(target, Rec.bufferRec)) return false;
        var buffers = new BufferRows(target);
        for (var row = 0; row < buffers.Count; row++)
        {
            if (buffers.IsEnding(row) || buffers.Id(row) != bufferID) continue;
            EndBuffer(target, row);
            break;
        }
        return true;
    }

    public bool RemoveBuffer(ObjectID target, int bufferUid)
    {
        if (ExistsBuffer(target, bufferUid)) EndBuffer(target, new BufferRows(target).Find(BufferRecCol.uid, bufferUid));
        return true;
    }

    /// <summary>Ends all buffers that share one of these tags.</summary>
    public void RemoveBufferWithTag(ObjectID player, SimBufferConfig.BufferTag tag)
    {
        var buffers = new BufferRows(player);
        for (var row = 0; row < buffers.Count; row++)
        {
            if (!buffers.IsEnding(row) && buffers.Config(row) is { } config && SimBufferConfig.SharesTag(config.buffTagData, tag)) EndBuffer(player, row);
        }
    }

    public void RemoveAllBuffer(ObjectID player)
    {
        var buffers = new BufferRows(player);
        for (var row = 0; row < buffers.Count; row++)
        {
            if (!buffers.IsEnding(row)) EndBuffer(player, row);
        }
    }

    /// <summary>Whether the first buffer of that id is still on: one that has just ended hides later ones.</summary>
    public bool ExistsBuffer(ObjectID target, string bufferId) => IsOn(target, BufferRecCol.bufferId, bufferId);
    public bool ExistsBuffer(ObjectID target, int bufferUid) => IsOn(target, BufferRecCol.uid, bufferUid);

    static bool IsOn(ObjectID target, BufferRecCol col, VarData value)
    {
        var buffers = new BufferRows(target);
        return buffers.Find(col, value) is >= 0 and var row && !buffers.IsEnding(row);
    }

    public VarData QueryBufferProp(ObjectID target, int bufferUid, BufferRecCol col) =>
        TryFind(target, bufferUid, "QueryBufferProp", out var row) ? Engine.QueryRecordGrid(target, Rec.bufferRec, row, (int)col) : VarData.Null;

    public bool SetBufferProp(ObjectID target, int bufferUid, BufferRecCol col, VarData value) =>
        TryFind(target, bufferUid, "SetBufferProp", out var row) && Engine.SetRecordGrid(target, Rec.bufferRec, row, (int)col, value);

    static bool TryFind(ObjectID target, int bufferUid, string operation, out int row)
    {
        row = new BufferRows(target).Find(BufferRecCol.uid, bufferUid);
        if (row < 0 && Engine.ExistsRecord(target, Rec.bufferRec)) Engine.logger.Error($"{operation} not find: {bufferUid}");
        return row >= 0;
    }

    /// <summary>The buffer's own, made when it has none yet.</summary>
    public buffData GetBuffData(int buffUid)
    {
        if (!dictionaryBuffDatas.TryGetValue(buffUid, out var data)) dictionaryBuffDatas.Add(buffUid, data = new());
        return data;
    }
}
