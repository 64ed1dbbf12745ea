/*
 * Turns a content asset into the spawn data of the simulation, with one method for each kind.
 * GetSpawnItem picks the method by the type field; the method asks GetItem for the matching class,
 * sets the members that need conversion or a different name, and lets Fill add the rest. A class
 * that does not fit gives a logged error and null.
 */
using Skarn.Sim;

namespace Skarn.Client;

// How each kind becomes the simulation's item. Fill copies what both call alike; references are handed over as names.
public abstract partial class netItemConfig
{
    /// <summary>
    /// A missing AI is logged but the NPC is still handed over, with an empty AI name.
    /// BufferConfigName gets the name of a bufferItemConfig here, whereas GetBufferItem puts the
    /// name of a BufferConfig there.
    /// </summary>
    public ItemManager.liveItem? GetLiveItem()
    {
        if (GetItem<liveItemConfig>() is not { } config) return null;
        if (config.aiConfig == null) Logger.Error("AI配置错误！ " + Name);
        return Fill(new ItemManager.liveItem
        {
            npcType = config.npc.ToString(),
            hp = config.HP,
            reliveCd = config.ReliveCD,
            aiConfigName = config.aiConfig?.Name ?? "",
            BufferConfigName = config.buffer?.Name ?? "",
            DropPrefab = config.dropPrefabNameData?.Name ?? "",
        });
    }

    /// <summary>
    /// The buffer is looked up in BufferConfigDict by its key, so that table must be loaded first;
    /// an unknown key gives an empty name and the item still spawns.
    /// </summary>
    public ItemManager.bufferItem? GetBufferItem() =>
        GetItem<bufferItemConfig>() is { } config ? Fill(new ItemManager.bufferItem { BufferConfigName = config.buffer?.Name ?? "" }) : null;

    public ItemManager.reGenerateItem? GetRegenerateItem()
    {
        if (GetItem<reGenerateItemConfig>() is not { } config) return null;
        // Unlike in GetBufferItem, a missing buffer drops the whole item.
        if (config.buffer == null)
        {
            Logger.Error("regenitem.BufferConfigName  is null");
            return null;
        }
        return Fill(new ItemManager.reGenerateItem
        {
            cdTimeline = config.timelineNoticeKey,
            BufferConfigName = config.buffer.Name,
        });
    }

    /// <summary>
    /// Unknown skills are left out and the other ratios are not rescaled: of 30, 30 and 40 with the
    /// last unknown, 30 and 30 remain. The list can even end up empty, since only an empty
    /// skillKeys is refused.
    /// </summary>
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
            skills =
            [
                .. from item in config.skillKeys
                   let skill = SkillConfigDict.current.GetSkill(item.key)
                   where skill != null
                   select new ItemManager.SSkillItemRandomSkill(skill.id, item.ratio),
            ],
        });
    }

    public ItemManager.obstacleItem? GetObstacleItem() => GetItem<obstacleItemConfig>() != null ? Fill(new ItemManager.obstacleItem()) : null;

    public ItemManager.regionBuffItem? GetRegionBuffItem()
    {
        if (GetItem<regionBuffItemConfig>() is not { } config) return null;
        // Only the buffer for standing inside is required; without one for leaving, an empty name
        // is passed.
        if (config.bufferConfig == null)
        {
            Logger.Error("regionBuffItem.bufferConfig  为 null");
            return null;
        }
        return Fill(new ItemManager.regionBuffItem
        {
            bufferConfig = config.bufferConfig.Name,
            leaveBufferConfig = config.leaveBufferConfig?.Name ?? "",
        });
    }

    public ItemManager.heartBeatItem? GetHeartBeatItem() =>
        GetItem<heartBeatItemConfig>() is { } config ? Fill(new ItemManager.heartBeatItem { effectDefineBuff = config.effects }) : null;

    public ItemManager.CampDropItem? GetCampDropItem() => GetItem<CampDropItemConfig>() != null ? Fill(new ItemManager.CampDropItem()) : null;
}
