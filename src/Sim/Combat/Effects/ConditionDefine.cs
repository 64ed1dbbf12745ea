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
    public bool ConditionPass(TriggerEvent triggerEventCur, VarList data) => throw new NotImplementedException();
}
