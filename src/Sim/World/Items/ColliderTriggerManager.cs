/*
 * Turns the engine's enter and leave events on item areas into picks and buffers. Init looks up
 * the modules and registers the same two handlers for the listed item kinds; both handlers first
 * ask CanTrigger and then choose by the kind of the item. Region items give and take their buffers
 * right here, while the other kinds go to ItemManager, which takes them or starts a pick on
 * entering and breaks a pick off on leaving.
 */
namespace Skarn.Sim;

/// <summary>What happens when a player enters or leaves the area of an item.</summary>
public sealed class ColliderTriggerManager : ISimLogic
{
    static readonly string[] Triggers = [LogicType.bufferItem, LogicType.reGenerateItem, LogicType.skillItem, LogicType.regionBuffItem, LogicType.campDropItem];

    BufferManage mBufferManage = null!;
    ItemManager mItemManager = null!;
    BattleManage mBattleManage = null!;

    public override bool Init()
    {
        mBufferManage = Module<BufferManage>();
        mItemManager = Module<ItemManager>();
        mBattleManage = Module<BattleManage>();
        foreach (var logicType in Triggers)
        {
            Engine.RegEventCallback(logicType, SimEventType.onSpring, OnEnterTrigger);
            Engine.RegEventCallback(logicType, SimEventType.onLeaveSpring, OnExitTrigger);
        }
        return true;
    }

    /// <summary>Only living players count, and only those in the relation that the item asks for.</summary>
    static bool CanTrigger(ObjectID item, ObjectID springer) =>
        Engine.GetLogicType(springer) == LogicType.player && Engine.GetBool(springer, Attr.alive)
        && RelationManager.Check(springer, item, (RelationType)Engine.GetInt(item, Attr.relationType));

    static bool IsOfCamp(ObjectID item, ObjectID player) => Engine.GetInt(item, Attr.camp) == Engine.GetInt(player, Attr.camp);

    void OnEnterTrigger(object? sender, SimObjectSpringEventArgs e)
    {
        var (item, player) = (e.srcObject, e.objId);
        if (!CanTrigger(item, player)) return;
        switch (Engine.GetLogicType(item))
        {
            case LogicType.regionBuffItem:
                if (IsOfCamp(item, player)) mBufferManage.AddBuffer(player, item, Engine.GetText(item, Attr.BufferConfigName));
                break;

            // Outside the camp mode a camp drop ends here; without this case it would reach the
            // general pick below.
            case LogicType.campDropItem when mBattleManage.mBattleType != BattleType.VantriCamp:
                break;

            case { } logicType:
                mItemManager.pickItem(logicType, player, item);
                break;
        }
    }

    void OnExitTrigger(object? sender, SimObjectSpringEventArgs e)
    {
        var (item, player) = (e.srcObject, e.objId);
        if (!CanTrigger(item, player)) return;
        switch (Engine.GetLogicType(item))
        {
            case LogicType.skillItem or LogicType.campDropItem:
            // The condition belongs to this label alone. With a pick time below 1 the item was
            // taken on entering, so there is no pick to break.
            case LogicType.reGenerateItem when Engine.GetInt(item, Attr.pickTime) >= 1:
                mItemManager.BreakPickFlow(player, item);
                break;

            case LogicType.regionBuffItem when IsOfCamp(item, player):
                mBufferManage.RemoveBuffer(player, Engine.GetText(item, Attr.BufferConfigName));
                var leaveBuffer = Engine.GetText(item, Attr.leaveBufferConfigName);
                // An empty name means that leaving costs the region's buffer and gives nothing in
                // return.
                if (leaveBuffer != "") mBufferManage.AddBuffer(player, item, leaveBuffer);
                break;
        }
    }
}
