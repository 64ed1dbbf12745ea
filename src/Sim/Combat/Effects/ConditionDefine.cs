namespace Skarn.Sim;

/// <summary>One condition of an event or effect. Never changes during a battle.</summary>
public partial class ConditionDefine
{
    public ConditionType conditionType;

    /// <summary>For <see cref="ConditionType.buff"/>: whose buffer, and its id; without one the condition holds.</summary>
    public OnEventCondition.BuffPara conditionPass_buffPara;
    public string conditionPass_buffKey = "";

    /// <summary>For <see cref="ConditionType.probability"/>.</summary>
    public int probabilityPercent = 50;
    public RoleSkillConfig.UIBulletID skillUiPos;

    // Milliseconds since the bullet became active; both ends count.
    public int minBulletLife;
    public int maxBulletLife;
    public ItemManager.itemCategory mItemCategory;

    public enum ConditionType
    {
        AlwaysTrue = 0,

        /// <summary>The comparisons for the event.</summary>
        attr = 1,
        buff = 2,
        probability = 3,
        skillUiPos = 4,
        bulletLife = 5,

        /// <summary>The killer is who gave the buffer.</summary>
        killerIsBufferOwner = 6,
        pickupItemCategory = 7,
    }

    /// <summary>Whether the condition holds for the event's values, see <see cref="TriggerEvent"/>.</summary>
    public bool ConditionPass(TriggerEvent triggerEventCur, VarList data) => conditionType switch
    {
        ConditionType.attr => ConditionPass_attr(triggerEventCur, data),
        ConditionType.buff => ConditionPass_buff(triggerEventCur, data),
        ConditionType.probability => Engine.Range(0, 99) < probabilityPercent,
        ConditionType.skillUiPos => triggerEventCur == TriggerEvent.OwnerUseSkill && data.GetInt32(1) == (int)skillUiPos,
        ConditionType.bulletLife => triggerEventCur == TriggerEvent.BulletHit && ConditionPass_bulletLife(data.GetObject(2)),
        ConditionType.killerIsBufferOwner => triggerEventCur == TriggerEvent.OwnerDeath && data.GetObject(0) == data.GetObject(2),
        ConditionType.pickupItemCategory => triggerEventCur == TriggerEvent.OwnerPickupItem && ConditionPass_pickupItemCategory(data.GetObject(2)),
        _ => true,
    };

    /// <summary>Whether all hold. The first that fails is the last that is tested, so that all peers draw as many random numbers.</summary>
    public static bool AllPass(ConditionDefine[] conditions, TriggerEvent triggerEvent, VarList data)
    {
        foreach (var condition in conditions)
        {
            if (!condition.ConditionPass(triggerEvent, data)) return false;
        }
        return true;
    }

    public static bool AllPass(ConditionDefine[] conditions, TriggerEvent triggerEvent, params ReadOnlySpan<VarData> values)
    {
        if (conditions.Length == 0) return true;
        var data = VarList.Of(values);
        var passed = AllPass(conditions, triggerEvent, data);
        data.Release();
        return passed;
    }

    /// <summary>Only the start of a buffer asks for another one.</summary>
    bool ConditionPass_buff(TriggerEvent triggerEventCur, VarList data)
    {
        if (conditionPass_buffKey == "" || triggerEventCur != TriggerEvent.BuffStart) return true;
        var holder = data.GetObject(conditionPass_buffPara == OnEventCondition.BuffPara.Source ? 0 : 1);
        return Engine.ExistsSimObject(holder) && BufferManage.Instance.ExistsBuffer(holder, conditionPass_buffKey);
    }

    bool ConditionPass_bulletLife(ObjectID bullet)
    {
        if (!Engine.ExistsSimObject(bullet)) return false;
        var age = Engine.tick - Engine.GetInt(bullet, Attr.activeTime);
        return minBulletLife <= age && age <= maxBulletLife;
    }

    bool ConditionPass_pickupItemCategory(ObjectID item) =>
        Engine.ExistsSimObject(item) && Engine.GetInt(item, Attr.itemCategory) == (int)mItemCategory;
}
