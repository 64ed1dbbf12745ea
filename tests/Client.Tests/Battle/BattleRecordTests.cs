/*
 * Checks by reflection that what can be authored in content reaches the records that a battle
 * reads. Nearly empty assets are loaded from bundles, Fill and Sample write a value into their
 * fields, and ConfigDefine.LoadConfig turns them into records. Missing then lists the public
 * fields of those records that still equal a new instance. Items skip the bundles: MakeItem fills
 * a config of each kind and takes its spawn item.
 */
using System.Reflection;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

public sealed class BattleRecordTests : IDisposable
{
    /// <summary>Of items only NPCs get these from content.</summary>
    static readonly string[] OfNpcs = ["visual", "forceCreatePos", "deadDontDestroy", "isFix", "cantDetect"];

    readonly TestClient _client = new();
    /// <summary>
    /// Counts up with each int that Sample hands out, so no two filled ints are alike and none is
    /// zero.
    /// </summary>
    int _number = 1000;

    public void Dispose()
    {
        // The instance is static and would otherwise be found by the next test.
        ConfigManage.Instance = null;
        _client.Dispose();
    }

    [Fact]
    public void Every_value_of_the_battle_can_be_written_in_content()
    {
        // The dictionaries name the assets that belong to them; the fields themselves stay at
        // their defaults until Fill.
        _client.AddBundle("configs/skills", ("x", "SkillConfig", """{ "config": {} }"""), ("skills", "SkillConfigDict", """{ "m_groups": [{ "skills": ["x"] }] }"""));
        _client.AddBundle("configs/roles", ("hero", "RoleConfig", "{}"));
        _client.AddBundle("configs/buffers", ("x", "BufferConfig", "{}"), ("buffers", "BufferConfigDict", """{ "buffers": ["x"] }"""));
        _client.AddBundle("configs/bullets", ("bullet", "BulletConfig", "{}"), ("bullets", "BulletConfigDict", """{ "m_groups": [{ "bullets": ["bullet"] }] }"""));
        _client.AddBundle("configs/ais", ("bot", "AIConfig", "{}"));
        _client.AddBundle("configs/playerupgradeconfig", ("playerupgradeconfig", "PlayerUpgradeConfig", "{}"));
        foreach (var load in (Func<IEnumerator<IWait?>>[])[SkillConfigDict.LoadDatabase, RoleConfigDatabase.LoadDatabase, BufferConfigDict.LoadDatabase, BulletConfigDict.LoadDatabase, AIConfigDatabase.LoadDatabase, PlayerUpgradeDatabase.LoadDatabase])
            _client.Run(load());
        var levels = PlayerUpgradeDatabase.data!;
        // Must come after loading, which makes these objects, and before LoadConfig, which reads
        // them.
        foreach (var authored in (object[])[.. RoleConfigDatabase.roles, BufferConfigDict.current.Get("x")!, .. BulletConfigDict.current.bullets, .. AIConfigDatabase.ais, levels]) Fill(authored);

        var config = new ConfigManage();
        ConfigManage.Instance = config;
        ConfigDefine.LoadConfig();
        var hero = config.GetRoleConfig("hero")!;
        // Fill has put a running number into the start time, so the record has to be looked up by
        // that same value.
        var level = config.GetUpgradeConfig(levels.m_UpgradeConfig[0].PursueStartTime)!;
        object[] records =
        [
            hero, hero.levelInfos[0], config.GetBufferConfig("x")!, config.GetbulletConfig("bullet")!, config.GetAIConfig("bot")!,
            level, level.getGains[0], config.GetExpStage(levels.m_ExpStageConfig[0].startTime)!,
            .. typeof(netItemConfig).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(netItemConfig))).Select(MakeItem),
        ];

        // The one that is left has no place in content.
        Assert.Equal(["SimBufferConfig.bHudStillTime"], records.SelectMany(Missing));
    }

    object MakeItem(Type kind)
    {
        var item = (netItemConfig)Fill(Activator.CreateInstance(kind)!);
        // Fill gave the type the last member of the enum; the kind's own is its class name without
        // "Config", in any case of letters.
        item.type = Enum.Parse<netItemConfig.LogicType>(kind.Name.Replace("Config", ""), ignoreCase: true);
        return item.GetSpawnItem()!;
    }

    /// <summary>The fields that are still as in a new record.</summary>
    static IEnumerable<string> Missing(object record)
    {
        var untouched = Activator.CreateInstance(record.GetType());
        // References without an Equals of their own differ as soon as they are two objects, so a
        // filled array counts as written and a null one as missing. Items other than liveItem are
        // excused the fields in OfNpcs.
        return from field in record.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
               where Equals(field.GetValue(record), field.GetValue(untouched)) && !(record is ItemManager.SpawnItem and not ItemManager.liveItem && OfNpcs.Contains(field.Name))
               select $"{record.GetType().Name}.{field.Name}";
    }

    /// <summary>Writes something into all fields.</summary>
    object Fill(object authored)
    {
        // Private fields are written in structs but not in classes. A struct comes boxed, so
        // SetValue changes the box, and that box is what Fill returns. A null sample leaves the
        // field alone.
        foreach (var field in authored.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
            if ((field.IsPublic || field.DeclaringType!.IsValueType) && Sample(field.FieldType) is { } value) field.SetValue(authored, value);
        return authored;
    }

    object? Sample(Type type)
    {
        if (type == typeof(int)) return _number++;
        if (type == typeof(bool)) return true;
        if (type == typeof(string)) return "x";
        // The last one, since the first is often zero and would look untouched.
        if (type.IsEnum) return Enum.GetValues(type).Cast<object>().Last();
        if (type.GetElementType() is { } element)
        {
            // One element is enough to make the array differ from a null or empty one.
            var array = Array.CreateInstance(element, 1);
            array.SetValue(Sample(element), 0);
            return array;
        }
        if (type.IsSubclassOf(typeof(Asset)))
        {
            // Other assets stay null. A data asset gets just the name "x", under which the bundles
            // above hold theirs, and is not filled any further.
            if (!type.IsSubclassOf(typeof(DataAsset))) return null;
            var asset = (Asset)Activator.CreateInstance(type)!;
            asset.Name = "x";
            return asset;
        }
        // Nested types of the game are filled in turn; what is left, such as a float, is not
        // written.
        return type.Namespace!.StartsWith("Skarn") ? Fill(Activator.CreateInstance(type)!) : null;
    }
}
