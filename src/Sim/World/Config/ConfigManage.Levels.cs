namespace Skarn.Sim;

/// <summary>Levels and experience within the battle. Times are milliseconds of battle time: the engine's tick less the start wait.</summary>
public sealed partial class ConfigManage
{
    readonly OrderedDictionary<int, SimRoleConfig.UpgradeConfig> UpgradeConfigs = [];
    readonly List<SimRoleConfig.ExpStage> LevelBalanceConfig = [];

    /// <summary>Of two entries for one level the first counts.</summary>
    public void AddPlayerUpgradeConfig(SimRoleConfig.UpgradeConfig[]? configs)
    {
        foreach (var config in configs ?? []) UpgradeConfigs.TryAdd(config.Level, config);
    }

    /// <summary>Further stages are only taken for places that the stages so far do not fill.</summary>
    public void AddPlayerLevelBalance(SimRoleConfig.ExpStage[]? stages) => LevelBalanceConfig.AddRange((stages ?? []).Skip(LevelBalanceConfig.Count));

    public SimRoleConfig.ExpStage? GetExpStage(int time) => LevelBalanceConfig.Find(stage => stage.startTime <= time && time < stage.endTime);

    /// <summary>The level up to which players may catch up at this time.</summary>
    public SimRoleConfig.UpgradeConfig? GetUpgradeConfig(int time)
    {
        foreach (var config in UpgradeConfigs.Values)
        {
            if (config.PursueStartTime <= time && time < config.PursueEndTime) return config;
        }
        return null;
    }

    /// <summary>One value of a level; -1 when it is not to be had.</summary>
    public int GetCurUpgradeConfig(int curLevel, SimRoleConfig.UpgradeConfigType type, int? heroId = null)
    {
        if (!UpgradeConfigs.TryGetValue(curLevel, out var config)) return -1;
        return type switch
        {
            SimRoleConfig.UpgradeConfigType.NeedExp => config.NeedExp,
            SimRoleConfig.UpgradeConfigType.GetAttack when heroId != null => GetGain(config, heroId).GetAttack,
            SimRoleConfig.UpgradeConfigType.GetHp when heroId != null => GetGain(config, heroId).GetHp,
            SimRoleConfig.UpgradeConfigType.PursueStartTime => config.PursueStartTime,
            SimRoleConfig.UpgradeConfigType.PursueEndTime => config.PursueEndTime,
            SimRoleConfig.UpgradeConfigType.PercentGetExp => config.PercentGetExp,
            _ => -1,
        };
    }

    /// <summary>What the level gives the hero: nothing when the hero is not listed.</summary>
    public static SimRoleConfig.GetGain GetGain(SimRoleConfig.UpgradeConfig? config, int? heroId) =>
        Array.Find(config?.getGains ?? [], gain => gain.heroId == heroId) ?? new();

    public int GetMaxUpgradeLevel()
    {
        var max = 0;
        foreach (var level in UpgradeConfigs.Keys) max = Math.Max(max, level);
        return max;
    }
}
