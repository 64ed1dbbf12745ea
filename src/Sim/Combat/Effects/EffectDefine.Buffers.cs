namespace Skarn.Sim;

/// <summary>Buffers, sp, shields, sight and experience.</summary>
public abstract partial class EffectDefine
{
    public handleBuff_OpType handleBuff_opType;
    public string handleBuff_buffID = "";

    /// <summary>Stacks; below 1 counts as 1.</summary>
    public int handleBuff_amount;

    // The buffer goes to who killed or hurt the target last.
    public bool handleBuff_addLastKiller;
    public bool handleBuff_addLastDamager;

    // Buffers for who stands near the target, and for the target itself when it finds somebody.
    public RelationType checkPlayerAddBuf_Relation;
    public int checkPlayerAddBuf_Range;
    public int checkPlayerAddBuf_MaxCheckerCount = 1;
    public string checkPlayerAddBuf_Self = "";
    public string[] checkPlayerAddBuf_SelfIfMan = [];
    public string[] checkPlayerAddBuf_SelfIfWoman = [];
    public bool checkPlayerAddBuf_NeedRemoveSelf;
    public bool checkPlayerAddBuf_CheckTraceMove;
    public bool checkPlayerAddBuf_IncludeNpc = true;
    public bool checkPlayerAddBuf_OnlyCheckFront;
    public string[] checkPlayerAddBuf_Checker = [];
    public string[] checkPlayerAddBuf_CheckerMan = [];
    public string[] checkPlayerAddBuf_CheckerWoman = [];

    /// <summary>Buffers with any of these tags end.</summary>
    public SimBufferConfig.BufferTag clearBuffer_bufferTag;
    public SimBufferConfig.BufferTag[] clearBuffer_buffTagList = [];

    public int changeSp_value;
    public bool changeSp_ignoreLimit;
    public spOverChargeType spOverChargeType_;

    /// <summary>Percent of the maximum sp.</summary>
    public int spOverCharge_MulPercent = 200;

    public int shieldValue;

    /// <summary>Percent of the maximum hp.</summary>
    public int shieldMulValue;

    /// <summary>Percent of the prop score that the target carries.</summary>
    public int stealExp_expMul;
    public int stealExp_value;

    public enum handleBuff_OpType
    {
        add = 0,
        remove = 1,
    }

    public enum spOverChargeType
    {
        add = 0,
        set = 1,
    }

    void Excute_handleBuff(ObjectID source, ObjectID target, Point3? pos, ObjectID? bulletObj)
    {
        if (!Engine.ExistsSimObject(target)) return;
        var holder = handleBuff_addLastKiller ? Engine.GetObject(target, Attr.lastKiller)
            : handleBuff_addLastDamager ? Engine.GetObject(target, Attr.lastDamager)
            : target;
        if (!Engine.ExistsRecord(holder, Rec.bufferRec)) return;
        switch (handleBuff_opType)
        {
            case handleBuff_OpType.remove:
                BufferManage.Instance.RemoveBuffer(holder, handleBuff_buffID);
                break;
            case handleBuff_OpType.add:
                var data = new BufferManage.buffData { skillSelectPos = pos ?? Point3.Zero, bulletObj = bulletObj ?? ObjectID.Null };
                BufferManage.Instance.AddBuffer(holder, source, handleBuff_buffID, Math.Max(handleBuff_amount, 1), data);
                break;
        }
    }

    static void AddBuffers(ObjectID target, ObjectID sender, IReadOnlyList<string> bufferIds)
    {
        // By index: what a buffer starts may change the list.
        for (var i = 0; i < bufferIds.Count; i++) BufferManage.Instance.AddBuffer(target, sender, bufferIds[i]);
    }

    void Excute_checkPlayerAddBuf(ObjectID source, ObjectID target, int? buffUid)
    {
        var types = checkPlayerAddBuf_IncludeNpc ? SimObjectType.player | SimObjectType.npc : SimObjectType.player;
        if (Engine.GetRangeObject(target, checkPlayerAddBuf_Range, (int)types) is not { Count: > 0 } objects) return;

        var position = Engine.GetPosition(target);
        var angle = Engine.GetTargetAngle(target);
        var (count, foundMan, foundWoman) = (0, false, false);
        foreach (var obj in objects)
        {
            var logicType = Engine.GetLogicType(obj);
            if (logicType is not (LogicType.player or LogicType.liveItem) || !Engine.GetBool(obj, Attr.alive)) continue;
            if (count >= checkPlayerAddBuf_MaxCheckerCount) break;
            if (!CanBeChecked(target, position, angle, obj)) continue;

            AddBuffers(obj, source, checkPlayerAddBuf_Checker);
            if (logicType == LogicType.player)
            {
                switch ((SimRoleConfig.SpecialProp.Gender)Engine.GetInt(obj, Attr.gender))
                {
                    case SimRoleConfig.SpecialProp.Gender.Man:
                        AddBuffers(obj, source, checkPlayerAddBuf_CheckerMan);
                        foundMan = true;
                        break;
                    case SimRoleConfig.SpecialProp.Gender.Woman:
                        AddBuffers(obj, source, checkPlayerAddBuf_CheckerWoman);
                        foundWoman = true;
                        break;
                }
            }
            count++;
        }
        if (count == 0) return;

        if (checkPlayerAddBuf_NeedRemoveSelf && buffUid is { } uid) BufferManage.Instance.RemoveBuffer(target, uid);
        if (checkPlayerAddBuf_Self != "") BufferManage.Instance.AddBuffer(target, source, checkPlayerAddBuf_Self);
        if (foundMan) AddBuffers(target, source, checkPlayerAddBuf_SelfIfMan);
        if (foundWoman) AddBuffers(target, source, checkPlayerAddBuf_SelfIfWoman);
    }

    bool CanBeChecked(ObjectID target, Point3 from, int angle, ObjectID obj)
    {
        if (!RelationManager.Check(target, obj, checkPlayerAddBuf_Relation)) return false;
        var to = Engine.GetPosition(obj);
        if (checkPlayerAddBuf_OnlyCheckFront && !Angle.isInMyFront(angle, from.x, from.z, to.x, to.z)) return false;
        return !checkPlayerAddBuf_CheckTraceMove
            || Engine.TraceMove(10, from.x, from.y, from.z, to.x, to.y, to.z) && Engine.TraceDynamicObstacle(from.x, from.z, to.x, to.z, needGetArrivePos: false, out _);
    }

    void Excute_clearBuffer(ObjectID target)
    {
        if (Engine.ExistsRecord(target, Rec.bufferRec)) BufferManage.Instance.RemoveBufferWithTag(target, clearBuffer_bufferTag);
    }

    void Excute_changeSp(ObjectID source, ObjectID target)
    {
        if (changeSp_value > 0) FightManager.AddSp(target, source, changeSp_value, checkLimit: !changeSp_ignoreLimit);
        if (changeSp_value < 0) FightManager.CostSp(target, source, -changeSp_value);
    }

    /// <summary>May lead beyond the maximum.</summary>
    void Excute_spOverCharge(ObjectID target)
    {
        var sp = spOverCharge_MulPercent * Engine.GetInt(target, Attr.maxSp) / 100;
        switch (spOverChargeType_)
        {
            case spOverChargeType.add: Engine.AddToAttr(target, Attr.sp, sp); break;
            case spOverChargeType.set: Engine.SetAttr(target, Attr.sp, sp); break;
        }
    }

    void Excute_handShield(ObjectID source, ObjectID target, int? buffKey)
    {
        if (buffKey is { } key) FightManager.AddShield(target, key, shieldValue, shieldMulValue);
        else Engine.logger.Error($"不要在buff效果外的地方调用handShield,source:{source},target:{target}");
    }

    /// <summary>Lets the source, which must be a player, see the target while that is invisible.</summary>
    void Excute_canBeOwnerSee(ObjectID source, ObjectID target, bool isRecover)
    {
        if (!Engine.ExistsRecord(target, Rec.canBeSeeRec) || !Engine.ExistsAttr(source, Attr.index)) return;
        var index = Engine.GetInt(source, Attr.index);
        var row = Engine.FindRecordRow(target, Rec.canBeSeeRec, 0, index);
        if (isRecover && row >= 0) Engine.RemoveRecordRow(target, Rec.canBeSeeRec, row);
        if (!isRecover && row < 0) Engine.AddRecordRow(target, Rec.canBeSeeRec, index);
    }

    void Excute_stealExp(ObjectID source, ObjectID target)
    {
        if (!Engine.ExistsAttr(target, Attr.playerExp)) return;
        var carried = Engine.GetInt(target, Attr.propItem);
        if (carried <= 0) return;

        var share = carried * stealExp_expMul;
        var gain = share / 100 + (share % 100 == 0 ? 0 : 1) + stealExp_value;
        var taken = Math.Min(gain, carried);
        var upgrades = Module<PlayerUpgradeManager>();
        upgrades.AddExp(source, gain);
        Engine.SetAttr(target, Attr.propItem, carried - taken);
        upgrades.DecExp(target, taken);
    }
}
