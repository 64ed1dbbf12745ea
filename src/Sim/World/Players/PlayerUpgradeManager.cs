namespace Skarn.Sim;

/// <summary>Experience and levels within the battle.</summary>
public sealed class PlayerUpgradeManager : ISimLogic
{
    BattleManage mBattleManage = null!;

    static int BattleTime => Engine.tick - Config.waitStartTime;

    public override bool Init()
    {
        mBattleManage = Module<BattleManage>();
        Engine.RegEventCallback(LogicType.scene, SimEventType.onCreate, OnSceneCreate);
        return true;
    }

    /// <summary>The first stage's rhythm holds for the whole battle; without a first stage nobody gets anything.</summary>
    void OnSceneCreate(object? sender, SimObjectEventArgs e)
    {
        if (Config.GetExpStage(0) is { } stage) Engine.AddHeartBeat(e.objId, BanlanceExp, stage.RateTime, VarList.Empty);
    }

    void BanlanceExp(ObjectID scene, int sepTime, VarList paras)
    {
        if (Config.GetExpStage(BattleTime) is not { } stage) return;
        foreach (var player in mBattleManage.mPlayerList) AddExp(player, stage.Exp);
    }

    /// <summary>Adds experience, and as much to the prop score that the player carries.</summary>
    public void AddExp(ObjectID player, int Exp)
    {
        var level = Engine.GetInt(player, Attr.playerLevel);
        var need = NeedExp(level);
        var maxLevel = Config.GetMaxUpgradeLevel();
        if (Exp < 1 || need < 1 || level >= maxLevel) return;

        // Who is behind gets more, in whole multiples only: 150 % is once as much again.
        var gain = Exp;
        if (Config.GetUpgradeConfig(BattleTime) is { } pursued && level < pursued.Level)
            gain += Config.GetCurUpgradeConfig(level, SimRoleConfig.UpgradeConfigType.PercentGetExp) / 100 * Exp;
        Engine.AddToAttr(player, Attr.propItem, gain);

        var exp = Engine.GetInt(player, Attr.playerExp) + gain;
        while (exp >= need)
        {
            level++;
            exp -= need;
            need = NeedExp(level);
            if (level < maxLevel) continue;
            exp = 0;
            break;
        }
        SetLevel(player, level, exp);
    }

    /// <summary>Takes experience and levels, but no prop score.</summary>
    public void DecExp(ObjectID player, int Exp)
    {
        var level = Engine.GetInt(player, Attr.playerLevel);
        var exp = Engine.GetInt(player, Attr.playerExp);
        if (Exp < 1 || level < 1) return;

        while (Exp > exp && level > 1)
        {
            Exp -= exp;
            level--;
            exp = NeedExp(level);       // a lower level counts as full
        }
        SetLevel(player, level, Math.Max(exp - Exp, 0));
    }

    static int NeedExp(int level) => Config.GetCurUpgradeConfig(level, SimRoleConfig.UpgradeConfigType.NeedExp);

    static void SetLevel(ObjectID player, int level, int exp)
    {
        Engine.SetAttr(player, Attr.playerLevel, level);
        Engine.SetAttr(player, Attr.playerExp, exp);
    }
}
