namespace Skarn.Sim;

/// <summary>
/// The players' skills. This file holds which skills they have and whether those are enabled; how one is used stands in <c>SkillManager.Use.cs</c>,
/// changes of cooldowns in <c>SkillManager.Cooldowns.cs</c>.
/// </summary>
public sealed partial class SkillManager : ISimLogic
{
    /// <summary>The flag that makes a skill free to use.</summary>
    public const string DirectAllow = "directAllow";

    /// <summary>The flag of skills that cost sp: whether the player has enough.</summary>
    const string SpEnable = "SpEnable";

    // Below them the entries of DictionaryUtility take off a skill's handlers.
    const string AutoUseKey = "skill";
    const string EnableKey = "skillEnableSelf";

    /// <summary>Skills without a button of their own have their id + this in its place.</summary>
    const int FirstFreeUiPos = 100;

    public static SkillManager Instance => Module<SkillManager>();

    BattleManage mBattleManage = null!;
    BufferManage mBufferManage = null!;
    SkillCountManager mSkillCountManager = null!;
    CooldownManager mCooldownManager = null!;

    /// <summary>By player and skill: the named flags that enable the skill together.</summary>
    readonly Dictionary<DicKey<ObjectID, int>, OrderedDictionary<string, bool>> dictionarySkillEnableStataSelf = [];

    public override bool Init()
    {
        DictionaryUtility.Clear();
        mBattleManage = Module<BattleManage>();
        mBufferManage = Module<BufferManage>();
        mSkillCountManager = Module<SkillCountManager>();
        mCooldownManager = Module<CooldownManager>();
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnCreate);
        return true;
    }

    public override bool Shut()
    {
        DictionaryUtility.Clear();
        return true;
    }

    /// <summary>A row of "skillRec" as it was when it was looked up.</summary>
    readonly record struct Slot(int row, int skillId, int uiPos, int chargeBeginTick, int enableCount, int enableState, int cdPercent, int cdFixed);

    static Slot? FindSlot(ObjectID player, SkillRecCol col, int value)
    {
        var skills = Engine.GetRecord(player, Rec.skillRec);
        return skills.isNull || skills.FindRow((int)col, value) is not (>= 0 and var row) ? null : ReadSlot(skills.GetRowValues(row)!, row);
    }

    static Slot ReadSlot(VarList values, int row)
    {
        return new(row, Cell(SkillRecCol.skillId), Cell(SkillRecCol.uiPos), Cell(SkillRecCol.chargeBeginTick), Cell(SkillRecCol.enableCount),
            Cell(SkillRecCol.enableState), Cell(SkillRecCol.cdPercent), Cell(SkillRecCol.cdFixed));

        int Cell(SkillRecCol col) => values.GetInt32((int)col);
    }

    static void SetSlot(ObjectID player, Slot slot, SkillRecCol col, int value) => Engine.SetRecordGrid(player, Rec.skillRec, slot.row, (int)col, value);

    void OnCreate(object? sender, SimObjectEventArgs e)
    {
        if (Config.GetRoleConfig(e.objId) is not { skillList: var skills }) return;
        for (var i = 0; i < skills.GetLength(0); i++) AddSkillWithUiPos(skills[i, 0], e.objId, skills[i, 1]);
    }

    /// <summary>Gives the role a skill at the button, or, when that is 0 or less, at one of the skill's own.</summary>
    public void AddSkillWithSkillName(string skillName, ObjectID roleInsId, int uiPosWhenNewSkill)
    {
        var skillId = Config.GetSkillIdByName(skillName);
        if (skillId >= 0) AddSkill(skillId, roleInsId, FindSlot(roleInsId, SkillRecCol.skillId, skillId), uiPosWhenNewSkill);
    }

    void AddSkillWithUiPos(int skillIdTarget, ObjectID roleInsId, int uiPos) =>
        AddSkill(skillIdTarget, roleInsId, FindSlot(roleInsId, SkillRecCol.uiPos, uiPos), uiPos);

    /// <summary>Puts the skill into a slot that is there, or into a new one. A slot keeps what its cooldowns have gained or lost.</summary>
    void AddSkill(int skillIdTarget, ObjectID roleInsId, Slot? found, int uiPosWhenNewSkill)
    {
        if (skillIdTarget < 0 || skillIdTarget >= Config.skillConfigs.Count)
        {
            Engine.logger.Error("添加技能失败!!数组越界，技能不存在！ " + skillIdTarget);
            return;
        }
        var config = Config.skillConfigs[skillIdTarget];
        var uiPos = uiPosWhenNewSkill > 0 ? uiPosWhenNewSkill : skillIdTarget + FirstFreeUiPos;

        var slot = found ?? new(Engine.AddRecordRow(roleInsId, Rec.skillRec, -1, uiPos, -1, 1, 1, 0, 0), -1, uiPos, -1, 1, 1, 0, 0);
        if (slot.skillId != skillIdTarget)
        {
            InitSkill(roleInsId, skillIdTarget, config);
            Engine.SetRecordRow(roleInsId, Rec.skillRec, slot.row, skillIdTarget, uiPos, -1, 1, 1, slot.cdPercent, slot.cdFixed);
        }
        if (config.skillCost == RoleSkillConfig.SkillCost.Count) mSkillCountManager.IncSkillCount(roleInsId, skillIdTarget, 1);
        Engine.CommandToObject(SimCommand.addSkill.Create(roleInsId, skillIdTarget, uiPos));
    }

    /// <summary>Sets up what the skill does by itself: its use on events, and its enabling by sp.</summary>
    void InitSkill(ObjectID roleInsId, int skillIdTarget, RoleSkillConfig config)
    {
        foreach (var autoUse in config.autoUseEvents)
            autoUse.Init(new(roleInsId, AutoUseKey, skillIdTarget), roleInsId, roleInsId, ObjectID.Null, _ => UseSkill(skillIdTarget, roleInsId, Release, [new() { target = roleInsId }], atOnce: true));

        if (config.skillCost != RoleSkillConfig.SkillCost.Sp) return;
        EnableBySp(Engine.GetInt(roleInsId, Attr.sp));
        Engine.AddAttrCallback(roleInsId, Attr.sp, OnSpChange);
        DictionaryUtility.dictionaryFunc3_eventConditionUnRegs[new(roleInsId, EnableKey, skillIdTarget)] = () => Engine.RemoveAttrCallback(roleInsId, Attr.sp, OnSpChange);

        void OnSpChange(AttrCallbackPara para) => EnableBySp((int)para.newValue);
        void EnableBySp(int sp) => ChangeSkillStateSelf(roleInsId, skillIdTarget, SpEnable, sp >= config.skillCostValue);
    }

    static void ShutSkill(int skillID, ObjectID roleInsId)
    {
        OnEventCondition.Shut(new(roleInsId, AutoUseKey, skillID));
        OnEventCondition.Shut(new(roleInsId, EnableKey, skillID));
    }

    /// <summary>Puts another skill at the button. Who was charging there goes on with the new one.</summary>
    public void ChangeSkill(ObjectID player, int UIPos, int targetSkillId)
    {
        if (!Engine.ExistsRecord(player, Rec.skillRec)) return;
        if (FindSlot(player, SkillRecCol.uiPos, UIPos) is not { skillId: var oldSkill })
        {
            AddSkillWithUiPos(targetSkillId, player, UIPos);
            return;
        }
        var wasCharging = oldSkill == Engine.GetInt(player, Attr.curChargeSkillID);
        if (wasCharging || oldSkill == Engine.GetInt(player, Attr.autoSkillId)) BreakSkill(player);
        ShutSkill(oldSkill, player);
        AddSkillWithUiPos(targetSkillId, player, UIPos);
        if (wasCharging) UseSkill(targetSkillId, player, Press);
    }

    /// <summary>Counts the skill's enables and disables, which must pair up.</summary>
    public void ChangeSkillStateOther(ObjectID player, int targetSkillId, bool enableState) => CountEnable(player, FindSlot(player, SkillRecCol.skillId, targetSkillId), enableState);
    public void ChangeSkillStateOther(ObjectID player, RoleSkillConfig.UIBulletID targetUiPos, bool enableState) => CountEnable(player, FindSlot(player, SkillRecCol.uiPos, (int)targetUiPos), enableState);

    static void CountEnable(ObjectID player, Slot? found, bool enableState)
    {
        if (found is { } slot) SetSlot(player, slot, SkillRecCol.enableCount, slot.enableCount + (enableState ? 1 : -1));
    }

    /// <summary>Sets one of the named flags that enable a skill together; "directAllow" makes it free to use.</summary>
    public void ChangeSkillStateSelf(ObjectID player, int targetSkillId, string enableKey, bool enableState)
    {
        var key = new DicKey<ObjectID, int>(player, targetSkillId);
        if (!dictionarySkillEnableStataSelf.TryGetValue(key, out var flags)) dictionarySkillEnableStataSelf.Add(key, flags = []);
        flags[enableKey] = enableState;
        if (FindSlot(player, SkillRecCol.skillId, targetSkillId) is { } slot) SetSlot(player, slot, SkillRecCol.enableState, EnableState(flags));
    }

    public void ChangeSkillStateSelf(ObjectID player, RoleSkillConfig.UIBulletID targetUIPos, string enableKey, bool enableState)
    {
        var skillId = GetSkillIdByUIPos(player, targetUIPos);
        if (skillId >= 0) ChangeSkillStateSelf(player, skillId, enableKey, enableState);
    }

    static int EnableState(OrderedDictionary<string, bool> flags)
    {
        if (flags.GetValueOrDefault(DirectAllow)) return Free;
        foreach (var (key, enabled) in flags)
        {
            if (!enabled && key != DirectAllow) return Disabled;
        }
        return Normal;
    }

    /// <summary>The skill at that button, or -1.</summary>
    public int GetSkillID(ObjectID obj, int uiBulletID) => FindSlot(obj, SkillRecCol.uiPos, uiBulletID)?.skillId ?? -1;
    public int GetSkillIdByUIPos(ObjectID player, RoleSkillConfig.UIBulletID targetUIPos) => GetSkillID(player, (int)targetUIPos);

    public static RoleSkillConfig? GetSkillFixedConfig(int skillID)
    {
        if (skillID >= 0 && skillID < Config.skillConfigs.Count) return Config.skillConfigs[skillID];
        Engine.logger.Error("GetSkillFixedConfig Error! id: " + skillID);
        return null;
    }
}
