namespace Skarn.Sim.Tests;

static partial class SampleContent
{
    public const int WaitStartTime = 5000;

    /// <summary>Makes room for so many bots: camps and pairs share groups, in the other modes everybody stands alone.</summary>
    public static void SetBots(BattleInfo info, int count)
    {
        info.mainPlayerUid = "";
        info.playerCount = count;
        info.groupCount = Enum.Parse<BattleType>(info.battleType) switch { BattleType.VantriCamp => 2, BattleType.VantriDouble => count / 2, _ => count };
        var perSide = (count + 1) / 2;
        info.bornPosition = [.. Enumerable.Range(0, count).Select(i => new BattleInfo.BornInfo(i / perSide, new(i < perSide ? -1000 : 1000, 0, i % perSide * 300 - 600), i < perSide ? 90 : 270))];
    }

    public static void SetBots(BeginRecord begin, int count)
    {
        begin.Players = [];
        begin.Bots = [.. Enumerable.Range(0, count).Select(i => ($"Bot {i}", i % 2 == 0 ? Archer : Mage, 1))];
    }

    /// <summary>What a whole battle has beyond <see cref="Fill"/>: a start wait, things to collect all over the scene, and ways to win early.</summary>
    public static void AddBotRules(ConfigManage config, BattleType type)
    {
        config.SetWaitStartTime(WaitStartTime);
        Add(Spring, (0, 0), (-600, 900), (600, 900), (-900, -1700), (900, -1700));
        Add(Tonic, (0, 600), (0, -600), (0, 1200), (0, -1200));

        if (type == BattleType.VantriEscape)
        {
            // Nobody hides, and nothing else is worth a fight.
            var ai = config.GetAIConfig(SimAIConfig.EscapePlayer)!;
            ai.aiSearchEnemyRadius = ai.aiChaseItemSearchEnemyRadius = ai.aiMaxChaseRadius = 4000;
        }
        else
        {
            Add(Wolf, (-300, 1500), (300, -1500));
        }

        var key = type + "_fightConfig";
        if (type == BattleType.VantriCamp)
        {
            Add(Flag, (-800, 1700)).camp = 0;
            Add(Flag, (800, 1700)).camp = 1;
            config.AddFloorMatchRuleDataDic(new() { battleType = key, startTime = 10000, floorRatio = 80, floorWinTime = 20000 });
        }
        if (type is BattleType.Vantri or BattleType.VantriDouble)
            config.AddBigBossDataDic(new() { battleType = key, bigBossBeginTime = 60000, bigBossEndTime = 110000, score = 10, bigBossBuffer = Strength, bigBossCountDown = 40000 });

        SimEventConfig.CreateData Add(string item, params (int X, int Z)[] places)
        {
            var data = new SimEventConfig.CreateData { itemConfigName = item, createType = CreateType.all, transforms = [.. places.Select(place => new ItemManager.SpawnTransform(place.X, 0, place.Z, 0))] };
            config.AddCreateEvent(data);
            return data;
        }
    }
}
