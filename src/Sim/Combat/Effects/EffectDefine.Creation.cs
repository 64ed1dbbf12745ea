namespace Skarn.Sim;

/// <summary>Bullets, items, skills, other models, and messages.</summary>
public abstract partial class EffectDefine
{
    public createBullet_Info[] createBulletInfo = [];

    /// <summary>Text for the view.</summary>
    public string custom_data = "";
    public string debugInfo_info = "";

    public string createItemRandom_itemConfig = "";
    public int createItemRandom_range;
    public int createItemRandom_minRange;
    public int createItemRandom_amount;
    public FindAroundPointType createItemRandom_type;

    /// <summary>Milliseconds until the items appear.</summary>
    public int createItemRandom_delayTime;
    public string createItemRandom_delayEffectKey = "";
    public string createItemByPos_itemConfig = "";

    // A skill by its name.
    public Excute_handSkill_type excute_HandSkill_Type;
    public string handSkill_TargetSkillName = "";
    public RoleSkillConfig.UIBulletID ChangeSkill_UIPos;
    public bool ChangeSkillEnableState_targetState;
    public CdDecType handCd_OpType;
    public int ReduceLeftCd_percentAll;
    public int ReduceLeftCd_percentLeft;
    public int ReduceLeftCd_fixValue;
    public bool directAllowState = true;
    public int handMaxCd_percent;
    public int handMaxCd_fixValue;

    // A skill by its button.
    public handSkillButtonType handSkillButtonType_;
    public RoleSkillConfig.UIBulletID handSkillButton_UIPos;
    public bool handSkillButton_enableState;
    public CdDecType handSkillButton_reduceCdType;
    public int handSkillButton_percentValue = 50;
    public int handSkillButton_leftPercentValue = 50;
    public int handSkillButton_fixValue;

    public changeModelType changeModelType_;

    /// <summary>All skins take the first key.</summary>
    public bool changeModelIsCommon;

    /// <summary>One model for each skin.</summary>
    public string[] changeModelConfigKey = [];

    public sealed class createBullet_Info
    {
        public string createBullet_configName = "";

        /// <summary>Degrees from the source's heading.</summary>
        public int offsetAngle;

        /// <summary>The charge, in milliseconds, for which the bullet is made.</summary>
        public Vector2Type chargeRange;

        /// <summary>Random spread in degrees.</summary>
        public Vector2Type ExtralRandomRange;

        /// <summary>Degrees by which the spread narrows in a second of charge.</summary>
        public int ExtralRandomRange_reduceSpeed;

        /// <summary>One of these in place of the bullet above.</summary>
        public RandomBulletConfig[] randomBullets = [];
    }

    /// <summary>The weight is percent.</summary>
    public record struct RandomBulletConfig(string createBullet_configName, int ratio);

    /// <summary>A range with both its ends.</summary>
    public record struct Vector2Type(int min, int max)
    {
        public readonly bool isInRange(int q) => min <= q && q <= max;
    }

    public enum FindAroundPointType
    {
        /// <summary>Where a walk from the centre leads.</summary>
        byCanMove = 0,
        byCanStand = 1,
    }

    public enum Excute_handSkill_type
    {
        ChangeSkill = 0,
        ChangeSkillEnableState = 1,
        handCd = 2,
        directAllow = 3,
        handMaxCd = 4,
    }

    public enum handSkillButtonType
    {
        muteButton = 0,
        directEnableButton = 1,
        changeLeftCd = 2,
        changeMaxCd = 3,
    }

    public enum changeModelType
    {
        begin = 0,
        end = 1,
    }
}
