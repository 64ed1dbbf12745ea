namespace Skarn.Sim;

/// <summary>
/// Puts items and NPCs into the scene and lets them live there. This file holds what all of them share;
/// each other part is one subject: spawning, their return after a pick or a kill, and how players pick them up.
/// </summary>
public sealed partial class ItemManager : ISimLogic
{
    /// <summary>Read by the effects' conditions.</summary>
    public enum itemCategory
    {
        none = 0,
        hp = 1,
        attack = 2,
        defend = 3,
    }

    /// <summary>Kinds whose end the view shows.</summary>
    static readonly string[] WithDestroyEffect =
        [LogicType.bullet, LogicType.bufferItem, LogicType.reGenerateItem, LogicType.skillItem, LogicType.liveItem, LogicType.heartBeatItem];

    /// <summary>Kinds that break or die, where the others are only taken.</summary>
    static readonly string[] Breakable = [LogicType.liveItem, LogicType.obstacleItem];

    PlayerManage mPlayerManage = null!;
    BattleManage mBattleManage = null!;
    BufferManage mBufferManage = null!;
    SkillManager mSkillManager = null!;
    SceneRegionManage mSceneRegionManage = null!;
    PlayerUpgradeManager mPlayerUpgradeManager = null!;

    public override bool Init()
    {
        mPlayerManage = Module<PlayerManage>();
        mBattleManage = Module<BattleManage>();
        mBufferManage = Module<BufferManage>();
        mSkillManager = Module<SkillManager>();
        mSceneRegionManage = Module<SceneRegionManage>();
        mPlayerUpgradeManager = Module<PlayerUpgradeManager>();

        Engine.RegEventCallback(LogicType.liveItem, SimEventType.onCreate, OnLiveItemCreate);
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnPlayerCreate);
        Engine.RegEventCallback(LogicType.heartBeatItem, SimEventType.onCreate, OnHeartBeatItemCreate);
        Engine.RegEventCallback(LogicType.scene, SimEventType.onCreate, OnSceneCreate);
        Engine.RegEventCallback(LogicType.liveItem, SimEventType.onCheckCollide, OnLiveItemCheckCollide);
        foreach (var logicType in WithDestroyEffect) Engine.RegEventCallback(logicType, SimEventType.onDestroy, OnItemDestroy);
        Engine.RegEventCallback(LogicType.heartBeatItem, SimEventType.onDestroy, OnHeartBeatItemDestroy);
        Engine.RegEventCallback(LogicType.obstacleItem, SimEventType.onDestroy, OnObstacleItemDestroy);
        foreach (var logicType in Breakable) Engine.RegEventCallback(logicType, SimEventType.onDestroy, ShowDestroyEffect);
        return true;
    }

    /// <summary>Timer: the item's time is over.</summary>
    public void HBItemLifeTime(ObjectID item, int sepTime, VarList paras)
    {
        Engine.SendView(SimCustomID.sendSingleMessage, item, "String", "deleteMapShow");
        Engine.DeststroySimObject(item);
    }

    /// <summary>Timer: the item appears anew at the x and z given, once.</summary>
    public void HBBornMovePos(ObjectID item, int sepTime, VarList paras)
    {
        var camp = Engine.GetInt(item, Attr.camp);
        var configName = Engine.GetText(item, Attr.configName);
        Engine.DeststroySimObject(item);

        var moved = SpawnObject(configName, new(paras.GetInt32(0), 0, paras.GetInt32(1), 0));
        Engine.SetAttr(moved, Attr.camp, camp);
        Engine.RemoveHeartBeat(Engine.GetObject(moved, Attr.bornMovePosHB));
    }

    static void OnItemDestroy(object? sender, SimObjectEventArgs e)
    {
        var position = Engine.GetPosition(e.objId);
        Util.PlayEffectPos(e.objId, "destroy", new(position.x, position.y, position.z));
    }

    static void OnObstacleItemDestroy(object? sender, SimObjectEventArgs e) => Engine.RemoveObstacleCircle(e.objId.ToString());

    /// <summary>The thing's own: what plays on its model goes with that.</summary>
    static void ShowDestroyEffect(object? sender, SimObjectEventArgs e) => Util.PlayItemEffect(e.objId, "destroy");

    void OnHeartBeatItemCreate(object? sender, SimObjectEventArgs e)
    {
        QueueEffects(e.objId, TriggerEvent.BuffStart);
        if (GetHeartBeatItem(e.objId) is { } config) Engine.AddHeartBeat(e.objId, HBItemEffects, config.UpdateStep, VarList.Empty);
    }

    void HBItemEffects(ObjectID item, int sepTime, VarList paras) => QueueEffects(item, TriggerEvent.BuffUpdate);

    void OnHeartBeatItemDestroy(object? sender, SimObjectEventArgs e) => QueueEffects(e.objId, TriggerEvent.BuffEnd);

    static heartBeatItem? GetHeartBeatItem(ObjectID item) => Config.GetSpawnItem(Engine.GetText(item, Attr.configName)) as heartBeatItem;

    void QueueEffects(ObjectID item, TriggerEvent triggerEvent)
    {
        // What nobody has put there acts in its own name: buffers need somebody who gives them.
        var source = Engine.GetObject(item, Attr.createSource) is { IsNull: false } creator ? creator : item;
        foreach (var effect in GetHeartBeatItem(item)?.effectDefineBuff ?? [])
            mBattleManage.effectQueue.Add(effect, new EffectDefineBuff.ExecutePara(source, item, triggerEvent, amount: 1, buffUid: -1));
    }

    /// <summary>Whether the other object stops a moving NPC.</summary>
    static void OnLiveItemCheckCollide(object? sender, SimObjectCheckCollideEventArgs e) => e.result = Engine.GetLogicType(e.collideObject) switch
    {
        LogicType.player => MeetPlayer(e.objId, e.collideObject),
        LogicType.liveItem => Engine.GetInt(e.objId, Attr.cantCollide) < 1,
        _ => false,
    };

    static bool MeetPlayer(ObjectID npc, ObjectID player)
    {
        if (Engine.GetInt(npc, Attr.cantCollide) >= 1 || Engine.GetInt(player, Attr.cantCollide) >= 1) return false;
        if (RelationManager.Check(npc, player, RelationType.SelfAndFriend) || !Engine.GetBool(player, Attr.alive)) return false;
        var stops = Engine.GetBool(npc, Attr.canCollideByPlayer);
        Engine.CommandToObject(SimCommand.collisionEnemy.Create(npc, player));
        return stops;
    }

    void OnPlayerCreate(object? sender, SimObjectEventArgs e) => Engine.AddCommandCallback(e.objId, SimCommandID.beKilled, OnPlayerCommandBeKill);

    void OnPlayerCommandBeKill(SimCommand.Para para) => BreakAllPickFlow(para.objId);
}
