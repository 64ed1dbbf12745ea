using Skarn.Sim;

namespace Skarn.Client;

// Which skill the button has. The simulation decides it, and how long it cools down and how often it is there.
public sealed partial class MoveButtonInputUseSkill
{
    /// <summary>Seconds between two looks at a cool-down.</summary>
    const float WatchTime = 0.05f;

    /// <summary>Milliseconds: shown while the simulation keeps the skill off.</summary>
    const int EndlessCooldown = 1_000_000_000;

    /// <summary>Uses that are left of a skill that costs them.</summary>
    public int skillCount { get; private set; } = 1;

    public event Action<SkillConfig>? skillChange;
    public event Action? skillCountChange;

    // ---- the player

    void FollowMainPlayer()
    {
        // Outside a battle the buttons can only be looked at.
        if (!SimClientManager.HasInstance()) return;
        SimClientNetManager.Instance.OnSimClientObjCreate += OnObjectCreate;
        SimClientNetManager.Instance.OnSimClientObjRemove += OnObjectRemove;
        if (SimClient.Instance?.mainPlayer is { } player) Attach(player);
    }

    void UnfollowMainPlayer()
    {
        Detach();
        if (!Application.IsRunning || !SimClientNetManager.HasInstance()) return;
        SimClientNetManager.Instance.OnSimClientObjCreate -= OnObjectCreate;
        SimClientNetManager.Instance.OnSimClientObjRemove -= OnObjectRemove;
    }

    void OnObjectCreate(ClientObject obj)
    {
        if (obj == SimClient.Instance?.mainPlayer) Attach(obj);
    }

    void OnObjectRemove(ClientObject obj)
    {
        if (obj == mainRole) Detach();
    }

    void Attach(ClientObject player)
    {
        Detach();
        mainRole = player;
        player.AddAttrCallback(Attr.replaceModel, OnReplaceModel);
        player.AddAttrCallback(Attr.cantUseSkill, OnCantUseSkill);
        player.AddAttrCallback(Attr.autoSkillId, OnAutoSkillId);
        player.AddRecordCallback(Rec.skillRec, OnSkillRecCallback);
        player.AddRecordCallback(Rec.skillCountRec, OnSkillCountRecCallback);
        player.AddRecordCallback(Rec.cooldownRec, OnCooldownRecCallback);
        RefreshSelfButton();
        RefreshReasons();
    }

    void Detach()
    {
        if (mainRole is not { } player) return;
        player.RemoveAttrCallback(Attr.replaceModel, OnReplaceModel);
        player.RemoveAttrCallback(Attr.cantUseSkill, OnCantUseSkill);
        player.RemoveAttrCallback(Attr.autoSkillId, OnAutoSkillId);
        player.RemoveRecordCallback(Rec.skillRec, OnSkillRecCallback);
        player.RemoveRecordCallback(Rec.skillCountRec, OnSkillCountRecCallback);
        player.RemoveRecordCallback(Rec.cooldownRec, OnCooldownRecCallback);
        mainRole = null;
    }

    // ---- the skill

    void RefreshSelfButton()
    {
        if (skillButton == null || mainRole == null) return;
        var row = mainRole.FindRecordRow(Rec.skillRec, (int)SkillRecCol.uiPos, (int)skillButton.UI_ID);
        if (row < 0) return;
        var skillId = (int)mainRole.QueryRecordGridValue(Rec.skillRec, row, (int)SkillRecCol.skillId);
        var count = FindCount(skillId);
        if (count < 0 || GetCount(count) >= 1) DealSkillChange(skillId);
    }

    int FindCount(int skillId) => mainRole!.FindRecordRow(Rec.skillCountRec, (int)SkillCountRecCol.skillId, skillId);

    int GetCount(int row) => (int)mainRole!.QueryRecordGridValue(Rec.skillCountRec, row, (int)SkillCountRecCol.stored);

    void DealSkillChange(int targetSkillId)
    {
        if (targetSkillId < 0 || skillButton == null || mainRole == null) return;
        BreakShownSkill();
        skillButton.BindSkill(targetSkillId);
        if (skillButton.skill is not { } skill)
        {
            Logger.Error("技能配置没有加载成功就开始刷新技能了！！！！");
            return;
        }
        skillButton.SetDisableState(SkillButton.DisableType.changeSkillError, false);
        skillButton.IsCanDrag(skill.aimAllowDrag);
        aimModeDynamic = AimModeKey is { } key && skill.replaceAimModeEnable && SettingsStore.Current.Has(key) ? (AimMode)SettingsStore.Current.GetInt(key) : skill.aimMode;
        ShowCooldownOfSkill();
        // An aim with the former skill ends too where the new one goes off at the touch.
        if (aimModeDynamic != AimMode.auto || s_aiming == this)
        {
            StopAutoCharge();
            SkillButtonPressEnd(false);
        }
        RefreshReasons();
        skillButton.inputBegin = false;
        skillButton.onceDump = skill.onceDump;
        // The row may be older than the skill on the button, and the last skill's uses do not count for this one.
        skillCount = FindCount(targetSkillId) is >= 0 and var row ? GetCount(row) : 1;
        skillChange?.Invoke(skill);
        skillCountChange?.Invoke();
    }

    void OnSkillRecCallback(RecordOpPara change)
    {
        switch (change)
        {
            case RecordAddRowCallbackPara added when IsOwn(added.rowValues.GetInt32((int)SkillRecCol.uiPos)):
                DealSkillChange(added.rowValues.GetInt32((int)SkillRecCol.skillId));
                break;
            case RecordUpdateRowCallbackPara updated when IsOwn(updated.newValue.GetInt32((int)SkillRecCol.uiPos)):
                DealSkillChange(updated.newValue.GetInt32((int)SkillRecCol.skillId));
                break;
            case RecordUpdateGridCallbackPara cell when IsOwn((int)mainRole!.QueryRecordGridValue(Rec.skillRec, cell.row, (int)SkillRecCol.uiPos)):
                OnSkillCell(cell);
                break;
        }

        bool IsOwn(int uiPos) => uiPos == (int)skillButton!.UI_ID;
    }

    void OnSkillCell(RecordUpdateGridCallbackPara cell)
    {
        var value = (int)cell.newValue;
        switch ((SkillRecCol)cell.col)
        {
            case SkillRecCol.skillId:
                DealSkillChange(value);
                break;
            case SkillRecCol.enableCount:
                RefreshEnableStateOther(value);
                break;
            case SkillRecCol.enableState when (int)mainRole!.QueryRecordGridValue(Rec.skillRec, cell.row, (int)SkillRecCol.skillId) == skillButton!.skillID:
                if (value >= 1) skillButton.StopCooldown();
                else if (aimModeDynamic != AimMode.auto) skillButton.StartCooldown(EndlessCooldown, SimClientNetManager.Instance.simTick);
                break;
        }
    }

    /// <summary>The row that is new, or has changed in one of these columns; -1 for any other change.</summary>
    static int ChangedRow(RecordOpPara change, int firstColumn, int lastColumn) => change switch
    {
        RecordAddRowCallbackPara added => added.row,
        RecordUpdateRowCallbackPara updated => updated.row,
        RecordUpdateGridCallbackPara cell when cell.col >= firstColumn && cell.col <= lastColumn => cell.row,
        _ => -1,
    };

    // ---- its cool-down

    void ShowCooldownOfSkill()
    {
        var row = skillButton!.FindCooldown(mainRole!);
        if (row >= 0 && GetCooldown(row) is var (start, length) && IsRunning(start, length)) DealCooldown(start, length);
        else StopCooldown();
    }

    (int Start, int Length) GetCooldown(int row) =>
        ((int)mainRole!.QueryRecordGridValue(Rec.cooldownRec, row, (int)CooldownRecCol.startTick), (int)mainRole.QueryRecordGridValue(Rec.cooldownRec, row, (int)CooldownRecCol.length));

    static bool IsRunning(int start, int length) => start + length - SimClientNetManager.Instance.simTick >= 1;

    void StopCooldown()
    {
        if (skillButton!.UI_ID != RoleSkillConfig.UIBulletID.skillAttack) skillButton.StopCooldown();
        m_cooldownWatch?.Stop();
    }

    void DealCooldown(int startTime, int cooldownTime)
    {
        m_cooldownWatch?.Stop();
        var running = IsRunning(startTime, cooldownTime);
        if (running) skillButton!.StartCooldown(cooldownTime, startTime);
        else skillButton!.StopCooldown();
        skillButton.SetCanUseSkill(SkillButton.CanUseSkillType.inCd, running);
        m_cooldownWatch = StartRoutine(WatchCooldown());
    }

    Steps WatchCooldown()
    {
        do yield return Wait.Seconds(WatchTime);
        while (skillButton!.InCD());
        skillButton.SetCanUseSkill(SkillButton.CanUseSkillType.inCd, false);
    }

    void OnCooldownRecCallback(RecordOpPara change)
    {
        if (skillButton is not { empty: false }) return;
        var row = ChangedRow(change, (int)CooldownRecCol.startTick, (int)CooldownRecCol.length);
        if (row < 0) return;
        if (skillButton.skill!.config == null)
        {
            Logger.Error("OnCooldownRecCallback failed, no skill config, skillid:" + skillButton.skillID);
            return;
        }
        if (row != skillButton.FindCooldown(mainRole!)) return;
        var (start, length) = GetCooldown(row);
        DealCooldown(start, length);
    }

    // ---- its uses

    void OnSkillCountRecCallback(RecordOpPara change)
    {
        if (skillButton?.skill?.config is not { skillCost: RoleSkillConfig.SkillCost.Count }) return;
        var row = ChangedRow(change, (int)SkillCountRecCol.stored, (int)SkillCountRecCol.stored);
        if (row < 0 || row != FindCount(skillButton.skillID)) return;
        skillCount = GetCount(row);
        skillCountChange?.Invoke();
        RefreshReasons();
    }
}
