using System.Numerics;
using System.Text.Json.Serialization;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>What stands over which NPC, and how high.</summary>
public sealed class NpcHudDatabase : DataAsset
{
    /// <summary>For all kinds of battle.</summary>
    public NpcHudConfig[] configs = [];

    /// <summary>These go before the others.</summary>
    public BattleHudConfig[] battleHudConfigs = [];

    readonly Dictionary<string, NpcHudConfig> m_ConfigDict = [];

    public sealed class NpcHudConfig
    {
        /// <summary>The NPC's "itemKey".</summary>
        public string key = "";
        public Node? hud;
        public Vector3 hudOffset = Vector3.UnitY;

        /// <summary>Under which the pool lends it.</summary>
        [JsonIgnore] public string poolKey = "";
    }

    public sealed class BattleHudConfig
    {
        public BattleType type;
        public NpcHudConfig[] configs = [];
    }

    protected override void OnLoaded()
    {
        foreach (var battle in battleHudConfigs)
            foreach (var config in battle.configs) Add(KeyOf(battle.type, config.key), config);
        foreach (var config in configs) Add(config.key, config);

        void Add(string key, NpcHudConfig config)
        {
            // The NPC's model has the key itself.
            config.poolKey = "hud_" + key;
            m_ConfigDict.Add(key, config);
        }
    }

    static string KeyOf(BattleType type, string key) => $"{type}_{key}";

    public NpcHudConfig? GetConfig(BattleType type, string key) => m_ConfigDict.GetValueOrDefault(KeyOf(type, key)) ?? m_ConfigDict.GetValueOrDefault(key);

    public void OnAdd()
    {
        foreach (var config in m_ConfigDict.Values) ObjectPoolDatabase.Add(config.poolKey, config.hud);
    }
}
