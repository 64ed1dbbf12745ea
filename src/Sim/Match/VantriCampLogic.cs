namespace Skarn.Sim;

/// <summary>Two camps fight for the floors. The one with more of them wins, at once when it holds a large enough share for long enough.</summary>
public sealed class VantriCampLogic : IBattleLogic
{
    PlayerManage mPlayerManager = null!;
    ItemManager mItemManager = null!;
    FightManager mFightManager = null!;
    SimEventConfig.FloorMatchRuleData? floorMatchRuleData;

    // Milliseconds that each camp still has to hold its share. They go on from where they stopped.
    int redWinTime;
    int blueWinTime;

    int BlueFloors => Engine.GetInt(mBattleManage.SimScene, Attr.floorOccupyCountCamp_0);
    int RedFloors => Engine.GetInt(mBattleManage.SimScene, Attr.floorOccupyCountCamp_1);

    public override bool Init()
    {
        mPlayerManager = Module<PlayerManage>();
        mItemManager = Module<ItemManager>();
        mFightManager = Module<FightManager>();
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnPlayerCreate);
        Engine.RegEventCallback(LogicType.reGenerateItem, SimEventType.onCreate, OnReGenerateItemCreate);
        Engine.RegEventCallback(LogicType.reGenerateItem, SimEventType.onDestroy, OnReGenerateItemDestroy);

        floorMatchRuleData = Config.getFloorMatchRuleData(mBattleManage.mBattleType);
        redWinTime = blueWinTime = floorMatchRuleData?.floorWinTime ?? 0;
        return true;
    }

    void OnPlayerCreate(object? sender, SimObjectEventArgs e)
    {
        Engine.AddAttrCallback(e.objId, Attr.floorOccupyCount, OnPlayerFloorOccupyCountChanged);
        Engine.AddCommandCallback(e.objId, SimCommandID.killTarget, OnPlayerCommandKillTarget);
        Engine.AddCommandCallback(e.objId, SimCommandID.beKilled, OnPlayerCommandBeKill);
        Engine.AddCommandCallback(e.objId, SimCommandID.pickupItem, OnPlayerCommandPickupItem);
        Engine.AddAttrCallback(e.objId, Attr.propScore, OnPlayerPropScoreChanged);
    }

    void OnPlayerFloorOccupyCountChanged(AttrCallbackPara para) => mPlayerManager.AddScore(para.objId, (int)para.newValue - (int)para.oldValue);

    void OnPlayerCommandBeKill(SimCommand.Para para) => mFightManager.HandlePlayerBeKilledToSoul(para.objId);

    void OnPlayerCommandPickupItem(SimCommand.Para para) => mItemManager.HandlePlayerPickupItemAddScore(para.objId, ((SimCommand.pickupItem)para).item);

    void OnPlayerPropScoreChanged(AttrCallbackPara para) =>
        mPlayerManager.HandlePropScoreChangeAddScore(para.objId, (int)para.newValue, (int)para.oldValue);

    /// <summary>A killed player may drop something. Each kill without a drop makes the next one more likely.</summary>
    void OnPlayerCommandKillTarget(SimCommand.Para para)
    {
        var (killer, victim) = (para.objId, ((SimCommand.killTarget)para).target);
        if (Engine.GetLogicType(victim) != LogicType.player || victim == killer) return;

        var level = Engine.GetInt(killer, Attr.killRatioLevel);
        if (Config.GetDropRatioByKillRatioLevel(level) < Engine.Range(1, 101))
        {
            Engine.SetAttr(killer, Attr.killRatioLevel, Math.Min(level + 1, Config.GetDropRatioByKillMaxLevel()));
            return;
        }
        Engine.SetAttr(killer, Attr.killRatioLevel, 0);
        var itemName = Config.GetDropItemNameByRandom();
        if (itemName == "") return;

        var position = Engine.GetPosition(victim);
        var drop = mItemManager.SpawnObject(itemName, new(position.x, position.y, position.z, 0), victim);
        Engine.SetAttr(drop, Attr.camp, Engine.GetInt(victim, Attr.camp));
    }

    static bool IsCampFlag(ObjectID item) => Engine.GetInt(item, Attr.isCampFlag) >= 1;

    void OnReGenerateItemCreate(object? sender, SimObjectEventArgs e)
    {
        // Who spawns a flag gives it its camp afterwards.
        if (IsCampFlag(e.objId)) Engine.AddHeartOnce(e.objId, HB_CampFlagCreate, Engine.frameTick);
    }

    void HB_CampFlagCreate(ObjectID item, int sepTime, VarList paras) =>
        Engine.AddRecordRow(mBattleManage.SimScene, Rec.CampFlagRec, Engine.GetInt(item, Attr.camp), item);

    void OnReGenerateItemDestroy(object? sender, SimObjectEventArgs e)
    {
        if (!IsCampFlag(e.objId)) return;
        var row = Engine.FindRecordRow(mBattleManage.SimScene, Rec.CampFlagRec, (int)CampFlagRecCol.flag, e.objId);
        if (row >= 0) Engine.RemoveRecordRow(mBattleManage.SimScene, Rec.CampFlagRec, row);
        else Engine.logger.Error("旗帜删除错误！！！");
    }

    public override bool CheckBattleEnd()
    {
        if (IsTimeOver || IsWonByBigBoss) return true;
        if (floorMatchRuleData is not { } rule || Engine.tick < Config.waitStartTime + rule.startTime) return false;

        int blue = BlueFloors, red = RedFloors, total = blue + red;
        if (total == 0) return false;
        return CountDown(red * 100 / total >= rule.floorRatio, ref redWinTime, Attr.redWinTime, Attr.redWillWin)
            || CountDown(blue * 100 / total >= rule.floorRatio, ref blueWinTime, Attr.blueWinTime, Attr.blueWillWin);
    }

    /// <summary>Whether the camp has held its share long enough.</summary>
    bool CountDown(bool holdsShare, ref int winTime, string winTimeAttr, string willWinAttr)
    {
        if (holdsShare)
        {
            winTime -= Engine.frameTick;
            Engine.SetAttr(mBattleManage.SimScene, winTimeAttr, winTime);
        }
        Engine.SetAttr(mBattleManage.SimScene, willWinAttr, holdsShare);
        return holdsShare && winTime < 1;
    }

    public override string GenBattleResult()
    {
        int blue = BlueFloors, red = RedFloors;
        var result = CreateResult();
        result.isDraw = blue == red ? 1 : 0;
        result.AddGroup((int)CampType.Blue, blue);
        result.AddGroup((int)CampType.Red, red);
        foreach (var player in mBattleManage.mPlayerList)
        {
            var floors = Engine.GetInt(player, Attr.floorOccupyCount);
            result.AddItem(CreateItem(player) with { assist = Engine.GetInt(player, Attr.assist), score = floors, floor = floors });
        }
        return Finish(result);
    }
}
