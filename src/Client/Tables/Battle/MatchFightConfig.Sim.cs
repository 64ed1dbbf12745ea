/*
 * Copies the rules of one mode into ConfigManage.Instance for the battle that begins.
 * CreateSimSceneFight is the way in: it looks up the asset, lets CreateLoadExtra hand over scores,
 * drops, regions, boss and floor rule, and then sets the ground buffers from the lava. The lookups
 * only read what is already in memory, so LoadSimSceneFight must have finished first. Besides the
 * store, this writes allFloorCount and two values of BossRuntimeData.
 */
using Skarn.Sim;

namespace Skarn.Client;

// From the asset to the configuration of the battle that begins.
public sealed partial class MatchFightConfig
{
    /// <summary>
    /// The instance must exist before a battle is set up; the mark only quiets the null warning.
    /// </summary>
    static ConfigManage Store => ConfigManage.Instance!;

    /// <summary>False when there are no rules for the mode.</summary>
    public static bool CreateSimSceneFight(string battleType, string sceneName)
    {
        // Leaves before the store is touched, so false means that nothing was handed over.
        if (GetConfig(battleType) is not { } config) return false;
        config.CreateLoadExtra(sceneName);
        // An earlier escape battle may have left the lava of this scene in memory, on this machine and not on others.
        CreateSimBufferGroundConfigs(HasLava(battleType) ? SceneLavaData.GetData(sceneName) : null);
        return true;
    }

    public bool CreateLoadExtra(string sceneName)
    {
        Store.SetPropItemScores(propItemScore1, propItemScore2, propItemScore3);
        Store.SetRatios(robScoreRatio, dropScoreRatio, robFloorRatio);
        foreach (var notice in noticeItemList) Store.AddNotice(notice);
        Store.SetRelive(reliveTime, reliveType);
        Store.SetKills(multikillTime, godCount);
        Store.SetWaitStartTime(waitStartTime);
        Store.SetOccupyFloorAddBuffer(occupyFloorAddBuffer);
        foreach (var npc in m_createNpcByPlayerDead) Store.AddCreateNpcByPlayerDead(new(npc.count, npc.configName, npc.x, npc.z, npc.angle));
        AddDieDrops();
        // A missing array gives the one level 0, but an empty array adds no level at all.
        foreach (var level in killRatioLevel ?? [0]) Store.AddKillRatioLevel(level);
        // The layout is found by its name, scene name plus suffix; no match gives null, which
        // AddRegions accepts.
        AddRegions(GetSceneRegionConfig(sceneName));
        AddBigBoss();
        AddFloorMatchRule();
        Logger.Debug("MatchFightConfig CreateLoadExtra Finish");
        return true;
    }

    /// <summary>
    /// An entry without a prefab is logged and left out; the others still go over.
    /// </summary>
    void AddDieDrops()
    {
        foreach (var drop in DieDropEvents)
        {
            if (drop.prefab == null) Logger.Error("阵营死亡掉落配置有误！");
            else Store.AddDieDropList(new() { ratio = drop.ratio, prefabName = drop.prefab.Name });
        }
    }

    /// <summary>Without a layout for the scene the battle has no floors, grass and sugar.</summary>
    void AddRegions(SceneRegionConfig? regions)
    {
        // Set before the early return, so that a scene without floors puts back to 0 what an
        // earlier battle left in the kept asset.
        allFloorCount = regions?.floor?.items.Count ?? 0;
        if (regions == null) return;

        // What lies where is told by the place in the list.
        if (regions.floor is { } floor)
            Store.SetFloorConfig(new() { items = [.. floor.items.Select((item, index) => new SimFloorConfig.Item { index = index, defaultCamp = item.defaultCamp, x = item.x, z = item.z })] });
        if (regions.grass is { } grass)
            Store.SetGrassConfig(new() { items = [.. grass.items.Select((item, index) => new SimGrassConfig.Item { index = index, grassId = item.grassId, x = item.x, z = item.z })] });
        if (regions.sugar is { } sugar) AddSugar(sugar);
        // Goes over even when the layout has no sugar places, but not when the scene has no
        // layout.
        foreach (var item in refreshSugarItems)
        {
            if (item.configName == "") Logger.Error("属性球自动刷新几率配置有误！");
            else Store.AddRefreshSugarItemList(new() { configName = item.configName, ratio = item.ratio });
        }
    }

    void AddSugar(SugarConfig sugar)
    {
        if (propItemRefreshLimitConfigName == "") Logger.Error("有上限的大球的configName 配置错误！！！！");
        // The maximum is cut to the number of places: 30 in the asset with 12 places gives 12.
        Store.SetSugarConfig(new()
        {
            items = [.. sugar.items.Select((item, index) => new SimSugarConfig.Item { index = index, x = item.x, z = item.z, angle = item.angle })],
            propItemBeginCount = propItemBeginCount,
            propItemRefreshCount = propItemRefreshCount,
            propItemRefreshMaxCount = Math.Min(propItemRefreshMaxCount, sugar.items.Count),
            propItemBeginRefreshTime = propItemBeginRefreshTime,
            propItemRefreshTime = propItemRefreshTime,
            propItemRefreshLimit = propItemRefreshLimit,
            propItemRefreshLimitConfigName = propItemRefreshLimitConfigName,
        });
    }

    void AddBigBoss()
    {
        // The boss is optional; a mode without one adds no entry.
        if (bigBossConfig is not { } boss) return;
        Store.AddBigBossDataDic(new()
        {
            battleType = Name,
            bigBossBeginTime = boss.startTime,
            bigBossEndTime = boss.endTime,
            score = boss.startScore,
            bigBossBuffer = boss.bigBossBuffKey,
            bigBossCountDown = boss.bigBossCountDown,
        });
        (BossRuntimeData.playableKey, BossRuntimeData.noticeTime) = (boss.bossPlayableKey, boss.noticeTime);
    }

    void AddFloorMatchRule()
    {
        if (floorMatchRuleConfig is not { } rule) return;
        Store.AddFloorMatchRuleDataDic(new() { battleType = Name, startTime = rule.startTime, floorRatio = rule.floorRatio, floorWinTime = rule.floorWinTime });
    }

    static void CreateSimBufferGroundConfigs(SceneLavaData? lava)
    {
        var ground = new SimBufferGroundConfig();
        // Handed over even without lava, so that such a battle gets an empty ground config. The
        // entries below go into this same object afterwards.
        Store.SetBufferGroundConfig(ground);
        if (lava == null) return;

        const SceneRegionManage.BufferType type = SceneRegionManage.BufferType.Lava;
        // One pair of buffers serves all boxes, which refer to it by their type.
        ground.bufferItems[type] = new() { enterBuffer = lava.enterBuffer, leaveBuffer = lava.leaveBuffer };
        // The key is the start time plus the box's own: 60000 and 3000 give 63000. Boxes need
        // different times, since a later one with the same key replaces the earlier.
        foreach (var box in lava.timeCreateEvents)
            ground.timeCreateEvents[lava.timeCreateStartTime + box.time] = new() { type = type, min = new(box.min.x, box.min.y), max = new(box.max.x, box.max.y) };
    }
}
