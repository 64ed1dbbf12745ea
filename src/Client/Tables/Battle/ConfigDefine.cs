using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// Copies the tables of the start-up into the configuration of the battle that begins, under the names of their assets.
/// The order decides the ids of skills and who keeps a name that two have: it must be the same on every machine.
/// </summary>
public static class ConfigDefine
{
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
            var config = new SimRoleConfig
            {
                levelInfos = Array.ConvertAll(role.levelBseProps, level => new SimRoleConfig.LevelInfo
                {
                    baseMaxHp = level.baseMaxHp,
                    baseAttack = level.baseAttack,
                    baseSpeed = level.baseSpeed,
                    skillId = level.skillId,
                }),
                height = role.height,
                radius = role.radius,
                fatNeedMoveDistance = role.fatNeedMoveDistance,
                hpRecoverMulByMove = role.hpRecoverMulByMove,
                maxSp = role.maxSp,
                aiHp = role.aiMaxHp,
                aiAttack = role.aiAttack,
                aiSpeed = role.aiSpeed,
                vaMul = role.vaMul,
                vaDamageMul = role.vaDamageMul,
                hpRecoverStopTime = role.hpRecoverStopTime,
                heRecoverValueByStopTime = role.heRecoverValueByStopTime,
                specialProp = new(role.specialProp.spRecoverSpeed, role.specialProp.outDamageToSpMul, role.specialProp.getDamageToSpMul, role.specialProp.gender),
                skillList = GetSkillList(role),
            };
            if (!Store.AddRoleConfig(role.Name, config)) Logger.Error("读取角色配置错误: " + role.Name);
            else if (!Store.AddRoleIndex(role.roleIndex, role.Name)) Logger.Error("读取角色索引配置错误: " + role.roleIndex);
        }
    }

    /// <summary>Ids and buttons. An unknown skill leaves its row empty.</summary>
    static int[,] GetSkillList(RoleConfig role)
    {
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
        Store.dictionarySpecialRoleConfig.Clear();
        foreach (var model in SpecialRoleConfigDict.current.items) Store.dictionarySpecialRoleConfig[model.Name] = model;
    }

    static void LoadBuffer()
    {
        foreach (var buffer in BufferConfigDict.current.buffers)
        {
            if (buffer == null) continue;
            var config = new SimBufferConfig
            {
                canBreak = buffer.canBreak,
                maxAmount = buffer.maxAmount,
                effectType = buffer.effectType,
                life = buffer.life,
                bSameSenderOnlyOne = buffer.bSameSenderOnlyOne,
                effectTypePara = buffer.effectTypePara,
                bNeedSameSender = buffer.bNeedSameSender,
                replaceCategory = buffer.replaceCategory,
                replaceType = buffer.replaceType,
                replaceLevel = buffer.replaceLevel,
                buffTagData = buffer.buffTagData,
                immunityTagData = buffer.immunityTagData,
                damageMul = buffer.damageMul,
                effects = buffer.effects,
                propertyId = buffer.propertyId,
            };
            if (!Store.AddBufferConfig(buffer.Name, config)) Logger.Error("读取buffer配置错误: " + buffer.Name);
        }
    }

    static void LoadSpawnItemData()
    {
        foreach (var item in SpawnItemConfigDict.current.items)
        {
            SimpleHudTipDatabase.AddItemIsShowTip(item.itemKey, item.isShowTip);
            if (item.GetSpawnItem() is { } spawnItem) Store.AddSpawnData(item.Name, spawnItem);
        }
    }

    static void LoadBulletConfig()
    {
        foreach (var bullet in BulletConfigDict.current.bullets)
        {
            var config = new SimBulletConfig
            {
                bulletVisualId = bullet.bulletVisualId,
                bulletType = bullet.bulletType,
                rangeEffectType = bullet.rangeEffectType,
                bulletRelationType = bullet.bulletRelationType,
                bulletRadius = bullet.bulletRadius,
                canPenetrateTerrain = bullet.canPenetrateTerrain,
                canPenetrateEnemy = bullet.canPenetrateEnemy,
                cantHideByGrass = bullet.cantHideByGrass,
                bulletDamageRangeType = bullet.bulletDamageRangeType,
                damageRadius = bullet.damageRadius,
                damageLength = bullet.damageLength,
                damageWidth = bullet.damageWidth,
                damageHeight = bullet.damageHeight,
                damageAngle = bullet.damageAngle,
                maxEffectCount = bullet.maxEffectCount,
                boomerangFlyTime = bullet.boomerangFlyTime,
                boomerangStayTime = bullet.boomerangStayTime,
                speed = bullet.speed,
                life = bullet.life,
                rayRange = bullet.rayRange,
                delayActiveTime = bullet.delayActiveTime,
                randomOffsetX = bullet.randomOffsetX,
                randomOffsetZ = bullet.randomOffsetZ,
                offsetX = bullet.offsetX,
                offsetY = bullet.offsetY,
                offsetZ = bullet.offsetZ,
                offectAngle = bullet.offectAngle,
                effectDefineBullet = bullet.effectDefineBullet,
                canRecordPos = bullet.canRecordPos,
                cantAddSp = bullet.cantAddSp,
                destroyBoom = bullet.destroyBoom,
                bulletVaMulAdd = bullet.bulletVaMulAdd,
                bulletVaDamageMulAdd = bullet.bulletVaDamageMulAdd,
            };
            if (!Store.AddBulletConfig(bullet.Name, config)) Logger.Error("读取子弹配置错误: " + bullet.Name);
        }
    }

    static void LoadAITemplate()
    {
        foreach (var ai in AIConfigDatabase.ais)
        {
            var config = new SimAIConfig
            {
                aiTemplate = ai.aiTemplate,
                defaultAiState = ai.defaultAiState,
                minAiIdleWaitTime = ai.minAiIdleWaitTime,
                maxAiIdleWaitTime = ai.maxAiIdleWaitTime,
                aiRandomPatrolRadius = ai.aiRandomPatrolRadius,
                aiRandomRunRadius = ai.aiRandomRunRadius,
                surpriseTime = ai.surpriseTime,
                aiSearchEnemyRadius = ai.aiSearchEnemyRadius,
                defaultPathID = ai.defaultPathID,
                maxAttackCount = ai.maxAttackCount,
                aiChaseItemSearchEnemyRadius = ai.aiChaseItemSearchEnemyRadius,
                aiMaxChaseRadius = ai.aiMaxChaseRadius,
            };
            if (!Store.AddAIConfig(ai.Name, config)) Logger.Error("读取AI配置错误: " + ai.Name);
        }
    }

    static void LoadTalentConfig()
    {
        foreach (var talent in TalentDatabase.config.items)
        {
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
        Store.AddPlayerUpgradeConfig(
        [
            .. from level in data.m_UpgradeConfig
               let gains = level.Gains
               where gains != null
               select new SimRoleConfig.UpgradeConfig
               {
                   Level = level.Level,
                   NeedExp = level.NeedExp,
                   PursueStartTime = level.PursueStartTime,
                   PursueEndTime = level.PursueEndTime,
                   PercentGetExp = level.PercentGetExp,
                   getGains = Array.ConvertAll(gains, gain => new SimRoleConfig.GetGain { heroId = gain.heroId, GetAttack = gain.GetAttack, GetHp = gain.GetHp }),
               },
        ]);
        Store.AddPlayerLevelBalance(Array.ConvertAll(data.m_ExpStageConfig, stage => new SimRoleConfig.ExpStage
        {
            startTime = stage.startTime,
            endTime = stage.endTime,
            Exp = stage.Exp,
            RateTime = stage.RateTime,
        }));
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
