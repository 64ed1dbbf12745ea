namespace Skarn.Sim;

/// <summary>Points at which prop balls lie. Who comes into a cell beside one takes its ball; new ones are laid from time to time.</summary>
public sealed partial class SceneRegionManage
{
    sealed class SugarRegionItem : RegionItem
    {
        public int index;

        /// <summary>The kind of the ball that lies there; empty when there is none.</summary>
        public string configName = "";

        /// <summary>The cell.</summary>
        public Point grid;
    }

    /// <summary>None without sugars in this scene.</summary>
    SimSugarConfig? mSimSugarConfig;

    /// <summary>By index; empty where the configuration is wrong.</summary>
    SugarRegionItem?[] mSugars = [];

    /// <summary>The points without a ball, from which the next is drawn.</summary>
    readonly List<SugarRegionItem> mEmptySugars = [];

    int mRareItemCount;

    void InitSugar()
    {
        mSimSugarConfig = Config.GetSugarConfig();
        if (mSimSugarConfig == null)
        {
            Engine.logger.Error("sugarConfig is null");
            return;
        }
        PlaceSugarPoints(mSimSugarConfig.items);

        // All points are drawn before the first kind.
        for (var count = mSimSugarConfig.propItemBeginCount; count > 0 && mEmptySugars.Count > 0; count--) DrawEmptySugar();
        foreach (var point in mSugars)
        {
            if (point != null && !mEmptySugars.Contains(point)) LaySugar(point);
        }
    }

    void PlaceSugarPoints(List<SimSugarConfig.Item> items)
    {
        mSugars = new SugarRegionItem?[items.Count];
        for (var i = 0; i < items.Count; i++)
        {
            var item = items[i];
            if (item.index != i)
            {
                Engine.logger.Assert(false, "sugar index is illegal, " + item.index);
                continue;
            }
            Engine.GetGrid(item.x, item.z, out var grid);
            if (GetSugarItem(grid) is { } other)
            {
                Engine.logger.Error("相同格子配置了重复的糖果");
                Engine.logger.Error($"重复糖果1: {other.x}, {other.z}");
                Engine.logger.Error($"重复糖果2: {item.x}, {item.z}");
            }
            var point = new SugarRegionItem { index = i, x = item.x, z = item.z, grid = grid };
            if (!Attach(point, RegionItemType.sugar)) continue;
            mSugars[i] = point;
            mEmptySugars.Add(point);
        }
    }

    static SugarRegionItem? GetSugarItem(Point grid) => GetRegionItem(grid, RegionItemType.sugar) as SugarRegionItem;

    SugarRegionItem DrawEmptySugar()
    {
        var drawn = Engine.Range(0, mEmptySugars.Count);
        var point = mEmptySugars[drawn];
        mEmptySugars.RemoveAt(drawn);
        return point;
    }

    /// <summary>Draws the kind of a new ball. False when the draw hits none: then the point stays empty.</summary>
    bool LaySugar(SugarRegionItem point)
    {
        point.configName = Config.RandomSugarPropItem(force: mRareItemCount >= mSimSugarConfig!.propItemRefreshLimit);
        if (point.configName == "") mEmptySugars.Add(point);
        else if (point.configName == mSimSugarConfig.propItemRefreshLimitConfigName) mRareItemCount++;
        return point.configName != "";
    }

    void InitSceneSugar()
    {
        if (mSimSugarConfig == null)
        {
            Engine.logger.Error("no msugars");
            return;
        }
        foreach (var point in mSugars)
        {
            if (point is { configName: not "" }) ShowSugar(point);
        }
        if (mSimSugarConfig.propItemBeginRefreshTime > 0) Engine.AddHeartOnce(mScene, HBBeginAutoCreate, mSimSugarConfig.propItemBeginRefreshTime + Config.waitStartTime);
        else Engine.logger.Error("HBBeginAutoCreate 时间错误！");
    }

    void ShowSugar(SugarRegionItem point) => Engine.AddRecordRow(mScene, Rec.sugarRec, point.index, point.configName);

    void HBBeginAutoCreate(ObjectID obj_Id, int sepTime, VarList paras)
    {
        if (mSimSugarConfig!.propItemRefreshTime > 0) Engine.AddHeartBeat(mScene, HBAutoCreate, mSimSugarConfig.propItemRefreshTime, VarList.Empty);
        else Engine.logger.Error("HBAutoCreate 时间错误！");
    }

    void HBAutoCreate(ObjectID obj_Id, int sepTime, VarList paras)
    {
        var lying = mSugars.Count(point => point is { configName: not "" });
        var count = Math.Min(mSimSugarConfig!.propItemRefreshMaxCount - lying, mSimSugarConfig.propItemRefreshCount);
        for (; count > 0 && mEmptySugars.Count > 0; count--)
        {
            var point = DrawEmptySugar();
            if (!LaySugar(point)) continue;
            ShowSugar(point);

            // Who stands beside the point has the ball at once.
            var near = new List<ObjectID>();
            foreach (var offset in mOffsets)
            {
                foreach (var player in Engine.GetGridPlayers(point.grid + offset) ?? [])
                {
                    if (Engine.GetBool(player, Attr.alive)) near.Add(player);
                }
            }
            if (near.Count > 0) TakeSugar(point, near[Engine.Range(0, near.Count)]);
        }
    }

    /// <summary>Gives the player the balls around its cell; that of the cell itself stays.</summary>
    void CheckSugar(ObjectID sim_obj, Point grid)
    {
        if (Engine.GetSimObjectType(sim_obj) != SimObjectType.player || !Engine.GetBool(sim_obj, Attr.alive)) return;
        foreach (var offset in mOffsets)
        {
            if (GetSugarItem(grid + offset) is { configName: not "" } point) TakeSugar(point, sim_obj);
        }
    }

    void TakeSugar(SugarRegionItem point, ObjectID player)
    {
        // Emptied first: what the player gains may move it, and so bring it here again.
        var kind = point.configName;
        point.configName = "";
        mEmptySugars.Add(point);

        var score = kind switch
        {
            PropItemManager.PROP_ITEM_1 => Config.propItem1Score,
            PropItemManager.PROP_ITEM_2 => Config.propItem2Score,
            PropItemManager.PROP_ITEM_3 => Config.propItem3Score,
            _ => 0,
        };
        if (score > 0) mPlayerUpgradeMamager.AddExp(player, score * (Engine.GetInt(player, Attr.exAddExpMul) + 100) / 100);
        if (player == Engine.mainPlayer) Engine.SendView(SimCustomID.posFlyToTargetEffect, point.x, point.z, player, "pick_normalball");

        var row = Engine.FindRecordRow(mScene, Rec.sugarRec, (int)SugarRecCol.index, point.index);
        if (row >= 0) Engine.RemoveRecordRow(mScene, Rec.sugarRec, row);
    }
}
