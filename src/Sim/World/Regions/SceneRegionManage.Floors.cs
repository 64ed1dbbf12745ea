namespace Skarn.Sim;

/// <summary>The floors of the camp mode: who walks onto one of the other camp takes it and those around it.</summary>
public sealed partial class SceneRegionManage
{
    sealed class FloorRegionItem : RegionItem
    {
        /// <summary>Its place in the configuration, and its bit in the scene's record.</summary>
        public int index;
        public int camp;

        /// <summary>The player who holds it; Null when the camp had nobody to give it to.</summary>
        public ObjectID occupy;
    }

    /// <summary>By index; empty where the configuration is wrong.</summary>
    FloorRegionItem?[] mFloors = [];

    /// <summary>By camp: the indexes of its floors. No camps outside the camp mode.</summary>
    SlotSet[] mCampOccupiedFloors = [];

    void InitFloor()
    {
        if (mBattleManage.mBattleType != BattleType.VantriCamp) return;
        mCampOccupiedFloors = new SlotSet[mBattleManage.battleInfo.groupCount];
        for (var camp = 0; camp < mCampOccupiedFloors.Length; camp++) mCampOccupiedFloors[camp] = new();

        var items = Config.GetFloorConfig()?.items ?? [];
        mFloors = new FloorRegionItem?[items.Count];
        for (var i = 0; i < items.Count; i++)
        {
            var item = items[i];
            if (item.index != i)
            {
                Engine.logger.Assert(false, "floor index is illegal, " + item.index);
                continue;
            }
            if (!IsCamp(item.defaultCamp))
            {
                Engine.logger.Error("init floor failed, default camp is illegal." + item.defaultCamp);
                continue;
            }
            var floor = new FloorRegionItem { index = i, x = item.x, z = item.z, camp = item.defaultCamp };
            if (!Attach(floor, RegionItemType.floor)) continue;
            mFloors[i] = floor;
            mCampOccupiedFloors[floor.camp].Add(i);
        }
    }

    bool IsCamp(int camp) => (uint)camp < (uint)mCampOccupiedFloors.Length;

    void InitSceneFloor()
    {
        foreach (var floor in mFloors)
        {
            if (floor?.camp == 1) Engine.SetRecordFlag(mScene, Rec.floorOccupyRec, floor.index);
        }
        Engine.AddCommandCallback(mScene, SimCommandID.allPlayerCreated, OnAllPlayerCreated);
    }

    /// <summary>Shares each camp's floors among its players; the last one gets what is left over.</summary>
    void OnAllPlayerCreated(SimCommand.Para para)
    {
        for (var camp = 0; camp < mCampOccupiedFloors.Length; camp++)
        {
            var players = mBattleManage.mGroupPlayerList[camp];
            int[] floors = [.. mCampOccupiedFloors[camp]];
            for (var i = 0; i < players.Count; i++)
            {
                var player = mBattleManage.mPlayerList[players[i]];
                var share = floors.Length / players.Count;
                var own = i < players.Count - 1 ? floors.AsSpan(i * share, share) : floors.AsSpan(i * share);
                foreach (var index in own) mFloors[index]!.occupy = player;
                Engine.SetAttr(player, Attr.floorOccupyCount, own.Length);
            }
        }
        for (var camp = mCampOccupiedFloors.Length - 1; camp >= 0; camp--) ShowFloorCount(camp);
    }

    /// <summary>The scene has such a number for two camps only; a third leaves an error in the log.</summary>
    void ShowFloorCount(int camp) => Engine.SetAttr(mScene, "floorOccupyCountCamp_" + camp, mCampOccupiedFloors[camp].Count);

    void TryOccupyFloor(ObjectID sim_obj, Point grid)
    {
        // Without a floor of its own a cell does not open those around it.
        if (GetFloorItem(grid) is not { } entered || Engine.GetLogicType(sim_obj) != LogicType.player || Engine.GetInt(sim_obj, Attr.canOccupyFloor) < 1) return;

        var camp = Engine.GetInt(sim_obj, Attr.camp);
        if (!IsCamp(camp) || !Engine.GetBool(sim_obj, Attr.alive)) return;

        var taken = new List<FloorRegionItem>();
        if (entered.camp != camp) taken.Add(entered);
        foreach (var offset in mOffsets)
        {
            if (GetFloorItem(grid + offset) is { } floor && floor.camp != camp) taken.Add(floor);
        }
        if (taken.Count > 0) DoOccupy(sim_obj, camp, taken);
    }

    static FloorRegionItem? GetFloorItem(Point grid) => GetRegionItem(grid, RegionItemType.floor) as FloorRegionItem;

    void DoOccupy(ObjectID player, int camp, List<FloorRegionItem> floor_list)
    {
        foreach (var floor in floor_list)
        {
            Engine.AddToAttr(floor.occupy, Attr.floorOccupyCount, -1);
            mCampOccupiedFloors[floor.camp].Remove(floor.index);
            mCampOccupiedFloors[camp].Add(floor.index);
            (floor.camp, floor.occupy) = (camp, player);
            if (camp != 0) Engine.SetRecordFlag(mScene, Rec.floorOccupyRec, floor.index);
            else Engine.ClearRecordFlag(mScene, Rec.floorOccupyRec, floor.index);
        }
        Engine.AddToAttr(player, Attr.floorOccupyCount, floor_list.Count);
        for (var c = 0; c < mCampOccupiedFloors.Length; c++) ShowFloorCount(c);
        if (floor_list.Count == 0) return;

        Engine.CommandToObject(SimCommand.occupyFloor.Create(player));
        GiveBuffer(player, Config.occupyFloorAddBuffer);
    }

    /// <summary>Takes random floors of a camp for the player's own; gives how many.</summary>
    public int RandomOccupyFloors(ObjectID player, int playerCamp, int targetCamp, int floorCount)
    {
        if (!IsCamp(playerCamp) || !IsCamp(targetCamp)) return 0;
        List<int> floors = [.. mCampOccupiedFloors[targetCamp]];
        if (floorCount < floors.Count)
        {
            Util.Shuffle(floors);
            floors = [.. floors.Take(floorCount)];
        }
        DoOccupy(player, playerCamp, floors.ConvertAll(index => mFloors[index]!));
        return floors.Count;
    }

    /// <summary>A floor of another camp, as a goal for bots.</summary>
    public bool RandomGetEnemyFloorPos(int selfCamp, out int x, out int z)
    {
        (x, z) = (0, 0);
        for (var camp = 0; camp < mCampOccupiedFloors.Length; camp++)
        {
            if (camp == selfCamp) continue;
            var floors = mCampOccupiedFloors[camp];
            var drawn = Engine.Range(0, floors.Count);      // also for a camp without floors
            if (floors.Count == 0) continue;
            var floor = mFloors[floors.ElementAt(drawn)]!;
            (x, z) = (floor.x, floor.z);
            return true;
        }
        return false;
    }
}
