namespace Skarn.Sim;

/// <summary>The standard mode: everybody for himself, and the best score wins when the time is up.</summary>
public class VantriLogic : IBattleLogic
{
    PlayerManage mPlayerManager = null!;
    BufferManage mBufferManage = null!;
    FightManager mFightManager = null!;

    public override bool Init()
    {
        mPlayerManager = Module<PlayerManage>();
        mBufferManage = Module<BufferManage>();
        mFightManager = Module<FightManager>();
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnPlayerCreate);
        return true;
    }

    void OnPlayerCreate(object? sender, SimObjectEventArgs e)
    {
        Engine.AddCommandCallback(e.objId, SimCommandID.relive, OnPlayerCommandRelive);
        Engine.AddCommandCallback(e.objId, SimCommandID.beKilled, OnPlayerCommandBeKill);
        Engine.AddAttrCallback(e.objId, Attr.propScore, OnPlayerPropScoreChanged);
    }

    void OnPlayerCommandRelive(SimCommand.Para para) => mBufferManage.AddBuffer(para.objId, para.objId, "RebornBuff");

    void OnPlayerCommandBeKill(SimCommand.Para para) => mFightManager.HandlePlayerBeKilledToSoul(para.objId);

    void OnPlayerPropScoreChanged(AttrCallbackPara para) =>
        mPlayerManager.HandlePropScoreChangeAddScore(para.objId, (int)para.newValue, (int)para.oldValue);

    public override bool CheckBattleEnd()
    {
        if (IsWonByBigBoss)
        {
            Engine.logger.Debug("CheckBattleEnd BigBossWin");
            return true;
        }
        if (!IsTimeOver) return false;
        Engine.logger.Debug("CheckBattleEnd TimeEnd.curFram: " + Engine.frame);
        return true;
    }

    public override string GenBattleResult()
    {
        var result = CreateResult();
        foreach (var player in mBattleManage.mPlayerList) result.AddItem(CreateItem(player));
        AddGroups(result);
        return Finish(result);
    }

    protected virtual void AddGroups(BattleResult result) { }

    public override ObjectID GetBigBoss()
    {
        if (Config.getBigBossData(mBattleManage.mBattleType) is not { } data) return ObjectID.Null;
        var best = Math.Max(data.score - 1, -1);
        var chosen = ObjectID.Null;
        foreach (var player in mBattleManage.mPlayerList)
        {
            if (!Engine.ExistsSimObject(player)) continue;
            var score = Engine.GetInt(player, Attr.score);
            if (score <= best) continue;
            best = score;
            chosen = player;
        }
        return chosen;
    }
}
