/*
 * Moves the big boss title between players while its part of the battle runs. BattleManage sets
 * BigBossCountTime and then calls StartBigBoss; from there on each change of a player's score may
 * pass the title on through SetBigBossBuff. The holder and the count-down both live on the scene
 * object. The part closes in EndBigBoss, called by BattleManage when the time is over or by
 * BigBossCountDown when a camp has held out.
 */
namespace Skarn.Sim;

/// <summary>
/// The big boss: the leader of a part of the battle has the title and a buffer until somebody overtakes him.
/// The camp that keeps the title through the whole count-down wins the battle.
/// </summary>
public sealed class BossManage : ISimLogic
{
    // Values of "bigBossState".
    const int Running = 1;
    const int Over = 2;

    BattleManage mBattleManage = null!;
    BufferManage mBufferManage = null!;
    /// <summary>
    /// True from StartBigBoss to EndBigBoss; outside that span score changes are ignored.
    /// </summary>
    bool beginBigBoss;

    /// <summary>Milliseconds that a camp must keep the title to win.</summary>
    public int BigBossCountTime { get; set; } = -1;

    ObjectID Scene => mBattleManage.SimScene;

    ObjectID BigBoss => Engine.GetObject(Scene, Attr.bigBoss);

    /// <summary>
    /// Needs a mode with big boss data; CheckBigBoss starts nothing in the others.
    /// </summary>
    string Buffer => Config.getBigBossData(mBattleManage.mBattleType)!.bigBossBuffer;

    public override bool Init()
    {
        mBattleManage = Module<BattleManage>();
        mBufferManage = Module<BufferManage>();
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnPlayerCreate);
        return true;
    }

    void OnPlayerCreate(object? sender, SimObjectEventArgs e) => Engine.AddAttrCallback(e.objId, Attr.score, OnPlayerPropScoreChanged);

    public void StartBigBoss()
    {
        beginBigBoss = true;
        Engine.SetAttrs(Scene, (Attr.bigBossCountDown, BigBossCountTime), (Attr.bigBossState, Running));
        // May find nobody. Then no count-down runs until a change of score brings a candidate.
        SetBigBoss();
    }

    public void EndBigBoss()
    {
        // Both the count-down and the end of the time lead here, so the second call must do
        // nothing.
        if (!beginBigBoss) return;
        beginBigBoss = false;
        Engine.SetAttr(Scene, Attr.bigBossState, Over);
        Engine.RemoveHeartBeat(Scene, BigBossCountDown);
        mBufferManage.RemoveBuffer(BigBoss, Buffer);
        BigBossCountTime = -1;
    }

    void OnPlayerPropScoreChanged(AttrCallbackPara para)
    {
        if (!beginBigBoss) return;
        var (player, boss) = (para.objId, BigBoss);
        if (!Engine.ExistsSimObject(boss))
        {
            SetBigBoss();
            return;
        }

        var score = (int)para.newValue;
        var (playerCamp, bossCamp) = (Engine.GetInt(player, Attr.camp), Engine.GetInt(boss, Attr.camp));
        // A score that did not rise matters only in the holder's camp, where somebody else may now
        // deserve the title.
        if (score <= (int)para.oldValue)
        {
            if (playerCamp == bossCamp) SetBigBoss();
        }
        else if (playerCamp != bossCamp)
        {
            // Camps are compared by their sums, and a tie leaves the title where it is: 300
            // against 300 changes nothing.
            if (GetCampScore(playerCamp) > GetCampScore(bossCamp)) SetBigBoss();
        }
        else if (score > Engine.GetInt(boss, Attr.score))
        {
            SetBigBossBuff(player, boss);
        }
    }

    int GetCampScore(int camp)
    {
        var total = 0;
        foreach (var player in mBattleManage.mPlayerList)
        {
            // Removed players keep their place in the list, so existence is checked first.
            if (Engine.ExistsSimObject(player) && Engine.GetInt(player, Attr.camp) == camp) total += Engine.GetInt(player, Attr.score);
        }
        return total;
    }

    /// <summary>Gives the title to whom the mode chooses.</summary>
    void SetBigBoss() => SetBigBossBuff(mBattleManage.GetBigBoss(), BigBoss);

    void SetBigBossBuff(ObjectID newBigBoss, ObjectID oldBigBoss)
    {
        if (!Engine.ExistsSimObject(newBigBoss) || newBigBoss == oldBigBoss) return;
        var oldCamp = Engine.ExistsSimObject(oldBigBoss) ? Engine.GetInt(oldBigBoss, Attr.camp) : -1;
        // Within one camp the title moves without restarting the count-down. Without an old holder
        // the camp is -1, which no player has, so the count-down starts.
        if (Engine.GetInt(newBigBoss, Attr.camp) != oldCamp)
        {
            Engine.RemoveHeartBeat(Scene, BigBossCountDown);
            Engine.AddHeartBeat(Scene, BigBossCountDown, BigBossCountTime, VarList.Empty);
            Engine.SetAttr(Scene, Attr.bigBossStartTime, Engine.tick);
        }
        Engine.SetAttr(Scene, Attr.bigBoss, newBigBoss);
        mBufferManage.AddBuffer(newBigBoss, newBigBoss, Buffer);
        mBufferManage.RemoveBuffer(oldBigBoss, Buffer);
    }

    void BigBossCountDown(ObjectID scene, int sepTime, VarList paras)
    {
        // Logged first, because EndBigBoss sets the time back to -1. It also removes this
        // repeating timer.
        Engine.logger.Debug("魔王胜利条件达成........" + BigBossCountTime);
        Engine.SetAttr(scene, Attr.bigBossWin, true);
        EndBigBoss();
    }
}
