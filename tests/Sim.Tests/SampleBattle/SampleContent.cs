/*
 * Builds the inputs of a sample battle: the set-up, the opening record, the terrain and the
 * configuration. Info, Begin and Terrain return new objects on each call, so one test's changes do
 * not reach another. Fill loads a ConfigManage through the Add methods, and TestBattle lets a test
 * alter the result afterwards. Many numbers depend on each other across these methods, such as the
 * length of the battle, the size of the grid and the keys of skills and items.
 */
namespace Skarn.Sim.Tests;

/// <summary>
/// The content of battles for tests and benchmarks: something of each kind, with round numbers. A test that needs more changes it for itself.
/// The ground reaches from -2000 to 2000, with a wall at x 1500 to 1600 and a ramp in the west; its cells are 200 wide.
/// </summary>
static partial class SampleContent
{
    // Heroes: 1000 hp, 100 attack, speed 300.
    public const int Archer = 1;
    public const int Mage = 2;

    public const string ArcherKey = "Archer";
    public const string MageKey = "Mage";
    public const string NpcAi = "AIConfigWolf";
    public const string Bear = "Bear";      // a model to turn into

    public const int ReliveTime = 2000;
    /// <summary>
    /// In milliseconds, so 20 frames make a second. The 120 seconds in Info are therefore the 2400
    /// frames in Begin; change all three together.
    /// </summary>
    public const int FrameTime = 50;

    /// <summary>
    /// The born positions stand in the order of the players in Begin: two of group 0, then two of
    /// group 1. Whoever changes playerCount should change the positions too, as SetBots does. The
    /// walkable mesh covers x -1500 to 1500 only, leaving out the ramp and the wall.
    /// </summary>
    public static BattleInfo Info(BattleType type) => new()
    {
        mainPlayerUid = "p0",
        battleType = type.ToString(),
        resource = "Sample",
        playerCount = 4,
        groupCount = 2,
        battleTime = 120,
        frameTime = FrameTime,
        bornPosition =
        [
            new(0, new(-1000, 0, -300), 90),
            new(0, new(-1000, 0, 300), 90),
            new(1, new(1000, 0, -300), 270),
            new(1, new(1000, 0, 300), 270),
        ],
        patrolPathPosition = { [1] = [new(-600, 0, 0), new(600, 0, 0)] },
        ddzRunPosition = [new(new(-1300, 0, 0)), new(new(1300, 0, 0))],
        navmeshInfo = NavMeshBuilder.Build([Square(-1500, -2000, 1500, 2000)]),
    };

    /// <summary>Of the four accounts the first plays at this machine. The battle lasts two minutes.</summary>
    public static BeginRecord Begin() => new()
    {
        TotalFrame = 2400,
        Players = [new(0, "p0", Archer), new(0, "p1", Mage), new(1, "p2", Archer), new(1, "p3", Mage)],
    };

    /// <summary>The ground between ramp and wall.</summary>
    static NavVec3[] Square(int left, int near, int right, int far) => [At(left, near), At(left, far), At(right, far), At(right, near)];

    static NavVec3 At(int x, int z) => new((Fix64)x, Fix64.Zero, (Fix64)z);

    /// <summary>4000 x 4000 units around the origin: a wall in the east, a ramp in the west, flat ground elsewhere.</summary>
    public static SimSceneConfig Terrain()
    {
        // The first index runs along x, the second along z, and cells not set stay at height 0.
        // Column 35 begins at -2000 + 35 * 100 = 1500, which is the wall.
        var heights = new int[40, 40];
        for (var z = 0; z < 40; z++)
        {
            heights[35, z] = 200;
            // Going west from column 4 to column 0 the heights are 40, 80, 120, 160 and 200. Each
            // rise of 40 stays below the StepHeight of 50, while the wall rises 200 at once.
            for (var step = 0; step < 5; step++) heights[4 - step, z] = 40 * (step + 1);
        }
        // 40 cells of 100 units make the 4000 units of each side. Rows and Cols must match the
        // size of the array.
        return new()
        {
            BeginX = -2000,
            BeginZ = -2000,
            Rows = 40,
            Cols = 40,
            CellSize = 100,
            GridHeights = heights,
            StepHeight = 50,
            MinHeight = -50,
            MaxHeight = 1000,
        };
    }

    /// <summary>
    /// The skills come first because AddRoles and AddSpawnItems ask for their ids by name.
    /// </summary>
    public static void Fill(ConfigManage config)
    {
        AddSkills(config);
        AddRoles(config);
        AddBuffers(config);
        AddBullets(config);
        AddSpawnItems(config);
        AddScene(config);
        AddMatchRules(config);
    }

    static void AddRoles(ConfigManage config)
    {
        // The place in the skill list decides the button: attack, skill1, skill2, big, and last
        // the passive one. Each hero needs five names, since all five are read by index.
        foreach (var (hero, key, skills) in new[]
        {
            (Archer, ArcherKey, new[] { Shot, Volley, Dash, Heal, Occupy }),
            (Mage, MageKey, [Beam, Boomerang, StunWave, Meteor, Occupy]),
        })
        {
            config.AddRoleIndex(hero, key);
            // Both heroes share these values and differ in skills and gender alone. The gender is
            // cast from hero - Archer, 0 for the archer and 1 for the mage, so a new hero id
            // changes what is cast.
            config.AddRoleConfig(key, new()
            {
                levelInfos = [new() { baseMaxHp = 1000, baseAttack = 100, baseSpeed = 300 }, new() { baseMaxHp = 1200, baseAttack = 120, baseSpeed = 300 }],
                aiHp = 800,
                aiAttack = 80,
                aiSpeed = 280,
                maxSp = 100,
                radius = 50,
                height = 150,
                fatNeedMoveDistance = 500,
                hpRecoverMulByMove = 1,
                specialProp = new(spRecoverSpeed: 1, outDamageToSpMul: 1, getDamageToSpMul: 1, (SimRoleConfig.SpecialProp.Gender)(hero - Archer)),
                skillList = new[,]
                {
                    { config.GetSkillIdByName(skills[0]), (int)RoleSkillConfig.UIBulletID.skillAttack },
                    { config.GetSkillIdByName(skills[1]), (int)RoleSkillConfig.UIBulletID.skill1 },
                    { config.GetSkillIdByName(skills[2]), (int)RoleSkillConfig.UIBulletID.skill2 },
                    { config.GetSkillIdByName(skills[3]), (int)RoleSkillConfig.UIBulletID.skillBig },
                    { config.GetSkillIdByName(skills[4]), (int)RoleSkillConfig.UIBulletID.skillBeidong },
                },
            });
        }
        config.dictionarySpecialRoleConfig[Bear] = new(Bear, attack: "+50", speed: "-10%", MaxHp: "+100%", radius: 100);

        // Each key gets a config object of its own. AddBotRules relies on that when it widens the
        // search radii of EscapePlayer to 4000 and leaves NormalPlayer as it is.
        foreach (var key in new[] { SimAIConfig.NormalPlayer, SimAIConfig.EscapePlayer })
        {
            config.AddAIConfig(key, new()
            {
                aiTemplate = AiTemplateType.normalPlayer,
                defaultAiState = AiState.patrol,
                minAiIdleWaitTime = 500,
                maxAiIdleWaitTime = 1000,
                aiRandomPatrolRadius = 800,
                aiSearchEnemyRadius = 600,
                aiChaseItemSearchEnemyRadius = 400,
                aiMaxChaseRadius = 2000,
            });
        }
        // The wolf in AddSpawnItems names this key. Equal least and greatest idle times make its
        // wait a fixed second.
        config.AddAIConfig(NpcAi, new() { aiTemplate = AiTemplateType.bbj, defaultAiState = AiState.idle, minAiIdleWaitTime = 1000, maxAiIdleWaitTime = 1000, aiRandomRunRadius = 300, surpriseTime = 500 });
    }

    static void AddScene(ConfigManage config)
    {
        // Along the near edge: twenty cells of camp 0 in the west and twenty of camp 1 in the east.
        var floors = new SimFloorConfig();
        // Each camp has two rows of ten cells. Index 27, for example, is of camp 1, at x -1900 +
        // 2000 + 7 * 200 = 1500, and in an even row, so at z -1900.
        for (var i = 0; i < 40; i++) floors.items.Add(new() { index = i, defaultCamp = i / 20, x = -1900 + 2000 * (i / 20) + i % 10 * 200, z = i / 10 % 2 == 0 ? -1900 : -1700 });
        config.SetFloorConfig(floors);

        // Along the far edge: two patches of three cells.
        var grass = new SimGrassConfig();
        // The last term puts a gap between the patches: x is -500, -300, -100 for grass 1 and 300,
        // 500, 700 for grass 2.
        for (var i = 0; i < 6; i++) grass.items.Add(new() { index = i, grassId = 1 + i / 3, x = -500 + 200 * i + 200 * (i / 3), z = 1900 });
        config.SetGrassConfig(grass);

        // The maximum of 5 is below the eight places listed next, so the places alone do not limit
        // the number.
        var sugars = new SimSugarConfig
        {
            propItemBeginCount = 3,
            propItemBeginRefreshTime = 10000,
            propItemRefreshTime = 1000,
            propItemRefreshCount = 2,
            propItemRefreshMaxCount = 5,
            propItemRefreshLimit = 2,
            propItemRefreshLimitConfigName = PropItemManager.PROP_ITEM_3,
        };
        // Two rows of four, 800 apart: index 5 lies at x -500, z 1500.
        for (var i = 0; i < 8; i++) sugars.items.Add(new() { index = i, x = -1300 + 800 * (i % 4), z = i < 4 ? 900 : 1500 });
        config.SetSugarConfig(sugars);
        // The three ratios add up to 100. Their names must be among the items that AddSpawnItems
        // registers.
        config.AddRefreshSugarItemList(new() { configName = PropItemManager.PROP_ITEM_1, ratio = 60 });
        config.AddRefreshSugarItemList(new() { configName = PropItemManager.PROP_ITEM_2, ratio = 30 });
        config.AddRefreshSugarItemList(new() { configName = PropItemManager.PROP_ITEM_3, ratio = 10 });

        // A ring around the middle of the scene.
        config.SetBufferGroundConfig(new()
        {
            bufferItems = { [SceneRegionManage.BufferType.Lava] = new() { enterBuffer = Burning, leaveBuffer = Embers } },
            timeCreateEvents = { [5000] = new() { type = SceneRegionManage.BufferType.Lava, min = new(-5, -5), max = new(5, 5) } },
        });

        // Eight seconds in, one tonic is to appear at one of the two places.
        config.AddCreateEvent(new()
        {
            time = 8000,
            itemConfigName = Tonic,
            createType = CreateType.random,
            randomAmount = 1,
            transforms = [new(-200, 0, 0, 0), new(200, 0, 0, 0)],
            notices = [new("map", "tonic", "a tonic is there")],
        });
    }

    static void AddMatchRules(ConfigManage config)
    {
        config.SetPropItemScores(1, 5, 20);
        config.SetRatios(robScoreRatio: 30, dropScoreRatio: 20, robFloorRatio: 30);
        config.SetRelive(ReliveTime, ReliveType.born);
        config.SetKills(multikillTime: 3000, godCount: 5);
        config.AddKillRatioLevel(50);
        // The only entry, with a ratio of 100, so that tests need not reckon with luck.
        config.AddDieDropList(new() { ratio = 100, prefabName = CampDrop });
        // Levels count from 1, but the index i in the second Select counts from 0. Level 1
        // therefore needs 100 experience and gains nothing, while level 3 needs 300 and gains 20
        // attack and 200 hp, the same for both heroes.
        config.AddPlayerUpgradeConfig([.. Enumerable.Range(1, 5).Select(level => new SimRoleConfig.UpgradeConfig
        {
            Level = level,
            NeedExp = 100 * level,
            getGains = [Gain(Archer), Gain(Mage)],
        }).Select((upgrade, i) =>
        {
            foreach (var gain in upgrade.getGains) (gain.GetAttack, gain.GetHp) = (10 * i, 100 * i);
            return upgrade;
        })]);

        static SimRoleConfig.GetGain Gain(int hero) => new() { heroId = hero };
    }
}
