namespace Skarn.Sim;

public sealed partial class ItemManager
{
    /// <summary>Creates an item or NPC of the spawn table; the Null id when that fails.</summary>
    public ObjectID SpawnObject(string configName, SpawnTransform transform, ObjectID? createSource = null, int heroIndex = -1, int skinIndex = -1)
    {
        if (Config.GetSpawnItem(configName) is not { } config)
        {
            Engine.logger.Error("场景道具或NPC 总表(spawnitems)没有配置！！！ !  configName: " + configName);
            return ObjectID.Null;
        }
        if (config is reGenerateItem { m_randomGroups.Length: > 0 } group)
        {
            var chosenName = FixReGenerateItem(configName, group);
            if (Config.GetSpawnItem(chosenName) is not { } chosen)
            {
                Engine.logger.Error("场景道具或NPC 总表(spawnitems) 分组随机道具没有配置！！！ !  configName: " + configName);
                return ObjectID.Null;
            }
            (configName, config) = (chosenName, chosen);
        }

        var body = SimCollideFactory.get(SimCollideType.sphere);
        body.radius = config.colliderTriggerRadius;
        var item = Engine.CreateSimObject(config.logicType, transform.posX, transform.posY, transform.posZ, transform.angle, body, config.forceCreatePos, created =>
        {
            InitItem(created, config, configName, createSource, heroIndex, skinIndex);
            return InitKind(created, config, configName, transform);
        });
        if (item.IsNull) return item;

        Util.PlayItemEffect(item, "born");
        if (config.lifeTime > 0) Engine.AddHeartOnce(item, HBItemLifeTime, config.lifeTime);
        foreach (var buffer in (config as liveItem)?.initBufferList ?? []) mBufferManage.AddBuffer(item, item, buffer);
        if (config.bornMovePosTime > 0) StartBornMove(item, config);
        return item;
    }

    /// <summary>A group stands for one of its members, or for itself with the weight that is left.</summary>
    static string FixReGenerateItem(string configName, reGenerateItem item)
    {
        var index = DrawByRatio(item.m_randomGroups, member => member.ratio);
        return index < 0 ? configName : item.m_randomGroups[index].key;
    }

    void StartBornMove(ObjectID item, SpawnItem config)
    {
        var position = Engine.GetPosition(item);
        if (position.x == config.bornMovePosX && position.z == config.bornMovePosZ) return;
        var timer = Engine.AddHeartOnce(item, HBBornMovePos, config.bornMovePosTime, config.bornMovePosX, config.bornMovePosZ);
        Engine.SetAttr(item, Attr.bornMovePosHB, timer);
    }

    static void InitItem(ObjectID item, SpawnItem config, string configName, ObjectID? createSource, int heroIndex, int skinIndex)
    {
        if (createSource is { } source) Engine.SetAttr(item, Attr.createSource, source);
        Engine.SetAttrs(item,
            (Attr.configName, configName),
            (Attr.relationType, (int)config.relationType),
            (Attr.itemKey, config.itemKey),
            (Attr.itemCategory, (int)config.itemCategory),
            (Attr.lifeTime, config.lifeTime),
            (Attr.visual, config.visual),
            (Attr.bornEffect, config.bornEffect),
            (Attr.pickEffect, config.pickEffect),
            (Attr.destroyEffect, config.destroyEffect),
            (Attr.rebornEffect, config.rebornEffect),
            (Attr.heroIndex, heroIndex),
            (Attr.skinIndex, skinIndex),
            (Attr.isCall, config.isCall));
    }

    /// <summary>What only this kind has. False when the object cannot be.</summary>
    bool InitKind(ObjectID item, SpawnItem spawnItem, string configName, SpawnTransform transform)
    {
        switch (spawnItem.logicType, spawnItem)
        {
            case (LogicType.reGenerateItem, reGenerateItem config):
                Engine.SetAttrs(item,
                    (Attr.BufferConfigName, config.BufferConfigName),
                    (Attr.reGenerateCd, config.reGenerateCd),
                    (Attr.radius, config.colliderTriggerRadius),
                    (Attr.angle, transform.angle),
                    (Attr.cdTimeline, config.cdTimeline),
                    (Attr.pickTime, config.pickTime),
                    (Attr.isCampFlag, config.isCampFlag));
                break;

            case (LogicType.liveItem, liveItem config):
                if (!InitNpc(item, config, configName, transform)) return false;
                break;

            case (LogicType.regionBuffItem, regionBuffItem config):
                Engine.SetAttrs(item,
                    (Attr.BufferConfigName, config.bufferConfig),
                    (Attr.leaveBufferConfigName, config.leaveBufferConfig),
                    (Attr.camp, config.defaultCamp));
                break;

            case (LogicType.heartBeatItem, heartBeatItem):
                break;

            case (LogicType.obstacleItem, obstacleItem config):
                if (config.obstacleType != obstacleItem.ObstacleType.Circle) return true;
                Engine.SetAttrs(item, (Attr.obstacleType, "Circle"), (Attr.radius, config.Circle_radius));
                Engine.AddObstacleCircle(item.ToString(), item, (Fix64)config.Circle_radius);
                return true;

            case (LogicType.skillItem, skillItem config):
                Engine.SetAttrs(item,
                    (Attr.uiPos, config.uiPos),
                    (Attr.SkillConfigId, DrawSkill(config, configName)),
                    (Attr.pickTime, config.pickTime));
                break;

            case (LogicType.bufferItem, bufferItem config):
                Engine.SetAttr(item, Attr.BufferConfigName, config.BufferConfigName);
                break;

            case (LogicType.campDropItem, CampDropItem config):
                Engine.SetAttrs(item,
                    (Attr.flyEffectKey, config.flyEffectKey),
                    (Attr.destroyPickTime, config.destroyPickTime),
                    (Attr.floorCount, config.floorCount),
                    (Attr.addScore, config.addScore));
                break;

            default:
                Engine.logger.Error("场景道具或NPC的 type 错误！！ !  configName: " + configName);
                return true;
        }
        Engine.SetBeSpring(item, true, spawnItem.colliderTriggerRadius);
        return true;
    }

    static int DrawSkill(skillItem config, string configName)
    {
        var index = DrawByRatio(config.skills, skill => skill.ratio);
        var skillId = index < 0 ? -1 : config.skills[index].SkillConfigId;
        if (skillId < 0) Engine.logger.Error("技能拾取道具随机错误！！！key: " + configName);
        return skillId;
    }

    /// <summary>False without an AI kind.</summary>
    bool InitNpc(ObjectID npc, liveItem config, string configName, SpawnTransform transform)
    {
        Engine.SetAttrs(npc,
            (Attr.npcType, config.npcType),
            (Attr.canCollideByPlayer, config.canCollideByPlayer),
            (Attr.reliveCd, config.reliveCd),
            (Attr.MaxAmount, config.MaxAmount),
            (Attr.hp, config.hp),
            (Attr.maxHp, config.maxHp),
            (Attr.attack, config.attack),
            (Attr.speed, config.speed),
            (Attr.maxHpOwnerFix, config.maxHpOwnerFix),
            (Attr.damageSourceSpMul, config.damageSourceSpMul),
            (Attr.cjyTakeDamage, config.cjyTakeDamage),
            (Attr.height, config.height),
            (Attr.radius, config.radius),
            (Attr.BufferConfigName, config.BufferConfigName),
            (Attr.dropItemName, config.DropPrefab),
            (Attr.bornPosX, transform.posX),
            (Attr.bornPosY, transform.posY),
            (Attr.bornPosZ, transform.posZ),
            (Attr.deadDontDestroy, config.deadDontDestroy),
            (Attr.isFix, config.isFix),
            (Attr.cantDetect, config.cantDetect),
            (Attr.aiConfig, config.aiConfigName));

        if (config.aiConfigName == "") Engine.logger.Error("AI配置错误！！ " + configName);
        if (Config.GetAIConfig(config.aiConfigName) is not { } aiConfig)
        {
            Engine.logger.Error("AI配置错误！！ " + config.aiConfigName);
            return false;
        }
        aiConfig.WriteTo(npc);
        Engine.SetAttr(npc, Attr.ai, aiConfig.defaultAiState != AiState.unknown);
        Engine.SetAttr(npc, Attr.SurpriseTimeline, config.hitTimeline);

        OfType(NpcList, config.npcType).Add(npc);
        NpcTransform[npc] = transform;
        checkLiveItemRefresh(npc);
        if (config.npcType == "CJY") Engine.SetSpringer(npc, true);
        return true;
    }

    /// <summary>The same after a while, as a thing of <paramref name="source"/>.</summary>
    public void SpawnObjectDelay(string configName, int x, int y, int z, int angle, int delayTime, ObjectID source, ObjectID? createSource = null, int heroIndex = -1, int skinIndex = -1)
    {
        var helper = Engine.CreateSimObject(LogicType.spawnHelper);
        Engine.AddHeartOnce(helper, HBDelaySpawn, delayTime, configName, x, y, z, angle, source, createSource ?? ObjectID.Null, heroIndex, skinIndex);
    }

    void HBDelaySpawn(ObjectID swaponHelper, int sepTime, VarList paras)
    {
        var transform = new SpawnTransform(paras.GetInt32(1), paras.GetInt32(2), paras.GetInt32(3), paras.GetInt32(4));
        OnItemCreate(SpawnObject(paras.GetString(0), transform, paras.GetObject(6), paras.GetInt32(7), paras.GetInt32(8)), paras.GetObject(5));
    }

    /// <summary>Gives a new item the camp and the strength of the object that made it.</summary>
    public void OnItemCreate(ObjectID item, ObjectID source)
    {
        if (!Engine.ExistsSimObject(source)) return;
        if (Engine.ExistsAttr(item, Attr.attack) && Engine.ExistsAttr(source, Attr.attack)) Engine.SetAttr(item, Attr.attack, Engine.GetInt(source, Attr.attack));
        if (Engine.ExistsAttr(item, Attr.maxHpOwnerFix) && Engine.ExistsAttr(item, Attr.maxHp) && Engine.ExistsAttr(source, Attr.maxHp))
        {
            var inherited = Engine.GetInt(source, Attr.maxHp) * Engine.GetInt(item, Attr.maxHpOwnerFix) / 100;
            var maxHp = Math.Max(Engine.GetInt(item, Attr.maxHp) + inherited, 1);
            Engine.SetAttr(item, Attr.maxHp, maxHp);
            Engine.SetAttr(item, Attr.hp, maxHp);
        }
        if (Engine.ExistsAttr(item, Attr.camp)) Engine.SetAttr(item, Attr.camp, Engine.GetInt(source, Attr.camp));
        else Engine.logger.Error("效果的随机创建道具失败！ 该道具没有camp属性");
    }
}
