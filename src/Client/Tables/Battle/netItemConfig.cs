using Skarn.Sim;

namespace Skarn.Client;

/// <summary>
/// One item or NPC that a battle can create. The simulation knows it by the asset's name. Each kind has its class below,
/// and <see cref="type"/> must fit it; <see cref="ItemManager.SpawnItem"/> says what the values mean.
/// </summary>
public abstract partial class netItemConfig : DataAsset
{
    public RelationType relationType = RelationType.All;

    /// <summary>Without one the simulation does not get the item.</summary>
    public LogicType type;
    public string itemKey = "";
    public ItemManager.itemCategory itemCategory;
    public int ColliderRadius;
    public int lifeTime;
    public string visual = "";
    public string bornEffect = "";
    public string pickEffect = "";
    public string destroyEffect = "";
    public string rebornEffect = "";
    public int bornMovePosTime;
    public int bornMovePosX;
    public int bornMovePosZ;
    public bool isCall;

    /// <summary>Beginners see a tip over it.</summary>
    public bool isShowTip;
    public bool forceCreatePos;
    public bool deadDontDestroy;
    public bool isFix;
    public bool cantDetect;

    /// <summary>The names are those of the simulation's kinds of objects.</summary>
    public enum LogicType
    {
        none = 0,
        liveItem = 1,
        bufferItem = 2,
        reGenerateItem = 4,
        skillItem = 5,
        obstacleItem = 7,
        heartBeatItem = 9,
        regionBuffItem = 10,
        campDropItem = 11,
    }

    /// <summary>This configuration as one of a kind; none, and a line in the log, when it is another.</summary>
    public T? GetItem<T>() where T : netItemConfig
    {
        if (this is T item) return item;
        Logger.Error($"{type} is error");
        return null;
    }

    /// <summary>What the simulation gets, made anew for each battle; none for the type none and for broken content.</summary>
    public ItemManager.SpawnItem? GetSpawnItem() => type switch
    {
        LogicType.liveItem => GetLiveItem(),
        LogicType.bufferItem => GetBufferItem(),
        LogicType.reGenerateItem => GetRegenerateItem(),
        LogicType.skillItem => GetSkillItem(),
        LogicType.obstacleItem => GetObstacleItem(),
        LogicType.heartBeatItem => GetHeartBeatItem(),
        LogicType.regionBuffItem => GetRegionBuffItem(),
        LogicType.campDropItem => GetCampDropItem(),
        _ => null,
    };

    /// <summary>Adds what the item and its configuration have in common.</summary>
    T Fill<T>(T item) where T : ItemManager.SpawnItem
    {
        SameFields.AddTo(item, this);
        item.logicType = type.ToString();
        item.colliderTriggerRadius = ColliderRadius;
        // The simulation is told of these for NPCs only.
        if (item is not ItemManager.liveItem) (item.visual, item.forceCreatePos, item.deadDontDestroy, item.isFix, item.cantDetect) = ("", false, false, false, false);
        return item;
    }
}
