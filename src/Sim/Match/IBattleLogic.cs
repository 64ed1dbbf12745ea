namespace Skarn.Sim;

/// <summary>The rules of one battle mode: when the battle ends, what comes of it, and who leads.</summary>
public abstract class IBattleLogic : ISimLogic
{
    protected readonly BattleManage mBattleManage = Module<BattleManage>();

    public abstract bool CheckBattleEnd();

    /// <summary>A <see cref="BattleResult"/> as JSON.</summary>
    public abstract string GenBattleResult();

    /// <summary>Who deserves to be the big boss, or the Null id.</summary>
    public virtual ObjectID GetBigBoss() => ObjectID.Null;

    protected bool IsTimeOver => Engine.frame >= mBattleManage.battleInfo.totalFrame;

    protected bool IsWonByBigBoss => Engine.GetBool(mBattleManage.SimScene, Attr.bigBossWin) && Engine.ExistsSimObject(Engine.GetObject(mBattleManage.SimScene, Attr.bigBoss));

    /// <summary>A result without players yet.</summary>
    protected BattleResult CreateResult() => new()
    {
        version = Engine.clientVersion,
        battleType = mBattleManage.battleInfo.battleType,
        gameTime = mBattleManage.battleInfo.battleTime - Config.waitStartTime / 1000,
        items = [],
    };

    /// <summary>What all modes tell of a player.</summary>
    protected static BattleResult.Item CreateItem(ObjectID player) => new()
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
    };

    /// <summary>Names the best player of a result that is complete otherwise.</summary>
    protected static string Finish(BattleResult result)
    {
        result.mvp = result.GetMvpItem()?.uid;
        return result.ToJson();
    }
}
