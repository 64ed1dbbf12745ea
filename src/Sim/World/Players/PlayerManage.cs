namespace Skarn.Sim;

/// <summary>
/// Keeps each player's values in step with what they are made of. This file holds what happens to a player over time, and what it collides with;
/// speed, attack and hp are worked out in <c>PlayerManage.Stats.cs</c>, and <c>PlayerManage.Footing.cs</c> keeps players on the ground.
/// </summary>
public sealed partial class PlayerManage : ISimLogic
{
    const int SpRestoreFrames = 20;

    FightManager mFightManager = null!;
    BattleManage mBattleManage = null!;
    BufferManage mBufferManage = null!;

    public override bool Init()
    {
        mFightManager = Module<FightManager>();
        mBattleManage = Module<BattleManage>();
        mBufferManage = Module<BufferManage>();
        Engine.RegEventCallback(LogicType.engine, SimEventType.onFrame, OnFrame);
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnPlayerCreate);
        Engine.RegEventCallback(LogicType.player, SimEventType.onCheckCollide, OnPlayerCheckCollide);
        Engine.RegEventCallback(LogicType.player, SimEventType.onCollide, OnPlayerCollide);
        Engine.RegEventCallback(LogicType.player, SimEventType.onMoveDistanceThresholdValue, OnPlayerMoveDistanceThresholdValue);
        return true;
    }

    void OnPlayerCreate(object? sender, SimObjectEventArgs e)
    {
        var player = e.objId;
        Engine.AddAttrCallback(player, Attr.cantUseSkill, OnPlayerCantUseSkillChanged);
        Engine.AddAttrCallback(player, Attr.cantMove, OnPlayerCantMoveChanged);
        Listen([Attr.baseSpeed, Attr.speedMul, Attr.exSpeedMul], OnPlayerSpeedChanged);
        Engine.AddAttrCallback(player, Attr.cantCollide, OnPlayerCantCollideChanged);
        Engine.AddAttrCallback(player, Attr.exMoveRecoverHpRatioMul, static para => RefreshPlayerMoveDistanceThresholdValue(para.objId));
        RefreshPlayerMoveDistanceThresholdValue(player);
        RefreshPlayerSpeed(player);

        Listen([Attr.baseAttack, Attr.damageMul, Attr.damageMul2, Attr.exAttackMul], OnPlayerAttackChanged);
        Engine.AddAttrCallback(player, Attr.playerLevel, OnPlayerLevelChanged);
        RefreshPlayerAttack(player);

        Listen([Attr.baseMaxHp, Attr.maxHpMul, Attr.exMaxHpMul], OnPlayerMaxHpChanged);
        Engine.AddAttrCallback(player, Attr.propItem, OnPlayerPropItemChanged);
        RefreshPlayerMaxHp(player);
        Engine.SetAttr(player, Attr.hp, Engine.GetInt(player, Attr.maxHp));

        Engine.AddHeartBeat(player, HBPlayerRestoreSP, Engine.frameTick * SpRestoreFrames, VarList.Empty);
        mFootings.Add(new(player, Engine.GetPosition(player)));

        void Listen(ReadOnlySpan<string> attrNames, Action<AttrCallbackPara> handler)
        {
            foreach (var attrName in attrNames) Engine.AddAttrCallback(player, attrName, handler);
        }
    }

    static void OnPlayerCantUseSkillChanged(AttrCallbackPara para)
    {
        if (!BeginsToBlock(para)) return;
        SkillManager.Instance.BreakSkill(para.objId);
        if (!Engine.GetBool(para.objId, Attr.ai)) return;
        Engine.RemoveHeartBeat(para.objId, AiStateMachine.Instance.HB_PrepareUseSkill);
        AISkill.AimEnd(para.objId);
    }

    static void OnPlayerCantMoveChanged(AttrCallbackPara para)
    {
        if (BeginsToBlock(para)) Engine.StopMove(para.objId);
    }

    static bool BeginsToBlock(AttrCallbackPara para) => (int)para.oldValue < 1 && (int)para.newValue > 0;

    /// <summary>Who can collide again may stand in somebody's place.</summary>
    static void OnPlayerCantCollideChanged(AttrCallbackPara para)
    {
        if ((int)para.newValue != 0) return;
        var player = para.objId;
        Engine.StopAt(player, Engine.GetPosition(player), Engine.GetAngle(player), clientImmediately: true, forceUpdate: true, samePosUpdate: true);
    }

    static void OnPlayerPropItemChanged(AttrCallbackPara para) => Engine.SetAttr(para.objId, Attr.propScore, Engine.GetInt(para.objId, Attr.propItem));

    /// <summary>How far the player walks for each step of healing. What jewels change of it comes after the player is created.</summary>
    static void RefreshPlayerMoveDistanceThresholdValue(ObjectID player)
    {
        var distance = Engine.GetInt(player, Attr.fatNeedMoveDistance) * (100 - Engine.GetInt(player, Attr.exMoveRecoverHpRatioMul)) / 100;
        Engine.SetMoveDistanceThresholdValue(player, Math.Max(distance, 100));
    }

    void OnPlayerMoveDistanceThresholdValue(object? sender, SimObjectMoveDistanceThresholdValueEventArgs e)
    {
        var percent = Engine.GetInt(e.objId, Attr.exMoveRecoverHpMul) + Engine.GetInt(e.objId, Attr.moveRecoverHpMul);
        var heal = Engine.GetInt(e.objId, Attr.maxHp) * percent / 100;
        if (e.times > 0 && heal > 0) mFightManager.HealTarget(e.objId, e.objId, e.times * heal, needBalloon: true);
    }

    static void HBPlayerRestoreSP(ObjectID player, int sepTime, VarList paras)
    {
        if (Engine.GetInt(player, Attr.sp) >= Engine.GetInt(player, Attr.maxSp) || Config.GetRoleConfig(player) is not { } role) return;
        FightManager.AddSp(player, player, role.specialProp.spRecoverSpeed * SpRestoreFrames, checkLimit: true);
    }

    static void OnPlayerCheckCollide(object? sender, SimObjectCheckCollideEventArgs e)
    {
        var (player, other) = (e.objId, e.collideObject);
        e.result = Engine.GetBool(player, Attr.alive) && Engine.GetLogicType(other) switch
        {
            LogicType.player => IsSolid(player) && IsSolid(other) && IsLivingEnemy(),
            LogicType.liveItem => IsSolid(player) && IsLivingEnemy() && Engine.GetBool(other, Attr.canCollideByPlayer),
            LogicType.bullet => false,
            LogicType.bufferItem or LogicType.reGenerateItem or LogicType.skillItem or LogicType.regionBuffItem or LogicType.campDropItem => false,
            _ => true,
        };

        static bool IsSolid(ObjectID player) => Engine.GetInt(player, Attr.cantCollide) < 1;

        bool IsLivingEnemy() => !RelationManager.Check(player, other, RelationType.SelfAndFriend) && Engine.GetBool(other, Attr.alive);
    }

    static void OnPlayerCollide(object? sender, SimObjectCollideEventArgs e)
    {
        if (Engine.GetLogicType(e.collideObject) == LogicType.player) Engine.CommandToObject(SimCommand.collisionEnemy.Create(e.objId, e.collideObject));
    }

    /// <summary>Changes the battle score, which never falls below 0 and stands still once the battle has ended.</summary>
    public void AddScore(ObjectID player, int score)
    {
        if (mBattleManage.GameEnded || Engine.GetLogicType(player) != LogicType.player) return;
        Engine.SetAttr(player, Attr.score, Math.Max(Engine.GetInt(player, Attr.score) + score, 0));
    }

    /// <summary>For the battle modes in which the carried prop score counts.</summary>
    public void HandlePropScoreChangeAddScore(ObjectID player, int newValue, int oldValue) => AddScore(player, newValue - oldValue);

    /// <summary>Shows an expression, if there is such a one.</summary>
    public void Express(ObjectID player, int index)
    {
        var buffer = "buff_express" + index;
        if (Config.GetBufferConfig(buffer) != null) mBufferManage.AddBuffer(player, player, buffer);
    }
}
