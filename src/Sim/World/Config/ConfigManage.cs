namespace Skarn.Sim;

/// <summary>
/// The configuration of one battle. The client's loaders fill it between the set-up of the rule modules and the engine's start; from then on it is only read.
/// This file keeps what is found by key; the rules of the mode and the scene stand in <c>ConfigManage.Match.cs</c>, levels in <c>ConfigManage.Levels.cs</c>.
/// </summary>
public sealed partial class ConfigManage : ISimLogic
{
    public static ConfigManage? Instance { get; set; }

    readonly Dictionary<string, JewelEffectConfig> m_jewelEffectConfig = [];
    readonly Dictionary<int, TalentEffectConfig> m_talentEffectConfig = [];
    readonly Dictionary<int, string> mRoleIndexMap = [];
    readonly Dictionary<string, object> mConfigs = [];      // roles, AI kinds, buffers and bullets share their keys
    readonly Dictionary<string, ItemManager.SpawnItem> mSpawnDatas = [];
    readonly List<RoleSkillConfig> mSkillConfigs = [];
    readonly Dictionary<string, int> mSkillNameToIDs = [];

    /// <summary>A skill's id is its index here.</summary>
    public List<RoleSkillConfig> skillConfigs => mSkillConfigs;

    /// <summary>Models that a player can turn into, by their names.</summary>
    public Dictionary<string, SpecialRoleConfig> dictionarySpecialRoleConfig { get; } = [];

    public override bool Init()
    {
        Instance = this;
        return true;
    }

    public override bool Shut()
    {
        Instance = null;
        return true;
    }

    // False when any kind of record has the key already.
    public bool AddRoleConfig(string key, SimRoleConfig config) => mConfigs.TryAdd(key, config);
    public bool AddAIConfig(string key, SimAIConfig config) => mConfigs.TryAdd(key, config);
    public bool AddBufferConfig(string key, SimBufferConfig config) => mConfigs.TryAdd(key, config);
    public bool AddBulletConfig(string key, SimBulletConfig config) => mConfigs.TryAdd(key, config);

    public SimRoleConfig? GetRoleConfig(string key)
    {
        if (mConfigs.TryGetValue(key, out var config)) return config as SimRoleConfig;
        Engine.logger.Error($"没有找到key：{key} 的RoleConfig");
        return null;
    }

    public SimRoleConfig? GetRoleConfig(ObjectID roleInsId) => GetRoleConfig(Engine.GetText(roleInsId, Attr.configName));

    public SimAIConfig? GetAIConfig(string key) => mConfigs.GetValueOrDefault(key) as SimAIConfig;

    /// <summary>The AI kind of a player. Without one the player has no AI, but is there all the same.</summary>
    public SimAIConfig GetPlayerAIConfig(string key)
    {
        if (GetAIConfig(key) is { } config) return config;
        Engine.logger.Error("no AI configuration " + key);
        return new();
    }

    public SimBufferConfig? GetBufferConfig(string key) => mConfigs.GetValueOrDefault(key) as SimBufferConfig;
    public SimBulletConfig? GetbulletConfig(string key) => mConfigs.GetValueOrDefault(key) as SimBulletConfig;

    public bool AddRoleIndex(int roleIndex, string key) => mRoleIndexMap.TryAdd(roleIndex, key);

    /// <summary>The hero's role configuration key; empty when there is none.</summary>
    public string GetRoleConfigKey(int roleIndex) => mRoleIndexMap.GetValueOrDefault(roleIndex, "");

    /// <summary>A name that is used again stands for the later skill; the earlier one keeps its id.</summary>
    public void AddSkill(string? name, RoleSkillConfig? skill)
    {
        if (skill == null || string.IsNullOrEmpty(name)) return;
        mSkillNameToIDs[name] = mSkillConfigs.Count;
        mSkillConfigs.Add(skill);
    }

    /// <summary>The skill's id, or -1.</summary>
    public int GetSkillIdByName(string name)
    {
        if (mSkillNameToIDs.TryGetValue(name, out var id)) return id;
        Engine.logger.Error("添加技能失败！！技能总表未配置！！ " + name);
        return -1;
    }

    public void AddSpawnData(string name, ItemManager.SpawnItem item) => mSpawnDatas.TryAdd(name, item);

    public ItemManager.SpawnItem? GetSpawnItem(string? config)
    {
        if (config == null) return null;
        if (mSpawnDatas.TryGetValue(config, out var item)) return item;
        Engine.logger.Error("没有匹配的SpawnItem配置！" + config);
        return null;
    }

    public void AddJewelEffect(string key, PropertyItem[] props) => m_jewelEffectConfig[key] = new(props);

    public JewelEffectConfig? GetJewelEffect(string key) => m_jewelEffectConfig.GetValueOrDefault(key);

    public static int GetTalentKey(int id, int level) => id * 1000 + level;

    public void AddTalentEffect(int id, int level, TalentPropItem[] props, string[] skills) => m_talentEffectConfig[GetTalentKey(id, level)] = new(props, skills);

    public TalentEffectConfig? GetTalentEffect(int id, int level) => m_talentEffectConfig.GetValueOrDefault(GetTalentKey(id, level));
}
