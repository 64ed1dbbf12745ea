/*
 * Fills ConfigManage.Instance with skills, roles, buffers, spawn items, bullets, AIs, talents,
 * upgrades and jewels. BattleContent.Load calls LoadConfig first, before the scene's own data, and
 * the whole copy runs in one go without yielding. Most steps build a simulation object with
 * SameFields.AddTo and register it under the asset's name; where the store refuses a role, buffer,
 * bullet or AI, that is logged and the loop goes on.
 */
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// Copies the tables of the start-up into the configuration of the battle that begins, under the names of their assets.
/// The order decides the ids of skills and who keeps a name that two have: it must be the same on every machine.
/// </summary>
public static class ConfigDefine
{
    /// <summary>
    /// Needs a battle that is set up. BattleContent.Load calls LoadConfig before its first yield
    /// and tests for null only after the later ones, when the battle may have been stopped.
    /// </summary>
    static ConfigManage Store => ConfigManage.Instance!;

    public static void LoadConfig()
    {
        LoadSkills();
        LoadRoles();
        LoadRoleChangeModel();
        LoadBuffer();
        LoadSpawnItemData();
        LoadBulletConfig();
        LoadAITemplate();
        LoadTalentConfig();
        LoadPlayerUpgradeConfig();
        LoadJewelConfig();
    }

    static void LoadSkills()
    {
        foreach (var skill in SkillConfigDict.current.skills) Store.AddSkill(skill.Name, skill.config);
    }

    static void LoadRoles()
    {
        foreach (var role in RoleConfigDatabase.roles)
        {
            // The fields set by hand differ from the role's in name or form, such as aiHp from
            // aiMaxHp; the role itself is handed to SameFields for the rest.
            var config = SameFields.AddTo(new SimRoleConfig
            {
                levelInfos = Array.ConvertAll(role.levelBseProps, static level => SameFields.AddTo(new SimRoleConfig.LevelInfo(), level)),
                aiHp = role.aiMaxHp,
                specialProp = new(role.specialProp.spRecoverSpeed, role.specialProp.outDamageToSpMul, role.specialProp.getDamageToSpMul, role.specialProp.gender),
                skillList = GetSkillList(role),
            }, role);
            // A role's index is registered only if its config was accepted, so no index is added
            // for a refused role.
            if (!Store.AddRoleConfig(role.Name, config)) Logger.Error("读取角色配置错误: " + role.Name);
            else if (!Store.AddRoleIndex(role.roleIndex, role.Name)) Logger.Error("读取角色索引配置错误: " + role.roleIndex);
        }
    }

    /// <summary>Ids and buttons. An unknown skill leaves its row empty.</summary>
    static int[,] GetSkillList(RoleConfig role)
    {
        // Rows match role.skillList by position. If the second of three skills is unknown, row 1
        // stays 0, 0 and the third skill still sits in row 2.
        var list = new int[role.skillList.Length, 2];
        for (var i = 0; i < role.skillList.Length; i++)
        {
            var item = role.skillList[i];
            if (SkillConfigDict.current.GetSkill(item.skillKey) is { } skill) (list[i, 0], list[i, 1]) = (skill.id, (int)item.skillBulletID);
            else Logger.Error($"角色 {role.Name} 加载技能配置 {item.skillKey} 失败，技能总表找不到该技能");
        }
        return list;
    }

    static void LoadRoleChangeModel()
    {
        // Filled through the indexer, so without clearing, models from an earlier fill would
        // remain. Of two with one name the later wins.
        Store.dictionarySpecialRoleConfig.Clear();
        foreach (var model in SpecialRoleConfigDict.current.items) Store.dictionarySpecialRoleConfig[model.Name] = model;
    }

    static void LoadBuffer()
    {
        foreach (var buffer in BufferConfigDict.current.buffers)
        {
            if (buffer == null) continue;
            if (!Store.AddBufferConfig(buffer.Name, SameFields.AddTo(new SimBufferConfig(), buffer))) Logger.Error("读取buffer配置错误: " + buffer.Name);
        }
    }

    static void LoadSpawnItemData()
    {
        foreach (var item in SpawnItemConfigDict.current.items)
        {
            // Comes before the test below, so an item that yields no spawn data still gets its tip
            // setting. Tips go by itemKey, spawn data by asset name.
            SimpleHudTipDatabase.AddItemIsShowTip(item.itemKey, item.isShowTip);
            if (item.GetSpawnItem() is { } spawnItem) Store.AddSpawnData(item.Name, spawnItem);
        }
    }

    static void LoadBulletConfig()
    {
        foreach (var bullet in BulletConfigDict.current.bullets)
        {
            if (!Store.AddBulletConfig(bullet.Name, SameFields.AddTo(new SimBulletConfig(), bullet))) Logger.Error("读取子弹配置错误: " + bullet.Name);
        }
    }

    static void LoadAITemplate()
    {
        foreach (var ai in AIConfigDatabase.ais)
        {
            if (!Store.AddAIConfig(ai.Name, SameFields.AddTo(new SimAIConfig(), ai))) Logger.Error("读取AI配置错误: " + ai.Name);
        }
    }

    static void LoadTalentConfig()
    {
        foreach (var talent in TalentDatabase.config.items)
        {
            // Levels count from 1 up to and including maxLevel: 3 gives 1, 2 and 3, while 0
            // registers nothing.
            for (var level = 1; level <= talent.maxLevel; level++)
            {
                if (talent.GetLevelEffect(level) is not { } effect) continue;
                // What changes nothing leaves its place empty.
                var props = Array.ConvertAll(effect.propItems, prop => prop.isNull ? default : new TalentPropItem(prop.property, prop.value));
                Store.AddTalentEffect(talent.id, level, props, effect.skillItems);
            }
        }
    }

    static void LoadPlayerUpgradeConfig()
    {
        if (PlayerUpgradeDatabase.data is not { } data) return;
        // Levels without gains are dropped and later ones move up, so a place in this list need
        // not be the place in m_UpgradeConfig.
        Store.AddPlayerUpgradeConfig(
        [
            .. from level in data.m_UpgradeConfig
               let gains = level.Gains
               where gains != null
               select SameFields.AddTo(new SimRoleConfig.UpgradeConfig { getGains = Array.ConvertAll(gains, static gain => SameFields.AddTo(new SimRoleConfig.GetGain(), gain)) }, level),
        ]);
        Store.AddPlayerLevelBalance(Array.ConvertAll(data.m_ExpStageConfig, static stage => SameFields.AddTo(new SimRoleConfig.ExpStage(), stage)));
    }

    static void LoadJewelConfig()
    {
        foreach (var jewel in JewelDatabase.current.datas)
        {
            if (jewel == null) Logger.Error("铭文配置有空数据！！！ jewels");
            else Store.AddJewelEffect(jewel.ID, Array.ConvertAll(jewel.properties, item => new PropertyItem(item.property, item.addType, item.value)));
        }
    }
}
