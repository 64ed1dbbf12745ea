namespace Skarn.Sim;

/// <summary>
/// Runs the battle: the set-up, each frame's input, the end. This file holds the course of a frame; how the battle begins stands in <c>BattleManage.Begin.cs</c>,
/// what becomes of players in <c>BattleManage.Players.cs</c>.
/// </summary>
public sealed partial class BattleManage : ISimLogic
{
    OperationManage mOperationManage = null!;
    BufferManage mBufferManage = null!;
    BossManage mBossManage = null!;
    ItemManager mItemManager = null!;

    /// <summary>None outside a battle, and in one whose mode is unknown.</summary>
    IBattleLogic? mBattleLogic;
    SimEventConfig.BigBossData? bigBossData;
    bool beganBigBoss;

    /// <summary>Once set, no operation and no queued effect runs any more.</summary>
    public bool GameEnded { get; set; }

    /// <summary>Effects that wait for the end of the frame.</summary>
    public readonly EffectQueue effectQueue = new();

    public BattleType mBattleType { get; private set; }

    public override bool Init()
    {
        mOperationManage = Module<OperationManage>();
        mBufferManage = Module<BufferManage>();
        mBossManage = Module<BossManage>();
        mItemManager = Module<ItemManager>();

        Engine.RegEventCallback(LogicType.engine, SimEventType.onStart, OnStart);
        Engine.RegEventCallback(LogicType.engine, SimEventType.onStop, OnStop);
        Engine.RegEventCallback(LogicType.engine, SimEventType.onFrame, OnFrame);
        Engine.RegEventCallback(LogicType.player, SimEventType.onCreate, OnPlayerCreate);
        Engine.RegCollideCheck(CollideCheck);
        GameEnded = false;
        mPlayerDeadCount = 0;
        return true;
    }

    void OnStop(object? sender, EventArgs e)
    {
        mPlayerList.Clear();
        mGroupPlayerList.Clear();
        mBattleLogic?.Shut();
        mBattleLogic = null;
    }

    void OnFrame(object? sender, FrameEventArgs e)
    {
        // Who aims says so again in each frame.
        foreach (var player in mPlayerList) Engine.SetAttr(player, Attr.isAim, false);

        mRecords.SetData(e.data, e.dataOffset, e.dataLength);
        ReadRecords(mRecords);

        if (!GameEnded && mBattleLogic?.CheckBattleEnd() == true)
        {
            Engine.logger.Debug("CheckBattleEnd StopBattle!");
            BattleEnd();
        }
        if (GameEnded) return;
        CheckBigBoss();
        effectQueue.Execute();
    }

    /// <summary>Gives the battle's result to the client and ends the battle.</summary>
    public void BattleEnd()
    {
        if (GameEnded) return;      // Two developers may end it in one frame.
        Engine.StopBattle(mBattleLogic?.GenBattleResult() ?? "");
        GameEnded = true;
    }

    /// <summary>The mode's candidate, or the Null id.</summary>
    public ObjectID GetBigBoss() => mBattleLogic?.GetBigBoss() ?? ObjectID.Null;

    /// <summary>Opens and closes the part of the battle in which there is a big boss.</summary>
    void CheckBigBoss()
    {
        if (bigBossData == null) return;

        var time = Engine.tick - Config.waitStartTime;
        if (!beganBigBoss && bigBossData.bigBossBeginTime <= time && time <= bigBossData.bigBossEndTime)
        {
            mBossManage.BigBossCountTime = bigBossData.bigBossCountDown;
            mBossManage.StartBigBoss();
            beganBigBoss = true;
        }
        if (beganBigBoss && time > bigBossData.bigBossEndTime)
        {
            mBossManage.EndBigBoss();
            beganBigBoss = false;
        }
    }

    /// <summary>Whether the second object is in the first one's way: some say so themselves, the others are in the way of enemies.</summary>
    bool CollideCheck(ObjectID src, ObjectID temp) => Engine.ExistsAttr(temp, Attr.canCollideByPlayer)
        ? Engine.GetBool(temp, Attr.canCollideByPlayer)
        : RelationManager.Check(src, temp, RelationType.Enemy);
}
