namespace Skarn.Sim;

/// <summary>The rules of the battle's mode and what lies in its scene.</summary>
public sealed partial class ConfigManage
{
    /// <summary>A buffer of the draw at battle begin; the ratios are percent.</summary>
    public record struct SBattleRandomBuffer(string bufferId, int ratio);

    /// <summary>What appears with the battle's count-th death of a player.</summary>
    public record struct SimCreateNpcByPlayerDead(int count, string configName, int x, int z, int angle);

    readonly List<RefresSugarItem> m_refreshSugarItems = [];
    readonly List<SimEventConfig.ChaneGameObject> DieDropGameObjects = [];
    readonly List<int> mKillRatioLevel = [];
    readonly Dictionary<string, SimEventConfig.BigBossData> BigBossDataDic = [];
    readonly Dictionary<string, SimEventConfig.FloorMatchRuleData> FloorMatchRuleDataDic = [];
    SimFloorConfig? mFloorConfig;
    SimGrassConfig? mGrassConfig;
    SimSugarConfig? mSugarConfig;
    SimBufferGroundConfig? mBufferGroundConfig;

    /// <summary>Spawn names of the prop balls that the developers' candy command drops. Nothing fills them.</summary>
    public string? maxPropBufferConfigName;
    public string[]? propBufferConfigName;

    public int propItem1Score { get; private set; }
    public int propItem2Score { get; private set; }
    public int propItem3Score { get; private set; }

    // Percent of a killed player's prop score.
    public int robScoreRatio { get; private set; }
    public int dropScoreRatio { get; private set; }

    /// <summary>Carried with the other ratios; no rule reads it.</summary>
    public int robFloorRatio { get; private set; }

    public int reliveTime { get; private set; }
    public ReliveType reliveType { get; private set; }

    /// <summary>Milliseconds within which the next kill continues a streak.</summary>
    public int multikillTime { get; private set; }
    public int godCount { get; private set; } = 5;

    /// <summary>Buffer for a player who takes floors; empty for none.</summary>
    public string occupyFloorAddBuffer { get; private set; } = "";

    /// <summary>Milliseconds before the battle proper begins.</summary>
    public int waitStartTime { get; private set; }

    public List<SBattleRandomBuffer> battleRandomBufferList { get; } = [];
    public List<SimEventConfig.CreateData> createDataList { get; } = [];
    public List<SimNoticeConfig> noticeConfigLists { get; } = [];
    public List<RuleTrigger> ruleTriggers { get; } = [];
    public List<SimCreateNpcByPlayerDead> createNpcByPlayerDead { get; } = [];

    public void SetPropItemScores(int propItemScore1, int propItemScore2, int propItemScore3) =>
        (propItem1Score, propItem2Score, propItem3Score) = (propItemScore1, propItemScore2, propItemScore3);

    public void SetRatios(int robScoreRatio, int dropScoreRatio, int robFloorRatio) =>
        (this.robScoreRatio, this.dropScoreRatio, this.robFloorRatio) = (robScoreRatio, dropScoreRatio, robFloorRatio);

    public void SetKills(int multikillTime, int godCount) => (this.multikillTime, this.godCount) = (multikillTime, godCount);

    public void SetRelive(int reliveTime, ReliveType reliveType) => (this.reliveTime, this.reliveType) = (reliveTime, reliveType);

    public void SetWaitStartTime(int waitStartTime) => this.waitStartTime = waitStartTime;

    public void SetOccupyFloorAddBuffer(string occupyFloorAddBuffer) => this.occupyFloorAddBuffer = occupyFloorAddBuffer;

    public void SetFloorConfig(SimFloorConfig? config) => mFloorConfig = config;
    public SimFloorConfig? GetFloorConfig() => mFloorConfig;
    public void SetGrassConfig(SimGrassConfig? config) => mGrassConfig = config;
    public SimGrassConfig? GetGrassConfig() => mGrassConfig;
    public void SetSugarConfig(SimSugarConfig? config) => mSugarConfig = config;
    public SimSugarConfig? GetSugarConfig() => mSugarConfig;
    public void SetBufferGroundConfig(SimBufferGroundConfig? config) => mBufferGroundConfig = config;
    public SimBufferGroundConfig? GetBufferGroundConfig() => mBufferGroundConfig;

    public void AddNotice(SimNoticeConfig notice) => noticeConfigLists.Add(notice);
    public void AddCreateEvent(SimEventConfig.CreateData data) => createDataList.Add(data);
    public void AddKillRatioLevel(int ratio) => mKillRatioLevel.Add(ratio);
    public void AddCreateNpcByPlayerDead(SimCreateNpcByPlayerDead data) => createNpcByPlayerDead.Add(data);

    public void AddRefreshSugarItemList(RefresSugarItem item)
    {
        if (!m_refreshSugarItems.Contains(item)) m_refreshSugarItems.Add(item);
    }

    public void AddDieDropList(SimEventConfig.ChaneGameObject drop)
    {
        if (!DieDropGameObjects.Contains(drop)) DieDropGameObjects.Add(drop);
    }

    public void AddBigBossDataDic(SimEventConfig.BigBossData data) => BigBossDataDic.TryAdd(data.battleType, data);
    public SimEventConfig.BigBossData? getBigBossData(BattleType battleType) => BigBossDataDic.GetValueOrDefault(FightConfigKey(battleType));

    public void AddFloorMatchRuleDataDic(SimEventConfig.FloorMatchRuleData data) => FloorMatchRuleDataDic.TryAdd(data.battleType, data);
    public SimEventConfig.FloorMatchRuleData? getFloorMatchRuleData(BattleType battleType) => FloorMatchRuleDataDic.GetValueOrDefault(FightConfigKey(battleType));

    static string FightConfigKey(BattleType battleType) => battleType + "_fightConfig";

    public int GetDropRatioByKillMaxLevel() => mKillRatioLevel.Count;

    /// <summary>Past the last level its ratio goes on.</summary>
    public int GetDropRatioByKillRatioLevel(int level) =>
        level < 0 || mKillRatioLevel.Count == 0 ? 0 : mKillRatioLevel[Math.Min(level, mKillRatioLevel.Count - 1)];

    /// <summary>The kind of a new sugar: the table's first without a draw when <paramref name="force"/>, else a weighted one; empty when the draw hits none.</summary>
    public string RandomSugarPropItem(bool force)
    {
        if (m_refreshSugarItems.Count == 0)
        {
            Engine.logger.Error("场景初始化随机属性球概率配置错误！！！！");
            return "";
        }
        var index = force ? 0 : DrawByRatio(m_refreshSugarItems, item => item.ratio);
        return index < 0 ? "" : m_refreshSugarItems[index].configName;
    }

    /// <summary>What a killed player of the camp mode drops; empty when the draw hits nothing. Draws also when the list is empty.</summary>
    public string GetDropItemNameByRandom()
    {
        var index = DrawByRatio(DieDropGameObjects, drop => drop.ratio);
        return index < 0 ? "" : DieDropGameObjects[index].prefabName;
    }
}
