namespace Skarn.Sim;

/// <summary>
/// Killed NPCs and picked items wait in a record of the scene for their return. An NPC returns at a place where one of its type has died,
/// as long as there are fewer of them than its type allows.
/// </summary>
public sealed partial class ItemManager
{
    /// <summary>Columns of the scene's record of those who wait.</summary>
    enum WaitCol
    {
        objId,
        beginTick,
        x,
        y,
        z,
        waitTime,
        configName,
        logicType,
        npcType,
        maxAmount,
    }

    /// <summary>NPCs of this type do not free their place.</summary>
    const string KeepsItsPlace = "DDZ";

    /// <summary>By NPC type: the living.</summary>
    readonly Dictionary<string, List<ObjectID>> NpcList = [];

    /// <summary>By NPC type: places that are free.</summary>
    readonly Dictionary<string, List<SpawnTransform>> NpcTransformList = [];

    /// <summary>Where each living NPC was spawned.</summary>
    readonly Dictionary<ObjectID, SpawnTransform> NpcTransform = [];

    static List<T> OfType<T>(Dictionary<string, List<T>> lists, string npcType)
    {
        if (!lists.TryGetValue(npcType, out var list)) lists.Add(npcType, list = []);
        return list;
    }

    void OnLiveItemCreate(object? sender, SimObjectEventArgs e) => Engine.AddCommandCallback(e.objId, SimCommandID.beKilled, OnLiveItemCommandBeKill);

    void OnLiveItemCommandBeKill(SimCommand.Para para)
    {
        var (npc, killer) = (para.objId, ((SimCommand.beKilled)para).killer);
        if (!NpcTransform.TryGetValue(npc, out var transform)) return;
        var npcType = Engine.GetText(npc, Attr.npcType);

        var buffer = Engine.GetText(npc, Attr.BufferConfigName);
        // Burning ground kills too, and takes no reward.
        if (buffer != "" && Engine.ExistsRecord(killer, Rec.bufferRec)) mBufferManage.AddBuffer(killer, npc, buffer);

        var dropItem = Engine.GetText(npc, Attr.dropItemName);
        if (dropItem != "")
        {
            var position = Engine.GetPosition(npc);
            SpawnObject(dropItem, new(position.x, position.y, position.z, 0));
        }

        if (npcType != KeepsItsPlace)
        {
            var free = OfType(NpcTransformList, npcType);
            if (!free.Contains(transform)) free.Add(transform);
        }
        if (Engine.GetBool(npc, Attr.deadDontDestroy)) return;

        OfType(NpcList, npcType).Remove(npc);
        checkLiveItemRefresh(npc);
        NpcTransform.Remove(npc);
        Engine.DeststroySimObject(npc);
    }

    /// <summary>Asked with each birth and death of an NPC.</summary>
    void checkLiveItemRefresh(ObjectID npc)
    {
        var npcType = Engine.GetText(npc, Attr.npcType);
        if (npcType == "") Engine.logger.Error("Npc Renerate Failed !  npcType: null");
        else if (OfType(NpcList, npcType).Count < Engine.GetInt(npc, Attr.MaxAmount)) reFreshLiveItem(npc);
    }

    /// <summary>Lets another one like this wait for its birth at a free place.</summary>
    void reFreshLiveItem(ObjectID npc)
    {
        var reliveCd = Engine.GetInt(npc, Attr.reliveCd);
        if (reliveCd == 0) return;
        var npcType = Engine.GetText(npc, Attr.npcType);
        var free = OfType(NpcTransformList, npcType);
        if (free.Count == 0) return;

        var index = Engine.Range(0, free.Count);
        var place = free[index];
        free.RemoveAt(index);
        Wait(npc, place.posX, place.posY, place.posZ, reliveCd, npcType, Engine.GetInt(npc, Attr.MaxAmount));
    }

    /// <summary>A picked item is to come back at its place.</summary>
    public void OnRegenerateItemBePick(ObjectID player, ObjectID item)
    {
        var position = Engine.GetPosition(item);
        Wait(item, position.x, position.y, position.z, Engine.GetInt(item, Attr.reGenerateCd), npcType: "null", maxAmount: 0);
    }

    void Wait(ObjectID objId, int x, int y, int z, int waitTime, string npcType, int maxAmount) => Engine.AddRecordRow(mBattleManage.SimScene, Rec.waitRegenerateRec,
        objId, Engine.tick, x, y, z, waitTime, Engine.GetText(objId, Attr.configName), Engine.GetLogicType(objId), npcType, maxAmount);

    void OnSceneCreate(object? sender, SimObjectEventArgs e) => Engine.AddHeartBeat(e.objId, reGenerateHeartBeat, 1000, VarList.Empty);

    void reGenerateHeartBeat(ObjectID scene, int sepTime, VarList paras)
    {
        // From the end: new NPCs may append rows, whose turn comes with the next beat.
        for (var row = Engine.GetRecordRows(scene, Rec.waitRegenerateRec) - 1; row >= 0; row--)
        {
            var waiting = Engine.QueryRecordRowValues(scene, Rec.waitRegenerateRec, row)!;
            if (Engine.tick - Int(WaitCol.beginTick) < Int(WaitCol.waitTime)) continue;

            var place = new SpawnTransform(Int(WaitCol.x), Int(WaitCol.y), Int(WaitCol.z), 0);
            var (configName, logicType) = (Text(WaitCol.configName), Text(WaitCol.logicType));
            var (npcType, maxAmount) = (Text(WaitCol.npcType), Int(WaitCol.maxAmount));

            // First of all, so that one that cannot be spawned is not tried again for ever.
            Engine.RemoveRecordRow(scene, Rec.waitRegenerateRec, row);
            if (logicType == LogicType.liveItem) SpawnNpc(npcType, configName, maxAmount, place);
            else SpawnObject(configName, place);

            int Int(WaitCol col) => waiting.GetInt32((int)col);
            string Text(WaitCol col) => waiting.GetString((int)col);
        }
    }

    void SpawnNpc(string npcType, string configName, int maxAmount, SpawnTransform transform)
    {
        if (OfType(NpcList, npcType).Count < maxAmount) SpawnObject(configName, transform);
    }
}
