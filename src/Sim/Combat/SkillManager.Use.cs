/*
 * Carries a skill from the player's input to its effects. BeginSkill, ExecuteSkill and
 * GiveupSkill, the repeating heartbeat and the event handlers end in UseSkill, which cancels at
 * once, or checks the use and then presses or releases. A release lets go of the skill, pays, and
 * only then runs the effects, the delayed ones through the battle's effect queue. The held skill
 * stands in the player's curChargeSkillID, the repeating one in autoSkillId with its heartbeat in
 * autoSkillHb; BreakSkill ends both.
 */
namespace Skarn.Sim;

public sealed partial class SkillManager
{
    // Charge states.
    const int Cancel = -1;
    const int Press = 0;
    const int Release = 1;

    // Enable states.
    const int Disabled = 0;
    const int Normal = 1;
    const int Free = 2;

    // What "curChargeSkillID" holds while no skill is pressed.
    const int NoSkill = -1;
    /// <summary>
    /// Negative like NoSkill, so HoldsAnother takes neither for a held skill. It stays until a
    /// press, a cancel or BreakSkill replaces it.
    /// </summary>
    const int Released = -2;

    /// <summary>Effects with a shorter delay do not wait at all.</summary>
    const int LeastDelay = 100;

    static readonly SkillTarget?[] NoTarget = [null];

    /// <summary>A charge state of -1 cancels, 0 presses, 1 releases. Entries of the targets may be absent.</summary>
    public void UseSkill(int skillID, ObjectID player, int chargeState, SkillTarget?[]? skillTarget = null) => UseSkill(skillID, player, chargeState, skillTarget, atOnce: false);

    /// <summary>With <paramref name="atOnce"/> the skill goes off without being aimed: another one that the player holds does not keep it back, and stays held.</summary>
    void UseSkill(int skillID, ObjectID player, int chargeState, SkillTarget?[]? skillTarget, bool atOnce)
    {
        if (GetSkillFixedConfig(skillID) is not { } config || !Engine.ExistsRecord(player, Rec.skillRec)) return;
        if (FindSlot(player, SkillRecCol.skillId, skillID) is not { } slot)
        {
            Engine.logger.Debug($"SkillManager.UseSkill, {skillID}, not found.");
            return;
        }
        // Comes before the checks, so that a skill which was disabled or began to cool down in the
        // meantime can still be let go.
        if (chargeState == Cancel)
        {
            CancelSkill(player, config, slot);
            return;
        }
        if (!CanPlayerUseSkill(player, skillID, atOnce) || !IsReady(player, skillID, config)) return;
        if (chargeState == Press)
        {
            PressSkill(player, skillID, config, slot);
            return;
        }
        var chargeTime = chargeState == Release ? ReleaseSkill(player, config, slot, skillTarget) : 0;
        // Pressed at tick 1000 and released at 4500, a skill with maxChargeTime 3000 gets 3000;
        // one with maxChargeTime 0 gets 0.
        chargeTime = Math.Min(chargeTime, config.maxChargeTime);
        // Only after the release: a use that cannot be paid still ends the hold and its buffer,
        // but sends no command and runs no effect.
        if (!PaySkill(player, skillID, config, slot)) return;

        Engine.CommandToObject(SimCommand.useSkill.Create(player, skillID, slot.uiPos));
        if (config.inFightStateIfUse) mBattleManage.ExitOutFightState(player);
        RunEffects(config, new(player, skillTarget is { Length: > 0 } ? skillTarget : NoTarget, skillID, chargeTime));
        Engine.SendView(SimCustomID.useSkill, skillID, slot.uiPos, player);
    }

    /// <summary>
    /// Tests neither cooldown nor cost nor enableState; UseSkill leaves those to IsReady and
    /// PaySkill.
    /// </summary>
    public bool CanPlayerUseSkill(ObjectID player, int skillID) => CanPlayerUseSkill(player, skillID, atOnce: false);

    bool CanPlayerUseSkill(ObjectID player, int skillID, bool atOnce)
    {
        if (GetSkillFixedConfig(skillID) is not { } config) return false;
        var isReplaced = Engine.GetText(player, Attr.replaceModel) != "";
        if (isReplaced && config.cantUseByReplaceModel) return false;
        if (FindSlot(player, SkillRecCol.skillId, skillID) is not { enableCount: >= 1 }) return false;
        return config.lauchType switch
        {
            LauchType.Passive => Engine.GetBool(player, Attr.alive)
                && (!isReplaced || config.replaceModelCanUseBufferName != "" && mBufferManage.ExistsBuffer(player, config.replaceModelCanUseBufferName)),
            LauchType.Active => Engine.GetInt(player, Attr.cantUseSkill) <= 0 && (atOnce || !HoldsAnother(player, skillID)),
            _ => false,
        };
    }

    /// <summary>
    /// NoSkill and Released are below 0 and hold nothing. The skill itself may be held, or its own
    /// release would be refused.
    /// </summary>
    static bool HoldsAnother(ObjectID player, int skillID) => Engine.GetInt(player, Attr.curChargeSkillID) is >= 0 and var held && held != skillID;

    /// <summary>
    /// Skills with stored uses ignore the cooldown, as PaySkill begins none for them: with a cost
    /// of 2 and 1 stored the skill is not ready. Hp and sp are not looked at here; PaySkill deals
    /// with them.
    /// </summary>
    bool IsReady(ObjectID player, int skillID, RoleSkillConfig config) => config.skillCost == RoleSkillConfig.SkillCost.Count
        ? mSkillCountManager.GetSkillCount(player, skillID) >= config.skillCostValue
        : !mCooldownManager.IsCooldown(player, CooldownId(config, skillID));

    void CancelSkill(ObjectID player, RoleSkillConfig config, Slot slot)
    {
        SetSlot(player, slot, SkillRecCol.chargeBeginTick, -1);
        SetHeldSkill(player, config, slot.skillId, NoSkill, 0);
        mBufferManage.RemoveBuffer(player, config.buffDuringHand);
    }

    void PressSkill(ObjectID player, int skillID, RoleSkillConfig config, Slot slot)
    {
        SetHeldSkill(player, config, skillID, skillID, Engine.tick);
        if (config.buffDuringHand != "") mBufferManage.AddBuffer(player, player, config.buffDuringHand);
        if (config.maxChargeTime >= 1) SetSlot(player, slot, SkillRecCol.chargeBeginTick, Engine.tick);
    }

    /// <summary>Gives the charge, and turns the player to where it aims.</summary>
    int ReleaseSkill(ObjectID player, RoleSkillConfig config, Slot slot, SkillTarget?[]? skillTarget)
    {
        SetHeldSkill(player, config, slot.skillId, Released, 0);
        if (config.buffDuringHand != "") mBufferManage.RemoveBuffer(player, config.buffDuringHand);
        var chargeTime = 0;
        if (config.maxChargeTime >= 1)
        {
            // -1 means that no press came before, as when an event uses the skill; the charge is
            // then 0.
            if (slot.chargeBeginTick != -1) chargeTime = Engine.tick - slot.chargeBeginTick;
            SetSlot(player, slot, SkillRecCol.chargeBeginTick, -1);
        }
        // Only the first target turns the player, and only if it has a position; otherwise the
        // angle stays.
        if (skillTarget is [{ pos: { } aim }, ..]) Engine.RotateTarget(player, aim, speed: 0, clientForceRotate: true);
        return chargeTime;
    }

    /// <summary>Only active skills are held. None of them lets go of another.</summary>
    static void SetHeldSkill(ObjectID player, RoleSkillConfig config, int skillID, int held, int since)
    {
        // Passive skills can go off while an active one is held, and must not overwrite it. The
        // second test matters for uses with atOnce, which pass CanPlayerUseSkill in spite of
        // another held skill.
        if (config.lauchType != LauchType.Active || HoldsAnother(player, skillID)) return;
        Engine.SetAttr(player, Attr.curChargeSkillID, held);
        Engine.SetAttr(player, Attr.curChargBeginTime, since);
    }

    /// <summary>Takes the cost and begins the cooldown. False when the skill is not used after all.</summary>
    bool PaySkill(ObjectID player, int skillID, RoleSkillConfig config, Slot slot)
    {
        if (slot.enableState == Disabled) return false;
        if (slot.enableState == Free)
        {
            mBufferManage.RemoveBufferWithTag(player, SimBufferConfig.TagMask(SimBufferConfig.BufferTag.skillSelfDirectAllow));
            return true;
        }
        if (config.skillCost == RoleSkillConfig.SkillCost.Count)
        {
            mSkillCountManager.DecSkillCount(player, skillID, config.skillCostValue);
            return true;
        }
        var isPaid = config.skillCost switch
        {
            RoleSkillConfig.SkillCost.Hp => FightManager.CostHp(player, ObjectID.Null, config.skillCostValue),
            RoleSkillConfig.SkillCost.Sp => FightManager.CostSp(player, ObjectID.Null, config.skillCostValue),
            _ => true,
        };
        // An unpaid use must not begin the cooldown, or the player would wait for a skill that did
        // not go off.
        if (!isPaid) return false;

        // Both attributes count for the skill1 button alone: with cdTime 10000, a slot without
        // changes, and -20 and -10 here, the cooldown is 7000.
        var extraPercent = slot.uiPos == (int)RoleSkillConfig.UIBulletID.skill1 ? Engine.GetInt(player, Attr.skill1CdMul) + Engine.GetInt(player, Attr.exSkill1CdMul) : 0;
        mCooldownManager.BeginCooldown(player, CooldownId(config, skillID), FullCooldown(config, slot, extraPercent));
        return true;
    }

    void RunEffects(RoleSkillConfig config, EffectDefineSkill.ExecutePara para)
    {
        foreach (var effect in config.effects)
        {
            if (effect.effectDelayTime < LeastDelay) effect.Excute(para);
            else Engine.AddHeartOnce(para.skillSource, new DelayedEffect(effect, para, mBattleManage.effectQueue).HBDelayedEffect, effect.effectDelayTime);
        }
    }

    /// <summary>Waits with the targets as they were at the use.</summary>
    sealed class DelayedEffect(EffectDefineSkill effect, EffectDefineSkill.ExecutePara para, BattleManage.EffectQueue effectQueue)
    {
        /// <summary>
        /// The fields of a SkillTarget can change after the use, so each entry is copied into a new
        /// one; absent entries stay absent. The array is not null here, since UseSkill puts
        /// NoTarget in place of a missing one.
        /// </summary>
        readonly EffectDefineSkill.ExecutePara mPara = para with
        {
            skillTarget = Array.ConvertAll(para.skillTarget!, aim => aim == null ? null : new SkillTarget { target = aim.target, pos = aim.pos }),
        };

        public void HBDelayedEffect(ObjectID player, int sepTime, VarList paras) => effectQueue.Add(effect, mPara);
    }

    // The player's input, by button.
    public void BeginSkill(ObjectID player, int pos)
    {
        if (FindSlot(player, SkillRecCol.uiPos, pos) is { } slot) UseSkill(slot.skillId, player, Press);
    }

    public void GiveupSkill(ObjectID player, int pos)
    {
        if (FindSlot(player, SkillRecCol.uiPos, pos) is not { } slot) return;
        AISkill.AimEnd(player);
        StopRepeating(player);
        Engine.SetAttr(player, Attr.autoSkillId, NoSkill);
        UseSkill(slot.skillId, player, Cancel);
    }

    /// <summary>Releases the skill. With <paramref name="auto"/> a skill without charge repeats by itself.</summary>
    public void ExecuteSkill(ObjectID player, int skillID, bool auto, SkillTarget? targets)
    {
        if (FindSlot(player, SkillRecCol.skillId, skillID) == null || GetSkillFixedConfig(skillID) is not { } config) return;
        var repeats = auto && config.maxChargeTime == 0;
        if (repeats && !BeginRepeating(player, skillID, config)) return;
        // The first use comes at once, the later ones from the heartbeat. When BeginRepeating says
        // false this line is not reached, so asking again for a skill that repeats already adds no
        // extra use.
        UseSkill(skillID, player, Release, [targets], atOnce: repeats);
        if (player == Engine.mainPlayer) Engine.SendView(SimCustomID.useSkillEnd, skillID);
    }

    /// <summary>False when the skill repeats already, or cannot.</summary>
    bool BeginRepeating(ObjectID player, int skillID, RoleSkillConfig config)
    {
        var heartBeat = Engine.GetObject(player, Attr.autoSkillHb);
        if (!heartBeat.IsNull)
        {
            if (Engine.GetInt(player, Attr.autoSkillId) == skillID) return false;
            Engine.RemoveHeartBeat(heartBeat);
        }
        Engine.SetAttr(player, Attr.autoSkillId, skillID);
        SetHeldSkill(player, config, skillID, skillID, 0);
        // cdTime is the period of the repeat; 0 counts as a missing setting, and the false keeps
        // ExecuteSkill from using the skill even once.
        if (config.cdTime == 0)
        {
            Engine.logger.Error("技能冷却时间没有配置！" + skillID);
            return false;
        }
        var paras = VarList.Of(skillID);
        // The tick at which the cooldown ends still belongs to it: a repeat just then would be refused, and the player would use the skill half as often.
        Engine.SetAttr(player, Attr.autoSkillHb, Engine.AddHeartBeat(player, HbAutoUseSkill, config.cdTime + 1, paras));
        paras.Release();
        return true;
    }

    /// <summary>
    /// Without atOnce, so an active skill's repeat is refused while the player holds another;
    /// without a target, so the player is not turned.
    /// </summary>
    void HbAutoUseSkill(ObjectID player, int sepTime, VarList paras) => UseSkill(paras.GetInt32(0), player, Release);

    /// <summary>
    /// Leaves autoSkillId to the callers. The handle must be emptied too, since BeginRepeating
    /// takes a set one for a skill that still repeats.
    /// </summary>
    static void StopRepeating(ObjectID player)
    {
        Engine.RemoveHeartBeat(Engine.GetObject(player, Attr.autoSkillHb));
        Engine.SetAttr(player, Attr.autoSkillHb, ObjectID.Null);
    }

    /// <summary>Ends what the player is charging or repeating.</summary>
    public void BreakSkill(ObjectID player)
    {
        if (!Engine.ExistsAttr(player, Attr.curChargeSkillID)) return;
        var repeated = Engine.GetInt(player, Attr.autoSkillId);
        if (repeated >= 0)
        {
            Engine.SetAttr(player, Attr.autoSkillId, NoSkill);
            UseSkill(repeated, player, Cancel);
        }
        StopRepeating(player);
        // Read only now: cancelling the repeated skill may have set it to NoSkill already, and
        // then nothing is left to do.
        switch (Engine.GetInt(player, Attr.curChargeSkillID))
        {
            case >= 0 and var held: UseSkill(held, player, Cancel); break;
            case Released: Engine.SetAttr(player, Attr.curChargeSkillID, NoSkill); break;
        }
    }

    /// <summary>For bots, which aim by turning.</summary>
    public void UseSkillToTarget(ObjectID src, ObjectID target, int skillID, int chargeState)
    {
        // Tested before AimBegin, so that a bot which may not use skills does not start to aim.
        // UseSkill gets no target, as the bot's angle carries the aim.
        if (Engine.GetInt(src, Attr.cantUseSkill) >= 1) return;
        AISkill.AimBegin(src, skillID, Engine.GetAngle(src));
        UseSkill(skillID, src, chargeState);
    }
}
