namespace Skarn.Sim;

/// <summary>What a killed player loses of its prop score: a share for the killer, and balls for everybody.</summary>
public sealed class PropItemManager : ISimLogic
{
    // Spawn names of the prop balls.
    public const string PROP_ITEM_1 = "shuxingqiu1";
    public const string PROP_ITEM_2 = "shuxingqiu2";
    public const string PROP_ITEM_3 = "shuxingqiu3";

    /// <summary>How far from the body balls land.</summary>
    const int DropRange = 1000;

    /// <summary>Milliseconds that balls fly.</summary>
    const int FlightTime = 1000;

    /// <summary>Balls fly this high above the ground.</summary>
    const int FlightHeight = 100;

    ItemManager mItemManager = null!;
    PlayerUpgradeManager mPlayerUpgradeManager = null!;

    public override bool Init()
    {
        mItemManager = Module<ItemManager>();
        mPlayerUpgradeManager = Module<PlayerUpgradeManager>();
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnPlayerCreate);
        return true;
    }

    void OnPlayerCreate(object? sender, SimObjectEventArgs e) => Engine.AddCommandCallback(e.objId, SimCommandID.beKilled, OnPlayerCommandBeKill);

    void OnPlayerCommandBeKill(SimCommand.Para para)
    {
        var (victim, killer) = (para.objId, ((SimCommand.beKilled)para).killer);
        var carried = Engine.GetInt(victim, Attr.propItem);
        if (carried < 1) return;

        var robbed = 0;
        if (killer != victim && Engine.GetLogicType(killer) == LogicType.player)
        {
            robbed = Share(carried, Config.robScoreRatio);
            var position = Engine.GetPosition(victim);
            if (killer == Engine.mainPlayer) Engine.SendView(SimCustomID.posFlyToTargetEffect, position.x, position.z, killer, "effects_cj_gensui");
            mPlayerUpgradeManager.AddExp(killer, robbed);
        }

        // What was robbed lies there as well.
        var lost = Share(carried, Config.dropScoreRatio) + robbed;
        var (count3, count2, count1) = CalCount(lost);
        Engine.SetAttr(victim, Attr.propItem, Math.Max(carried - lost, 0));
        LostPropItem(victim, PROP_ITEM_1, count1);
        LostPropItem(victim, PROP_ITEM_2, count2);
        LostPropItem(victim, PROP_ITEM_3, count3);
        mPlayerUpgradeManager.DecExp(victim, lost);
    }

    /// <summary>So many percent, rounded up.</summary>
    static int Share(int score, int ratio)
    {
        var (share, rest) = Math.DivRem(score * ratio, 100);
        return rest == 0 ? share : share + 1;
    }

    /// <summary>As many balls of the third kind as the score is worth, then of the second and the first; what is left is lost.</summary>
    static (int count3, int count2, int count1) CalCount(int score)
    {
        return (Take(Config.propItem3Score), Take(Config.propItem2Score), Take(Config.propItem1Score));

        int Take(int worth)
        {
            if (worth < 1) return 0;
            (var count, score) = Math.DivRem(score, worth);
            return count;
        }
    }

    void LostPropItem(ObjectID player, string propItemName, int count)
    {
        var from = Engine.GetPosition(player);
        for (; count > 0; count--)
        {
            Engine.GetRandomLocation(from.x, from.y, from.z, 0, DropRange, out var x, out var y, out var z);
            Engine.SendView(SimCustomID.propItemFlyEffect, "BallFlySpeed_simple", from.x, from.y + FlightHeight, from.z, x, y + FlightHeight, z);
            mItemManager.SpawnObjectDelay(propItemName, x, y, z, 0, FlightTime, player);
        }
    }
}
