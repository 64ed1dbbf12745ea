using Skarn.Sim;

namespace Skarn.Client;

// How each kind becomes the simulation's item. References are handed over as names.
public abstract partial class netItemConfig
{
    public ItemManager.liveItem? GetLiveItem()
    {
        if (GetItem<liveItemConfig>() is not { } config) return null;
        if (config.aiConfig == null) Logger.Error("AI配置错误！ " + Name);
        return Fill(new ItemManager.liveItem
        {
            visual = visual,
            forceCreatePos = forceCreatePos,
            deadDontDestroy = deadDontDestroy,
            isFix = isFix,
            cantDetect = cantDetect,
            npcType = config.npc.ToString(),
            canCollideByPlayer = config.canCollideByPlayer,
            hp = config.HP,
            maxHp = config.maxHp,
            attack = config.attack,
            speed = config.speed,
            maxHpOwnerFix = config.maxHpOwnerFix,
            damageSourceSpMul = config.damageSourceSpMul,
            cjyTakeDamage = config.cjyTakeDamage,
            height = config.height,
            radius = config.radius,
            reliveCd = config.ReliveCD,
            MaxAmount = config.MaxAmount,
            hitTimeline = config.hitTimeline,
            initBufferList = config.initBufferList,
            aiConfigName = config.aiConfig?.Name ?? "",
            BufferConfigName = config.buffer?.Name ?? "",
            DropPrefab = config.dropPrefabNameData?.Name ?? "",
        });
    }

    public ItemManager.bufferItem? GetBufferItem() =>
        GetItem<bufferItemConfig>() is { } config ? Fill(new ItemManager.bufferItem { BufferConfigName = config.buffer?.Name ?? "" }) : null;

    public ItemManager.reGenerateItem? GetRegenerateItem()
    {
        if (GetItem<reGenerateItemConfig>() is not { } config) return null;
        if (config.buffer == null)
        {
            Logger.Error("regenitem.BufferConfigName  is null");
            return null;
        }
        return Fill(new ItemManager.reGenerateItem
        {
            reGenerateCd = config.reGenerateCd,
            isCampFlag = config.isCampFlag,
            pickTime = config.pickTime,
            cdTimeline = config.timelineNoticeKey,
            m_randomGroups = [.. config.m_randomGroups],
            BufferConfigName = config.buffer.Name,
        });
    }

    public ItemManager.skillItem? GetSkillItem()
    {
        if (GetItem<skillItemConfig>() is not { } config) return null;
        if (config.skillKeys.Length == 0)
        {
            Logger.Error("skillitem.SkillConfigName  is null");
            return null;
        }
        return Fill(new ItemManager.skillItem
        {
            uiPos = (int)config.uiPos,
            pickTime = config.pickTime,
            skills =
            [
                .. from item in config.skillKeys
                   let skill = SkillConfigDict.current.GetSkill(item.key)
                   where skill != null
                   select new ItemManager.SSkillItemRandomSkill(skill.id, item.ratio),
            ],
        });
    }

    public ItemManager.obstacleItem? GetObstacleItem() =>
        GetItem<obstacleItemConfig>() is { } config ? Fill(new ItemManager.obstacleItem { obstacleType = config.obstacleType, Circle_radius = config.Circle_radius }) : null;

    public ItemManager.regionBuffItem? GetRegionBuffItem()
    {
        if (GetItem<regionBuffItemConfig>() is not { } config) return null;
        if (config.bufferConfig == null)
        {
            Logger.Error("regionBuffItem.bufferConfig  为 null");
            return null;
        }
        return Fill(new ItemManager.regionBuffItem
        {
            defaultCamp = config.defaultCamp,
            bufferConfig = config.bufferConfig.Name,
            leaveBufferConfig = config.leaveBufferConfig?.Name ?? "",
        });
    }

    public ItemManager.heartBeatItem? GetHeartBeatItem() =>
        GetItem<heartBeatItemConfig>() is { } config ? Fill(new ItemManager.heartBeatItem { UpdateStep = config.UpdateStep, effectDefineBuff = config.effects }) : null;

    public ItemManager.CampDropItem? GetCampDropItem() => GetItem<CampDropItemConfig>() is { } config
        ? Fill(new ItemManager.CampDropItem
        {
            flyEffectKey = config.flyEffectKey,
            destroyPickTime = config.destroyPickTime,
            floorCount = config.floorCount,
            addScore = config.addScore,
        })
        : null;
}
