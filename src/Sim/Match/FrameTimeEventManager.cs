namespace Skarn.Sim;

/// <summary>
/// Lets items and NPCs appear at their times, with notices for the players. Times count from the end of the start wait.
/// Places that chance decides are drawn when the scene is made: the notices before the event know them already.
/// </summary>
public sealed class FrameTimeEventManager : ISimLogic
{
    ItemManager itemManager = null!;
    ObjectID mScene;

    public override bool Init()
    {
        itemManager = Module<ItemManager>();
        Engine.RegEventCallback(LogicType.scene, SimEventType.onCreate, OnSceneCreate);
        return true;
    }

    void OnSceneCreate(object? sender, SimObjectEventArgs e)
    {
        mScene = e.objId;
        for (var index = 0; index < Config.createDataList.Count; index++)
        {
            var data = Config.createDataList[index];
            Engine.AddHeartOnce(mScene, HB_CreateEvent, data.time + Config.waitStartTime, index);
            if (data.createType is CreateType.npc or CreateType.random) DrawPlaces(index, data);
            if (data.hasPreNotice && data.preNotices.Count > 0) Engine.AddHeartOnce(mScene, HB_CreatePreNotice, data.preNoticeTime + Config.waitStartTime, index);
            if (data.notices.Count > 0) Engine.AddHeartOnce(mScene, HB_CreateNotice, data.time + Config.waitStartTime, index);
        }
    }

    void DrawPlaces(int index, SimEventConfig.CreateData data)
    {
        var places = data.transforms.ToList();
        Util.Shuffle(places);
        var count = Math.Min(places.Count, Math.Max(data.randomAmount, 1));
        for (var i = 0; i < count; i++) Engine.AddRecordRow(mScene, Rec.CreateRandomPositionRecord, index, i, places[i].posX, places[i].posY, places[i].posZ);
    }

    /// <summary>Where the event happens.</summary>
    List<ItemManager.SpawnTransform> GetPlaces(int index)
    {
        var data = Config.createDataList[index];
        if (data.createType == CreateType.all) return [.. data.transforms];
        var places = new List<ItemManager.SpawnTransform>();
        var drawn = Engine.GetRecord(mScene, Rec.CreateRandomPositionRecord);
        for (var row = 0; row < drawn.rows && places.Count < data.randomAmount; row++)
        {
            if (Cell(0) == index) places.Add(new(Cell(2), Cell(3), Cell(4), 0));

            int Cell(int col) => (int)drawn.GetGridValue(row, col);
        }
        return places;
    }

    void HB_CreateEvent(ObjectID scene, int sepTime, VarList paras)
    {
        var index = paras.GetInt32(0);
        var data = Config.createDataList[index];
        if (data.createType == CreateType.npc && Config.GetSpawnItem(data.itemConfigName) is not ItemManager.liveItem)
        {
            Engine.logger.Error("获取Npc道具错误！" + data.itemConfigName);
            return;
        }
        foreach (var place in GetPlaces(index))
        {
            var item = itemManager.SpawnObject(data.itemConfigName, place);
            if (data.createType != CreateType.npc) Engine.SetAttr(item, Attr.camp, data.camp);
        }
    }

    void HB_CreatePreNotice(ObjectID scene, int sepTime, VarList paras) => SetNotices(paras.GetInt32(0), Config.createDataList[paras.GetInt32(0)].preNotices);

    void HB_CreateNotice(ObjectID scene, int sepTime, VarList paras) => SetNotices(paras.GetInt32(0), Config.createDataList[paras.GetInt32(0)].notices);

    void SetNotices(int index, List<SimEventConfig.CreateData.NoticeData> notices)
    {
        foreach (var place in GetPlaces(index))
        {
            foreach (var (type, key, content) in notices) Engine.SendView(SimCustomID.setNotice, type, key, content, place.posX, place.posZ);
        }
    }
}
