using System.Numerics;
using System.Text.Json.Serialization;
using Skarn.Sim;

namespace Skarn.Client;

/// <summary>One skill button: its stick, its icon, the skill on it and whether that can be used. What a press does says <see cref="MoveButtonInputUseSkill"/>.</summary>
public sealed class SkillButton : Component
{
    /// <summary>Why the skill cannot be used now.</summary>
    public enum CanUseSkillType { none, inCd, replaceModelState, cantUseSkillState, enableStateSelf, enableStateOther, count }

    /// <summary>Why the button is off.</summary>
    public enum DisableType { battleCountDown, replaceModelState, cantUseSkillState, changeSkillError, disableOther, count }

    readonly bool[] cantUseSkillArray = new bool[(int)CanUseSkillType.count];
    readonly bool[] disableStateArray = new bool[(int)DisableType.count];
    MoveButtonInputUseSkill? moveButtonInputUseSkill;
    bool lastCanUseSkill, inBattleCountDown, followsSp;
    int spCost;

    public JoyStick m_joystick = null!;
    public ExIcon m_icon = null!;

    /// <summary>Which of the hero's skills is on it.</summary>
    public RoleSkillConfig.UIBulletID UI_ID;
    public EventList<SkillButton> onBeginUse = new();
    public EventList<SkillButton> onEndUse = new();
    public EventList<SkillButton> onGiveUp = new();
    public EventList onSpMax = new();
    public EventList onSpNotMax = new();

    public event Action? onInputBegin;
    public event Action? onInputProcess;

    /// <summary>With whether the button is not disabled.</summary>
    public event Action<bool>? onInputEnd;
    public event Action? onTryUseCache;

    /// <summary>A press has begun and not yet ended.</summary>
    [JsonIgnore] public bool inputBegin { get; set; }

    public SkillConfig? skill { get; private set; }
    public int skillID { get; private set; } = -1;
    public bool empty => skill == null;
    public bool getDisable => disableStateArray.Contains(true);
    public bool getCanUseSkill => !cantUseSkillArray.Contains(true);
    public bool isDraging => m_joystick.isDraging;
    public bool hasDraging => m_joystick.hasDraging;
    public Vector2 direction => m_joystick.dragValue;
    public Vector3 directionWord => new(direction.X, 0, direction.Y);
    public Image? iconImage => m_icon.m_iconImage;
    [JsonIgnore] public bool iconActive { set => iconImage?.Node.Active = value; }
    [JsonIgnore] public bool onceDump { set => m_joystick.onceDump = value; }

    [JsonIgnore]
    public bool disable
    {
        set
        {
            if (empty || m_icon.disable == value) return;
            m_icon.disable = value;
            IsCanDrag(!value);
        }
    }

    protected override void OnStarted()
    {
        moveButtonInputUseSkill = Get<MoveButtonInputUseSkill>();
        m_joystick.onDragBegin += BeginUse;
        m_joystick.onDrag += _ => onInputProcess?.Invoke();
        m_joystick.onDragEnd += EndUse;
        CheckIsCanDrag();
        Array.Clear(cantUseSkillArray);
        Array.Clear(disableStateArray);
        inBattleCountDown = MatchTime.currentTime < MatchTime.waitTime;
        if (inBattleCountDown) WaitForBattle();
    }

    protected override void OnDestroyed()
    {
        PlayerSpManager.OnSpMaxEvent -= OnSpMax;
        PlayerSpManager.OnSpNotMaxEvent -= OnSpNotMax;
    }

    void WaitForBattle()
    {
        SetDisableState(DisableType.battleCountDown, true);
        IsCanDrag(false);
    }

    protected override void OnAfterFrame()
    {
        if (SimClient.Instance?.mainPlayer == null) return;
        if (inBattleCountDown)
        {
            inBattleCountDown = MatchTime.currentTime < MatchTime.waitTime;
            if (inBattleCountDown)
            {
                WaitForBattle();
            }
            else
            {
                SetDisableState(DisableType.battleCountDown, false);
                IsCanDrag(true);
                lastCanUseSkill = false;
            }
        }
        var usable = CheckIsCanDrag();
        if (inBattleCountDown) return;
        if (usable && isDraging) BeginUse();
        else if (usable) onTryUseCache?.Invoke();
        else if (isDraging) onEndUse.Raise(this);
    }

    // ---- a press

    void BeginUse()
    {
        if (inputBegin) return;
        // First: where it finds that the skill is back, it forgets the press, which would begin twice.
        var usable = !inBattleCountDown && CheckIsCanDrag();
        inputBegin = true;
        if (!usable) return;
        m_icon.clickEffect = true;
        onBeginUse.Raise(this);
        onInputBegin?.Invoke();
    }

    void EndUse()
    {
        inputBegin = false;
        m_icon.clickEffect = false;
        onEndUse.Raise(this);
        onInputEnd?.Invoke(!getDisable);
    }

    public void GiveUp() => onGiveUp.Raise(this);
    public void TryUseCacheSkill() => onTryUseCache?.Invoke();

    // ---- whether the skill can be used

    /// <summary>Whether the skill can be used now. Shows it too.</summary>
    public bool CheckIsCanDrag()
    {
        if (empty) return Refuse(CanUseSkillType.none, hide: false);
        if (moveButtonInputUseSkill is not { } input) return Refuse(CanUseSkillType.none);
        SetCanUseSkill(CanUseSkillType.none, false);
        if (!input.RefreshSkillReplaceModelState()) return Refuse(CanUseSkillType.replaceModelState);
        SetCanUseSkill(CanUseSkillType.replaceModelState, false);
        if (!input.RefreshCantUseSkillState()) return Refuse(CanUseSkillType.cantUseSkillState);
        SetCanUseSkill(CanUseSkillType.cantUseSkillState, false);
        if (!input.RefreshEnableStateSelf()) return Refuse(CanUseSkillType.enableStateSelf);
        SetCanUseSkill(CanUseSkillType.enableStateSelf, false);

        if (SimClient.Instance?.mainPlayer is { } player)
        {
            var row = player.FindRecordRow(Rec.skillRec, (int)SkillRecCol.skillId, skillID);
            if (row >= 0 && !input.RefreshEnableStateOther((int)player.QueryRecordGridValue(Rec.skillRec, row, (int)SkillRecCol.enableCount)))
                return Refuse(CanUseSkillType.enableStateOther);
            var count = player.FindRecordRow(Rec.skillCountRec, (int)SkillCountRecCol.skillId, skillID);
            if (count >= 0 && (int)player.QueryRecordGridValue(Rec.skillCountRec, count, (int)SkillCountRecCol.stored) < 1) return false;
        }
        SetCanUseSkill(CanUseSkillType.enableStateOther, false);
        if (input.waitsForAnother) return Refuse(CanUseSkillType.enableStateOther);
        if (InCD()) return Refuse(CanUseSkillType.inCd);
        SetCanUseSkill(CanUseSkillType.inCd, false);
        m_joystick.SetDragVisible(isDraging);
        // A stick that was held until now starts a press.
        if (!lastCanUseSkill) inputBegin = false;
        return lastCanUseSkill = true;
    }

    bool Refuse(CanUseSkillType reason, bool hide = true)
    {
        SetCanUseSkill(reason, true);
        if (!hide) return false;
        m_joystick.SetDragVisible(false);
        return lastCanUseSkill = false;
    }

    public void SetCanUseSkill(CanUseSkillType canUseSkillType, bool cantUse)
    {
        cantUseSkillArray[(int)canUseSkillType] = cantUse;
        IsCanDrag(UI_ID == RoleSkillConfig.UIBulletID.skillAttack || getCanUseSkill);
    }

    public void SetDisableState(DisableType disableType, bool disable)
    {
        disableStateArray[(int)disableType] = disable;
        this.disable = getDisable;
    }

    public void IsCanDrag(bool isCanDrag) => m_joystick.isCanDrag = isCanDrag && !inBattleCountDown && skill is not { aimAllowDrag: false };

    // ---- the skill

    public void BindSkill(int skillID)
    {
        skill = SkillConfigDict.current?.GetSkill(skillID);
        this.skillID = skillID;
        CheckIsCanDrag();
        if (skill == null) return;
        m_icon.empty = false;
        m_icon.icon = skill.buttonIcon ?? skill.baseIcon;
        m_joystick.dumpRadius = skill.joyStickDumpRadius;
        spCost = skill.config is { skillCost: RoleSkillConfig.SkillCost.Sp } rules ? rules.skillCostValue : 0;
        m_icon.iconImageDarkening = IsSpShort;
        if (spCost == 0 || followsSp) return;
        followsSp = true;
        PlayerSpManager.OnSpMaxEvent += OnSpMax;
        PlayerSpManager.OnSpNotMaxEvent += OnSpNotMax;
    }

    bool IsSpShort => spCost > 0 && SimClient.Instance?.mainPlayer is { } player && (int)player.QueryAttr(Attr.sp) < spCost;

    void OnSpMax()
    {
        onSpMax.Raise();
        m_icon.iconImageDarkening = false;
        if (inputBegin) m_icon.clickEffect = true;
    }

    void OnSpNotMax()
    {
        onSpNotMax.Raise();
        m_icon.iconImageDarkening = IsSpShort;
    }

    // ---- its cool-down

    /// <summary>The row of its cool-down, which it may share with others; -1 without one.</summary>
    internal int FindCooldown(ClientObject player) =>
        player.FindRecordRow(Rec.cooldownRec, (int)CooldownRecCol.id, skill?.config is { group: not -1 } rules ? rules.group : skillID);

    /// <summary>Also when nobody knows.</summary>
    public bool InCD()
    {
        if (SimClient.Instance?.mainPlayer is not { } player || !SimClientManager.HasInstance() || empty) return true;
        var row = FindCooldown(player);
        return row >= 0 && Cell(CooldownRecCol.startTick) + Cell(CooldownRecCol.length) > SimClientNetManager.Instance.simTick;

        int Cell(CooldownRecCol col) => (int)player.QueryRecordGridValue(Rec.cooldownRec, row, (int)col);
    }

    /// <summary>Its length and when it began, in milliseconds.</summary>
    public void StartCooldown(float time, float cur)
    {
        if (time >= 10 && !empty) m_icon.StartCooldown(time / 1000, cur / 1000);
    }

    public void StopCooldown()
    {
        if (!empty) m_icon.StopCooldown();
    }
}
