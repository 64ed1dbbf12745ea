namespace Skarn.Sim;

/// <summary>Counts the players' kills of players, and announces streaks and the fall of the big boss.</summary>
public sealed class MultiKillManager : ISimLogic
{
    /// <summary>The next kill begins a new streak.</summary>
    const int LongestStreak = 6;

    FightManager mFightManager = null!;
    BattleManage mBattleManage = null!;

    public override bool Init()
    {
        mFightManager = Module<FightManager>();
        mBattleManage = Module<BattleManage>();
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnPlayerCreate);
        return true;
    }

    void OnPlayerCreate(object? sender, SimObjectEventArgs e)
    {
        Engine.AddCommandCallback(e.objId, SimCommandID.killTarget, OnCommandKillTarget);
        Engine.AddCommandCallback(e.objId, SimCommandID.beKilled, OnCommandBeKilled);
    }

    void OnCommandKillTarget(SimCommand.Para para)
    {
        var (killer, victim) = (para.objId, ((SimCommand.killTarget)para).target);
        if (Engine.GetLogicType(victim) != LogicType.player || killer == victim) return;

        var streak = Engine.GetInt(killer, Attr.multikill) % LongestStreak + 1;
        Engine.SetAttr(killer, Attr.multikill, streak);
        Engine.AddToAttr(killer, Attr.killCountInOneLife, 1);
        Engine.AddToAttr(killer, Attr.killCount, 1);

        if (victim == Engine.GetObject(mBattleManage.SimScene, Attr.bigBoss)) mFightManager.SendKillerInfo(KillNoticeType.endOff, killer, victim);
        if (streak > 3) mFightManager.SendKillerInfo(KillNoticeType.multikill, killer, victim);
        CountStreak(killer, streak);
        CountGodKill(killer, victim);

        Engine.RemoveHeartBeat(Engine.GetObject(killer, Attr.multiKillHb));
        Engine.SetAttr(killer, Attr.multiKillHb, Engine.AddHeartOnce(killer, multikillCountDown, Config.multikillTime));
    }

    /// <summary>A streak counts once, as the longest that it became.</summary>
    static void CountStreak(ObjectID killer, int streak)
    {
        switch (streak)
        {
            case 3:
                Engine.AddToAttr(killer, Attr.tripleKill, 1);
                break;
            case 4:
                Engine.AddToAttr(killer, Attr.quadraKill, 1);
                Engine.AddToAttr(killer, Attr.tripleKill, -1);
                break;
            case 5:
                Engine.AddToAttr(killer, Attr.pentaKill, 1);
                Engine.AddToAttr(killer, Attr.quadraKill, -1);
                break;
        }
    }

    /// <summary>So many kills in one life are divine. Announced each time, counted once a life.</summary>
    void CountGodKill(ObjectID killer, ObjectID victim)
    {
        if (Config.godCount < 1 || Engine.GetInt(killer, Attr.killCountInOneLife) % Config.godCount != 0) return;
        mFightManager.SendKillerInfo(KillNoticeType.god, killer, victim);
        if (Engine.GetBool(killer, Attr.boolGodKill)) return;
        Engine.AddToAttr(killer, Attr.godKill, 1);
        Engine.SetAttr(killer, Attr.boolGodKill, true);
    }

    void multikillCountDown(ObjectID self, int sepTime, VarList paras) => Engine.SetAttr(self, Attr.multikill, 0);

    void OnCommandBeKilled(SimCommand.Para para)
    {
        Engine.SetAttrs(para.objId, (Attr.killCountInOneLife, 0), (Attr.multikill, 0), (Attr.boolGodKill, false));
        Engine.RemoveHeartBeat(Engine.GetObject(para.objId, Attr.multiKillHb));
    }
}
