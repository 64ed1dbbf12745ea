namespace Skarn.Sim;

/// <summary>The last one standing wins. Who is killed stays where he fell and learns his rank at once.</summary>
public sealed class VantriEscapeLogic : IBattleLogic
{
    /// <summary>Who has his rank, the last one first.</summary>
    readonly List<ObjectID> gameOverObjects = [];

    PlayerManage mPlayerManage = null!;

    public override bool Init()
    {
        mPlayerManage = Module<PlayerManage>();
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnPlayerCreate);
        return true;
    }

    void OnPlayerCreate(object? sender, SimObjectEventArgs e)
    {
        Engine.AddCommandCallback(e.objId, SimCommandID.beKilled, OnPlayerCommandBeKill);
        Engine.AddHeartBeat(e.objId, HB_AliveAddScore, 1000, VarList.Empty);
    }

    void HB_AliveAddScore(ObjectID player, int sepTime, VarList paras)
    {
        if (Engine.GetBool(player, Attr.alive)) mPlayerManage.AddScore(player, 1);
    }

    void OnPlayerCommandBeKill(SimCommand.Para para)
    {
        var player = para.objId;
        Engine.RemoveHeartBeat(player, HB_AliveAddScore);
        Engine.AddToAttr(player, Attr.cantMove, 1);
        Engine.AddToAttr(player, Attr.cantUseSkill, 1);
        BattleStep(player);
        if (CountAlive(out var survivor) == 1) BattleStep(survivor);
    }

    int CountAlive(out ObjectID last)
    {
        last = ObjectID.Null;
        var count = 0;
        foreach (var player in mBattleManage.mPlayerList)
        {
            if (!Engine.GetBool(player, Attr.alive)) continue;
            last = player;
            count++;
        }
        return count;
    }

    /// <summary>Gives the player the worst rank that is left.</summary>
    void BattleStep(ObjectID player)
    {
        if (gameOverObjects.Contains(player)) return;
        var step = gameOverObjects.Count;
        var info = mBattleManage.battleInfo;
        var result = new StepResult
        {
            version = Engine.clientVersion,
            battleType = info.battleType,
            playerInfo = CreateItem(player) with { rank = info.playerCount - step },
        };
        Engine.StepBattle(step, result.ToJson());
        gameOverObjects.Insert(0, player);
    }

    public override bool CheckBattleEnd()
    {
        if (CountAlive(out _) > 1 && !IsTimeOver) return false;
        if (IsTimeOver) Engine.logger.Debug("CheckBattleEnd TimeEnd.curFram: " + Engine.frame);
        return true;
    }

    public override string GenBattleResult()
    {
        // Whom the time or a game master saved has a rank too, or the best would be the only ones without a result.
        foreach (var player in mBattleManage.mPlayerList.Where(static player => Engine.GetBool(player, Attr.alive)).OrderBy(static player => Engine.GetInt(player, Attr.score))) BattleStep(player);
        var result = CreateResult();
        foreach (var player in gameOverObjects) result.AddItem(CreateItem(player));
        return Finish(result);
    }
}
