/*
 * Checks that a battle fed with frames out of order ends as the same battle played from its
 * record. BattleRun gives the expected digests and result; then the engine is set up by hand
 * around the container that the receiver fills, and Receive hands the frames over as server
 * messages. Engine, logic and mirror are static instances, so the test creates them first and
 * releases them at the end.
 */
using Skarn.BattleRunner;
using Skarn.Client;
using Skarn.Foundation;
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Scenarios;

public sealed class LateFrameTests
{
    readonly FrameContainer _store = new();
    readonly FrameReceiver _receiver;

    public LateFrameTests()
    {
        _receiver = new(new NetClient(), _store);
        _receiver.Start();
    }

    /// <summary>
    /// Packs consecutive frames into one message: the kind, the number of the first frame, then
    /// each frame's bytes.
    /// </summary>
    void Receive(int first, byte[][] frames)
    {
        var message = new StoreArchive(64);
        message.WriteInt8((byte)ServerMessage.frame);
        message.WriteInt32(first);
        foreach (var frame in frames) message.WriteBinary(frame, 0, frame.Length);
        Assert.True(_receiver.Input(message.GetData(), 0, message.GetLength()));
    }

    [Theory]
    [InlineData(BattleType.VantriCamp)]
    [InlineData(BattleType.VantriEscape)]
    public void A_battle_whose_frames_come_late_is_the_recorded_one(BattleType mode)
    {
        using var content = new GameContent();
        var battle = BotBattle.Create(mode, players: 6, seed: 5, content.Heroes, seconds: 30);
        var record = new BattleRun(content, battle);
        var frames = battle.frames.Take(battle.PlayedFrames).Select(battle.BytesOf).ToArray();

        ISimEngine.Create("1.0");
        ISimLogicManage.Create();
        SimClient.Create();
        var (engine, mirror) = (ISimEngine.Instance!, SimClient.Instance!);
        (engine.frameContainer, engine.genFrameMd5s, engine.logger, mirror.logger) = (_store, true, content.Log, content.Log);
        ISimLogicManage.Instance!.Init();
        var info = BattleRun.InfoOf(battle);
        var scene = content.LoadBattle(info);
        var result = "";
        var ended = false;
        mirror.RegEventCallback(SimClient.EventType.OnStopBattle, new SimClient.EventStopBattle((_, e) => result = e.battleResult));
        mirror.RegEventCallback(SimClient.EventType.OnEnd, new SimClient.EventHandle(_ => ended = true));
        engine.Start(scene, mirror, battle.frameTime, info);

        // All after them wait.
        Receive(0, frames[..100]);
        // Frames 100 to 149 are missing until the next call, so what comes here cannot be played
        // yet. The slices need a battle of at least 150 played frames.
        Receive(150, frames[150..]);
        Receive(100, frames[100..150]);
        // The mirror reports the end through its callbacks only while it is updated, so the wait
        // itself has to update it. After a minute without an end the test fails.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            mirror.Update();
            return ended;
        }, TimeSpan.FromMinutes(1)));
        engine.Stop();

        Assert.Equal((record.Digests, record.Result), (engine.QueryInfo(SimEngineInfoType.allFrameMd5, ""), result));
        Assert.Empty(content.Log.Take());
        ISimLogicManage.Instance.Shut();
        ISimLogicManage.Release();
        SimClient.Release();
        ISimEngine.Release();
    }
}
