namespace Skarn.Sim;

/// <summary>Every change of hp, shields and sp. Each part is one subject; this one holds what the effects keep here, and death.</summary>
public sealed partial class FightManager : ISimLogic
{
    /// <summary>Milliseconds for which a player who hurt the victim counts as a helper.</summary>
    const int AssistTime = 5000;

    /// <summary>The buffer of killed players until they return.</summary>
    const string SoulBuffer = "role_soul_wait";

    BattleManage mBattleManage = null!;
    SkillManager mSkillManager = null!;
    BufferManage mBufferManage = null!;
    ReliveManage mReliveManage = null!;

    public static FightManager Instance => Module<FightManager>();

    /// <summary>Places that movement effects remember; see there for the key.</summary>
    public Dictionary<int, Point3> dictionaryMovePosSourceValue = [];

    /// <summary>By attacker: the buffers that its hits of a damage group put on their victims.</summary>
    public Dictionary<ObjectID, List<RoleDamageAttachEffectData>> dictionaryRoleDamageAttachEffect = [];

    public sealed class RoleDamageAttachEffectData
    {
        /// <summary>The damage group.</summary>
        public string index = "";
        public List<string> listDamageAttachBuffOnDamageBefore = [];
        public List<string> listDamageAttachBuffOnDamageEnd = [];
    }

    public override bool Init()
    {
        mBattleManage = Module<BattleManage>();
        mSkillManager = Module<SkillManager>();
        mBufferManage = Module<BufferManage>();
        mReliveManage = Module<ReliveManage>();
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnPlayerCreate);
        return true;
    }

    void OnPlayerCreate(object? sender, SimObjectEventArgs e) => Engine.AddCommandCallback(e.objId, SimCommandID.beKilled, OnCommandBeKilled);

    void OnCommandBeKilled(SimCommand.Para para) => mSkillManager.BreakSkill(para.objId);

    void Kill(ObjectID target, ObjectID killer)
    {
        var isPlayer = Engine.GetLogicType(target) == LogicType.player;
        var killerIsPlayer = Engine.GetLogicType(killer) == LogicType.player;
        if (isPlayer && killerIsPlayer) Engine.SetAttr(target, Attr.lastKiller, killer);
        Engine.CommandToObject(SimCommand.beforeBeKilled.Create(target, killer));
        Engine.StopMove(target);
        Engine.SetAttr(target, Attr.alive, false);
        if (Engine.ExistsSimObject(killer)) Engine.CommandToObject(SimCommand.killTarget.Create(killer, target));
        if (killerIsPlayer) SendKillerInfo(KillNoticeType.kill, killer, target);
        if (isPlayer)
        {
            Engine.AddToAttr(target, Attr.deathCount, 1);
            CountAssists(target, killer);
            Engine.ClearRecord(target, Rec.playerBeDamgeRec);
        }
        Engine.CommandToObject(SimCommand.beKilled.Create(target, killer));
    }

    /// <summary>Who hurt the victim and is the killer's friend has helped, but for the one who was last to begin.</summary>
    static void CountAssists(ObjectID target, ObjectID killer)
    {
        var attackers = Engine.GetRecord(target, Rec.playerBeDamgeRec);
        for (var row = 0; row < attackers.rows - 1; row++)
        {
            var attacker = (ObjectID)attackers.GetGridValue(row, (int)PlayerBeDamgeRecCol.attacker);
            var time = (int)attackers.GetGridValue(row, (int)PlayerBeDamgeRecCol.tick);
            if (Engine.tick - time <= AssistTime && RelationManager.Check(killer, attacker, RelationType.OnlyFriend)) Engine.AddToAttr(attacker, Attr.assist, 1);
        }
    }

    /// <summary>Notes when a player was hurt last by this attacker.</summary>
    static void addPlayerBeDamgeRec(ObjectID attacker, ObjectID bedemager)
    {
        if (!Engine.ExistsRecord(bedemager, Rec.playerBeDamgeRec)) return;
        var row = Engine.FindRecordRow(bedemager, Rec.playerBeDamgeRec, (int)PlayerBeDamgeRecCol.attacker, attacker);
        if (row >= 0) Engine.SetRecordGrid(bedemager, Rec.playerBeDamgeRec, row, (int)PlayerBeDamgeRecCol.tick, Engine.tick);
        else Engine.AddRecordRow(bedemager, Rec.playerBeDamgeRec, attacker, Engine.tick);
    }

    /// <summary>Tells the view of a kill when the target is a player.</summary>
    public void SendKillerInfo(KillNoticeType killNoticeType, ObjectID killer, ObjectID target)
    {
        if (Engine.GetLogicType(target) == LogicType.player) Engine.SendView(SimCustomID.sendKillInfo, (short)killNoticeType, killer, target);
    }

    /// <summary>A killed player waits as a soul and then returns.</summary>
    public void HandlePlayerBeKilledToSoul(ObjectID player)
    {
        mBufferManage.AddBuffer(player, player, SoulBuffer);
        mReliveManage.HandlePlayerBeKill(player);
    }
}
