/*
 * Carries a pick from the first touch to its reward. pickItem either takes the item on the spot or
 * has BeginPickFlow write a row for the player and start the heartbeat. HB_PickFlow then finishes
 * a row through OnPickFlowEnd once its tick has come, or drops it through BreakPickFlow if the
 * item is gone. Row, bot hold and heartbeat belong together: a new row holds a bot once, its
 * removal releases that hold, and the heartbeat stops with the last row.
 */
namespace Skarn.Sim;

/// <summary>
/// Some items are taken at once, others take time. Each such pick is a row in the player's record, with the item and the tick at which it is done;
/// the item lists all who ever began to pick it. Bots stand still meanwhile.
/// </summary>
public sealed partial class ItemManager
{
    /// <summary>
    /// Columns of the player's pick record, in the order in which BeginPickFlow adds the values.
    /// </summary>
    const int ItemCol = 0;
    const int EndTickCol = 1;

    /// <summary>The player has reached an item.</summary>
    public void pickItem(string logicType, ObjectID player, ObjectID item)
    {
        switch (logicType)
        {
            case LogicType.bufferItem:
                PickBufferItem(player, item);
                break;

            // Has to stand before the next case, which would otherwise send items without a pick
            // time through the record and the heartbeat.
            case LogicType.reGenerateItem when Engine.GetInt(item, Attr.pickTime) < 1:
                OnPickFlowEnd(player, item, directPick: true);
                break;

            case LogicType.reGenerateItem or LogicType.skillItem:
                BeginPickFlow(player, item, Engine.GetInt(item, Attr.pickTime));
                break;

            // An enemy's drop is taken at once for its floors; for anybody else the next case
            // applies, with destroyPickTime as the duration.
            case LogicType.campDropItem when RelationManager.IsEnemy(player, item):
                RobCampDrop(player, item);
                break;

            case LogicType.campDropItem:
                BeginPickFlow(player, item, Engine.GetInt(item, Attr.destroyPickTime));
                break;
        }
    }

    void PickBufferItem(ObjectID player, ObjectID item)
    {
        var score = GetPropScore(Engine.GetText(item, Attr.configName));
        if (score > 0)
        {
            // The attribute is a percentage on top of 100: a score of 10 with 25 extra gives 10 *
            // 125 / 100 = 12, since whole-number division drops the rest.
            mPlayerUpgradeManager.AddExp(player, score * (Engine.GetInt(player, Attr.exAddExpMul) + 100) / 100);
            if (player == Engine.mainPlayer)
            {
                var position = Engine.GetPosition(item);
                Engine.SendView(SimCustomID.posFlyToTargetEffect, position.x, position.z, player, "pick_normalball");
            }
        }
        var buffer = Engine.GetText(item, Attr.BufferConfigName);
        if (buffer != "") mBufferManage.AddBuffer(player, item, buffer);
        Util.PlayItemEffect(item, "pick");
        Engine.CommandToObject(SimCommand.pickupItem.Create(player, item));
        SendPickUpItem(player, item);
        // Last, because the buffer, the effect and the messages above still refer to the item.
        Engine.DeststroySimObject(item);
    }

    /// <summary>What a prop ball is worth; 0 for any other item.</summary>
    static int GetPropScore(string configName) => configName switch
    {
        PropItemManager.PROP_ITEM_1 => Config.propItem1Score,
        PropItemManager.PROP_ITEM_2 => Config.propItem2Score,
        PropItemManager.PROP_ITEM_3 => Config.propItem3Score,
        _ => 0,
    };

    void RobCampDrop(ObjectID player, ObjectID item)
    {
        var camp = Engine.GetInt(player, Attr.camp);
        var taken = mSceneRegionManage.RandomOccupyFloors(player, camp, Engine.GetInt(item, Attr.camp), Engine.GetInt(item, Attr.floorCount));
        Util.PlayItemEffect(item, "pick");
        Util.PlayFlyEffect(item, Engine.GetText(item, Attr.flyEffectKey), "campFloor", camp, taken);
        Engine.CommandToObject(SimCommand.pickupItem.Create(player, item));
        Engine.DeststroySimObject(item);
    }

    void BeginPickFlow(ObjectID player, ObjectID item, int pickTime)
    {
        var picks = Engine.GetRecord(player, Rec.pickFlowRec);
        if (picks.isNull) return;
        var row = picks.FindRow(ItemCol, item);
        if (row < 0)
        {
            // A pick of 2000 begun at tick 5000 is due at 7000. The hold is taken only together
            // with a new row, so that each removal has exactly one to release.
            Engine.AddRecordRow(player, Rec.pickFlowRec, item, Engine.tick + pickTime);
            HoldBot(player, 1);
        }
        else
        {
            Engine.SetRecordGrid(player, Rec.pickFlowRec, row, EndTickCol, Engine.tick);
        }
        if (!Engine.ExistsHeartBeat(player, HB_PickFlow)) Engine.AddHeartBeat(player, HB_PickFlow, 100, VarList.Empty);
        // OnPickFlowEnd reads this list to find the rivals whose picks must be broken; the check
        // keeps a returning player from being listed twice.
        if (Engine.FindRecordRow(item, Rec.pickerRec, 0, player) < 0) Engine.AddRecordRow(item, Rec.pickerRec, player);
        Engine.SendView(SimCustomID.sendSingleMessage, player, "String", "startReadProgress", pickTime, item);
    }

    /// <summary>
    /// Counts instead of setting a flag: a bot with two picks has been held twice, and ending one
    /// of them leaves the other hold in place.
    /// </summary>
    static void HoldBot(ObjectID player, int change)
    {
        if (Engine.GetBool(player, Attr.ai)) Engine.AddToAttr(player, Attr.cantMove, change);
    }

    void HB_PickFlow(ObjectID player, int sepTime, VarList paras)
    {
        var picks = Engine.GetRecord(player, Rec.pickFlowRec);
        // Runs from the last row down, because finishing or breaking a pick removes its row, which
        // would make a forward loop skip the next one.
        for (var row = picks.rows - 1; row >= 0; row--)
        {
            // What a picked item does may end the other picks too.
            if (row >= picks.rows) continue;
            var item = (ObjectID)picks.GetGridValue(row, ItemCol);
            if (!Engine.ExistsSimObject(item)) BreakPickFlow(player, item);
            else if (Engine.tick >= (int)picks.GetGridValue(row, EndTickCol)) OnPickFlowEnd(player, item, directPick: false);
        }
    }

    void OnPickFlowEnd(ObjectID player, ObjectID item, bool directPick)
    {
        // A direct pick never wrote a row, so it has none to remove and no rivals to break.
        if (!directPick)
        {
            var pickers = Engine.GetRecord(item, Rec.pickerRec);
            for (var row = 0; row < pickers.rows; row++)
            {
                var picker = (ObjectID)pickers.GetGridValue(row, 0);
                // Someone who broke off earlier is still listed; RemovePickFlow then finds no row
                // for him, and only the break message goes out.
                if (picker != player) BreakPickFlow(picker, item);
            }
            // Done before the reward, so that a reward which ends all picks of the player does not
            // report this finished one as broken.
            RemovePickFlow(player, item);
        }
        Engine.CommandToObject(SimCommand.pickupItem.Create(player, item));
        SendPickUpItem(player, item);

        // A camp drop has no case here: clearing away one's own only announces the pick and
        // destroys the item.
        switch (Engine.GetLogicType(item))
        {
            case LogicType.skillItem:
                Util.PlayItemEffect(item, "pick");
                mSkillManager.ChangeSkill(player, Engine.GetInt(item, Attr.uiPos), Engine.GetInt(item, Attr.SkillConfigId));
                break;

            case LogicType.reGenerateItem:
                mBufferManage.AddBuffer(player, player, Engine.GetText(item, Attr.BufferConfigName));
                // Reads position and cooldown from the item to queue its return, so it must come
                // before the destruction below.
                OnRegenerateItemBePick(player, item);
                Util.PlayItemEffect(item, "pick");
                Util.PlayItemEffect(item, "reborn");
                break;
        }
        Engine.DeststroySimObject(item);
    }

    /// <summary>The player has left an item that takes time to pick.</summary>
    public void BreakPickFlow(ObjectID player, ObjectID item)
    {
        RemovePickFlow(player, item);
        SendBreak(player, item);
    }

    void RemovePickFlow(ObjectID player, ObjectID item)
    {
        var picks = Engine.GetRecord(player, Rec.pickFlowRec);
        if (picks.isNull) return;
        var row = picks.FindRow(ItemCol, item);
        // No row means that the pick is already over; going on would release a bot's hold a second
        // time.
        if (row < 0) return;
        Engine.RemoveRecordRow(player, Rec.pickFlowRec, row);
        HoldBot(player, -1);
        if (picks.rows == 0) Engine.RemoveHeartBeat(player, HB_PickFlow);
    }

    public void BreakAllPickFlow(ObjectID player)
    {
        var picks = Engine.GetRecord(player, Rec.pickFlowRec);
        if (picks.isNull) return;
        // Rows stay in place during the loop and are cleared together afterwards, so the holds
        // released match the rows one to one.
        for (var row = 0; row < picks.rows; row++)
        {
            SendBreak(player, (ObjectID)picks.GetGridValue(row, ItemCol));
            HoldBot(player, -1);
        }
        Engine.ClearRecord(player, Rec.pickFlowRec);
        Engine.RemoveHeartBeat(player, HB_PickFlow);
    }

    static void SendBreak(ObjectID player, ObjectID item) => Engine.SendView(SimCustomID.sendSingleMessage, player, "String", "breakReadProgress", item);

    static void SendPickUpItem(ObjectID player, ObjectID item) => Engine.SendView(SimCustomID.pickUpFlowText, player, item);

    /// <summary>For the camp mode: a picked drop may be worth score.</summary>
    public void HandlePlayerPickupItemAddScore(ObjectID player, ObjectID item)
    {
        if (Engine.GetLogicType(item) != LogicType.campDropItem) return;
        var score = Engine.GetInt(item, Attr.addScore);
        if (score > 0) mPlayerManage.AddScore(player, score);
    }
}
