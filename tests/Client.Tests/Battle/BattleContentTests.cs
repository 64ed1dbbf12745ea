using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

public sealed class BattleContentTests : IDisposable
{
    readonly TestClient _client = new();

    public BattleContentTests()
    {
        ISimEngine.Create("1.0");
        ISimEngine.Instance!.logger = _client;
    }

    public void Dispose()
    {
        ISimLogicManage.Release();
        ConfigManage.Instance = null;
        ISimEngine.Release();
        _client.Dispose();
    }

    /// <summary>What the content says about a battle that begins.</summary>
    (ConfigManage Config, BattleInfo Info, SimSceneConfig Terrain) Begin(string battleType, string scene)
    {
        ISimLogicManage.Release();
        ISimLogicManage.Create();
        ISimLogicManage.Instance!.Init();
        var (info, terrain) = (new BattleInfo { battleType = battleType, resource = scene }, new SimSceneConfig());
        _client.Run(BattleContent.Load(info, terrain));
        return (ConfigManage.Instance!, info, terrain);
    }

    void AddScene(string name, string logicData = "{}")
    {
        _client.AddBundle($"scenelogics/{name}_logicdata", ($"{name}_LogicData", "SceneLogicData", logicData));
        _client.AddBundle($"configs/navmesh/{name}", (name, "NavMeshData", "{}"));
        _client.AddBundle($"sceneevents/{name}", (name, "SceneEventData", "{}"));
    }

    [Fact]
    public void One_battle_leaves_nothing_for_the_next()
    {
        AddScene("small");
        AddScene("large");
        _client.AddBundle("regions/all",
            ("small_SceneRegionConfig", "SceneRegionConfig", """{ "sugar": { "items": [{ "x": 1 }] }, "floor": { "items": [{}] } }"""),
            ("large_SceneRegionConfig", "SceneRegionConfig", """{ "sugar": { "items": [{ "x": 1 }, { "x": 2 }, { "x": 3 }] } }"""));
        const string Rules = """
            {
              "sceneRegions": ["regions/all:small_SceneRegionConfig", "regions/all:large_SceneRegionConfig"],
              "propItemRefreshMaxCount": 2, "propItemRefreshLimitConfigName": "ball"
            }
            """;
        foreach (var mode in (string[])["Vantri", "VantriEscape"]) _client.AddBundle($"fights/{mode.ToLowerInvariant()}_fightconfig", ["regions/all"], ($"{mode}_fightConfig", "MatchFightConfig", Rules));
        _client.AddBundle("lavas/large_scenelavadata", ("large_SceneLavaData", "SceneLavaData", """
            {
              "enterBuffer": "Burn", "timeCreateStartTime": 5000,
              "timeCreateEvents": [{ "time": 1000 }, { "time": 1000, "min": { "x": 2, "y": 3 } }]
            }
            """));

        Assert.Equal((1, 1), (Begin("Vantri", "small").Config.GetSugarConfig()!.propItemRefreshMaxCount, MatchFightConfig.GetConfig("Vantri")!.allFloorCount));
        Assert.Equal((2, 0), (Begin("Vantri", "large").Config.GetSugarConfig()!.propItemRefreshMaxCount, MatchFightConfig.GetConfig("Vantri")!.allFloorCount));

        var lava = Begin("VantriEscape", "large").Config.GetBufferGroundConfig()!;
        Assert.Equal("Burn", lava.bufferItems[SceneRegionManage.BufferType.Lava].enterBuffer);
        Assert.Equal((6000, new(2, 3)), (Assert.Single(lava.timeCreateEvents).Key, lava.timeCreateEvents[6000].min));
        var other = Begin("Vantri", "large").Config.GetBufferGroundConfig()!;
        Assert.Empty(other.bufferItems);
        Assert.Empty(other.timeCreateEvents);
    }

    [Fact]
    public void Scenes_say_where_everything_is()
    {
        AddScene("isle", """
            {
              "m_row": 3, "m_col": 2, "m_heights": [1, 2, 3],
              "bornPositionList": [{ "camp": "None" }, { "camp": "Blue" }, { "camp": "Red", "position": { "x": 1, "y": 2, "z": 3 }, "angle": 90 }],
              "patrolPosList": [{ "pathID": 7, "posList": [{ "x": 5 }] }, { "pathID": 7, "posList": [] }]
            }
            """);
        _client.AddBundle("fights/vantri_fightconfig", ("Vantri_fightConfig", "MatchFightConfig", "{}"));

        var (config, info, terrain) = Begin("Vantri", "isle");

        Assert.Equal("巡逻路点配置重复！！！！ PathID：7", _client.TakeErrors());
        Assert.Equal([1, 2, 3, 0, 0, 0], terrain.GridHeights.Cast<int>());
        Assert.Equal([0, 0, 1], info.bornPosition.Select(born => born.group));
        Assert.Equal((new Point3(1, 2, 3), 90), (info.bornPosition[2].bornPosition, info.bornPosition[2].bornAngle));
        Assert.Equal([new(5, 0, 0)], info.patrolPathPosition[7]);
        // Rules that say nothing of kills have one level all the same.
        Assert.Equal(1, config.GetDropRatioByKillMaxLevel());
    }

    [Theory]
    [InlineData("Nowhere", "None")]
    [InlineData("../../secret", "..")]
    [InlineData("/etc/passwd", "Vantri")]
    public void Battles_begin_without_what_the_content_lacks(string scene, string battleType)
    {
        Begin(battleType, scene);
        var errors = _client.TakeErrors();
        Assert.Contains("开启战场失败，SceneLogicData == null " + scene, errors);
        Assert.Contains($"开启战场失败，MatchFightConfig == null {battleType}, {scene}", errors);
    }

    [Fact]
    public void Tables_reach_the_battle_and_faults_cost_only_themselves()
    {
        _client.AddBundle("configs/skills",
            ("Hit", "SkillConfig", """{ "config": { "cdTime": 7 } }"""), ("Run", "SkillConfig", """{ "config": {} }"""),
            ("skills", "SkillConfigDict", """{ "m_groups": [{ "skills": ["Run", "Hit"] }] }"""));
        _client.AddBundle("configs/roles",
            ("Ant", "RoleConfig", """{ "roleIndex": 4, "skillList": [{ "skillKey": "Fly", "skillBulletID": "skill1" }, { "skillKey": "Hit", "skillBulletID": "skillAttack" }] }"""));
        _client.AddBundle("configs/buffers",
            ("Ant", "BufferConfig", "{}"), ("Slow", "BufferConfig", """{ "life": 9, "buffTagData": "debuff, slow" }"""),
            ("buffers", "BufferConfigDict", """{ "buffers": ["*"] }"""));
        _client.AddBundle("talent",
            ("Power", "TalentItemConfig", """{ "id": 2, "maxLevel": 3, "levelEffects": [{ "propItems": [{ "property": "VaMul" }, { "property": "VaMul", "value": 5 }] }, {}] }"""),
            ("talents", "PlayerTalentConfig", """{ "items": ["Power"] }"""));
        _client.AddBundle("configs/playerupgradeconfig", ("playerupgradeconfig", "PlayerUpgradeConfig", """{ "m_UpgradeConfig": [{ "Level": 1 }, { "Level": 2, "NeedExp": 30, "Gains": [] }] }"""));
        foreach (var load in (Func<IEnumerator<IWait?>>[])[SkillConfigDict.LoadDatabase, RoleConfigDatabase.LoadDatabase, BufferConfigDict.LoadDatabase, TalentDatabase.LoadDatabase, PlayerUpgradeDatabase.LoadDatabase]) _client.Run(load());
        AddScene("isle");
        _client.AddBundle("fights/vantri_fightconfig", ("Vantri_fightConfig", "MatchFightConfig", "{}"));

        var config = Begin("Vantri", "isle").Config;

        Assert.Equal("角色 Ant 加载技能配置 Fly 失败，技能总表找不到该技能\n读取buffer配置错误: Ant", _client.TakeErrors());
        Assert.Equal((1, 7), (config.GetSkillIdByName("Hit"), config.skillConfigs[1].cdTime));
        Assert.Equal([0, 0, 1, (int)RoleSkillConfig.UIBulletID.skillAttack], config.GetRoleConfig(config.GetRoleConfigKey(4))!.skillList.Cast<int>());
        Assert.Equal((9, 0b1010), (config.GetBufferConfig("Slow")!.life, (int)config.GetBufferConfig("Slow")!.buffTagData));
        Assert.Equal([default, new(TalentPropertyDefine.VaMul, 5)], config.GetTalentEffect(2, 1)!.m_props);
        Assert.NotNull(config.GetTalentEffect(2, 2));
        Assert.Null(config.GetTalentEffect(2, 3));
        Assert.Equal((-1, 30), (config.GetCurUpgradeConfig(1, SimRoleConfig.UpgradeConfigType.NeedExp), config.GetCurUpgradeConfig(2, SimRoleConfig.UpgradeConfigType.NeedExp)));
    }

    [Fact]
    public void Items_are_handed_over_by_their_types()
    {
        _client.AddBundle("configs/skills", ("Hit", "SkillConfig", "{}"), ("Run", "SkillConfig", "{}"), ("skills", "SkillConfigDict", """{ "m_groups": [{ "skills": ["*"] }] }"""));
        _client.Run(SkillConfigDict.LoadDatabase());

        var book = Assert.IsType<ItemManager.skillItem>(new skillItemConfig { type = netItemConfig.LogicType.skillItem, skillKeys = [new("Run", 60), new("Fly", 20), new("Hit", 20)] }.GetSpawnItem());
        Assert.Equal([new(1, 60), new(0, 20)], book.skills);
        Assert.Equal((LogicType.skillItem, RelationType.All), (book.logicType, book.relationType));

        var area = Assert.IsType<ItemManager.regionBuffItem>(new regionBuffItemConfig { type = netItemConfig.LogicType.regionBuffItem, bufferConfig = new() { Name = "Slow" } }.GetSpawnItem());
        Assert.Equal(("Slow", "", -1), (area.bufferConfig, area.leaveBufferConfig, area.defaultCamp));

        var npc = Assert.IsType<ItemManager.liveItem>(new liveItemConfig { Name = "Wolf", type = netItemConfig.LogicType.liveItem, npc = liveItemConfig.NpcType.BBJ }.GetSpawnItem());
        Assert.Equal(("BBJ", ""), (npc.npcType, npc.aiConfigName));
        Assert.Equal("AI配置错误！ Wolf", _client.TakeErrors());

        Assert.Null(new bufferItemConfig().GetSpawnItem());
        Assert.Equal("", _client.TakeErrors());
        Assert.Null(new bufferItemConfig { type = netItemConfig.LogicType.liveItem }.GetSpawnItem());
        Assert.Equal("liveItem is error", _client.TakeErrors());
    }
}
