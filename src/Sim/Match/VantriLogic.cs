namespace Skarn.Sim;

/// <summary>The standard mode: everybody for himself, and the best score wins when the time is up.</summary>
public class VantriLogic : IBattleLogic
{
    protected BattleManage mBattleManage = null!;
    PlayerManage mPlayerManager = null!;
    BufferManage mBufferManage = null!;
    FightManager mFightManager = null!;

    public override bool Init()
    {
        mBattleManage = Module<BattleManage>();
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
        var scene = mBattleManage.SimScene;
        if (Engine.GetBool(scene, Attr.bigBossWin) && Engine.ExistsSimObject(Engine.GetObject(scene, Attr.bigBoss)))
        {
            Engine.logger.Debug("CheckBattleEnd BigBossWin");
            return true;
        }
        if (Engine.frame < mBattleManage.battleInfo.totalFrame) return false;
        Engine.logger.Debug("CheckBattleEnd TimeEnd.curFram: " + Engine.frame);
        return true;
    }

    public override string GenBattleResult()
    {
        var info = mBattleManage.battleInfo;
        var result = new BattleResult
        {
            version = Engine.clientVersion,
            battleType = info.battleType,
            gameTime = info.battleTime - Config.waitStartTime / 1000,
            items = [],
        };
        foreach (var player in mBattleManage.mPlayerList)
        {
            result.AddItem(new()
            {
                uid = Engine.GetText(player, Attr.uid),
                name = Engine.GetText(player, Attr.name),
                group = Engine.GetInt(player, Attr.group),
                hero = Engine.GetInt(player, Attr.heroIndex),
                skin = Engine.GetInt(player, Attr.skinIndex),
                prop = Engine.GetInt(player, Attr.propScore),
                kill = Engine.GetInt(player, Attr.killCount),
                death = Engine.GetInt(player, Attr.deathCount),
                score = Engine.GetInt(player, Attr.score),
                triple = Engine.GetInt(player, Attr.tripleKill),
                quadra = Engine.GetInt(player, Attr.quadraKill),
                penta = Engine.GetInt(player, Attr.pentaKill),
                god = Engine.GetInt(player, Attr.godKill),
            });
        }
        AddGroups(result);
        result.mvp = result.GetMvpItem()?.uid;
        return result.ToJson();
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
