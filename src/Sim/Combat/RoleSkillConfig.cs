namespace Skarn.Sim;

/// <summary>One skill. Its id is its place in <see cref="ConfigManage.skillConfigs"/>. Times are milliseconds.</summary>
public sealed class RoleSkillConfig
{
    public LauchType lauchType;

    /// <summary>Also the period in which the skill repeats by itself.</summary>
    public int cdTime = 1;

    /// <summary>Skills of one group cool down together; -1: for itself. Groups and skill ids share their numbers.</summary>
    public int group = -1;

    // For bots.
    public int aiUseRange;
    public int aiUseWaitTimeMin;
    public int aiUseWaitTimeMax;
    public bool aiCantUse;

    // For the client's aiming.
    public int autoAimSetting_MaxRange = 700;
    public int autoAimSetting_SelectAngle = 30;
    public bool autoAimEnable;

    public bool cantUseByReplaceModel;

    /// <summary>A passive skill works in another model only with this buffer; empty: not at all.</summary>
    public string replaceModelCanUseBufferName = "";

    /// <summary>A use puts the player into the fight.</summary>
    public bool inFightStateIfUse = true;
    public SkillCost skillCost;

    /// <summary>Hp below 0 are percent of the maximum.</summary>
    public int skillCostValue = 1;
    public bool costCount_CdChargeCount;

    /// <summary>Most stored uses.</summary>
    public int cost_Count_MaxCount = 5;

    /// <summary>Above 0 the skill is charged from press to release, at most so long.</summary>
    public int maxChargeTime;

    /// <summary>Buffer from press to release; empty for none.</summary>
    public string buffDuringHand = "";

    /// <summary>Events on which the skill uses itself.</summary>
    public OnEventCondition[] autoUseEvents = [];
    public EffectDefineSkill[] effects = [];

    public enum SkillCost
    {
        None = 0,
        Sp = 1,
        Hp = 2,

        /// <summary>Stored uses.</summary>
        Count = 3,
    }

    /// <summary>The button of a skill. Skills without one have their id + 100 in its place.</summary>
    public enum UIBulletID
    {
        None = 0,
        skillBeidong = 1,
        skillAttack = 2,
        skill1 = 3,
        skill2 = 4,
        skill3 = 5,
        skillBig = 6,
        skillItem = 7,
    }
}
