/*
 * Follows the engine through a battle: start, frames, pauses of the mirror, a gap in the frames,
 * and the end. The TestEngine feeds frames and records messages; the tests compare these and the
 * frame counter. Handlers that must hear the start are registered in the set-up function, which is
 * given to the constructor because the start is over once it returns.
 */
namespace Skarn.Sim.Tests;

public sealed class FrameLoopTests
{
    [Fact]
    public void Start_comes_before_the_frames_and_stop_after_them()
    {
        var heard = new List<string>();
        void SetUp(ISimEngine engine)
        {
            engine.RegEventCallback("engine", SimEventType.onStart, (object? _, StartEventArgs args) => heard.Add($"start with {args.startInfo}"));
            engine.RegEventCallback("engine", SimEventType.onFrame, (object? _, FrameEventArgs args) => heard.Add($"frame {args.frame} at {engine.tick}"));
            engine.RegEventCallback("engine", SimEventType.onStop, (object? _, EventArgs _) => heard.Add("stop"));
        }

        // Nothing to do inside: the constructor runs the three frames and leaving the block stops
        // the engine.
        using (new TestEngine(SetUp, frames: 3)) { }

        Assert.Equal(["start with set-up", "frame 0 at 0", "frame 1 at 50", "frame 2 at 100", "stop"], heard);
    }

    [Theory]
    [InlineData(199, false)]
    [InlineData(250, true)]
    public void Mirror_stands_still_while_the_engine_is_far_behind(int frames, bool paused)
    {
        using var battle = new TestEngine(frames: frames);

        // Frames are numbered from 0, so after 199 of them the counter stands at 198.
        Assert.Equal(frames - 1, battle.Engine.frame);
        Assert.Equal(paused, battle.Engine.clientPaused);
        Assert.Equal(paused ? 1 : 0, battle.Messages.Count(message => message.Type == SimMessageType.pause));

        // A paused mirror does not resume at once: it stays paused for two more frames and goes on
        // with the third, sending one "resume". One that was not paused sends neither message.
        battle.Run(2);
        Assert.Equal(paused, battle.Engine.clientPaused);

        battle.Run(1);
        Assert.False(battle.Engine.clientPaused);
        Assert.Equal(paused ? 1 : 0, battle.Messages.Count(message => message.Type == SimMessageType.resume));
    }

    [Fact]
    public void Mirror_waits_for_the_scene_and_then_learns_where_the_player_stands()
    {
        using var battle = new TestEngine(engine => engine.SetLoadingScene(true));
        battle.Engine.CreateMainPlayer(0, 0, 0, 0, SimCollideFactory.get(SimCollideType.point));
        battle.Run(1);
        Assert.True(battle.Engine.clientPaused);

        battle.Engine.SetLoadingScene(false);
        battle.Run(1);

        // The order matters: the position comes after the mirror runs again.
        Assert.Equal([SimMessageType.resume, SimMessageType.stopAt], battle.Messages.TakeLast(2).Select(message => message.Type));
    }

    [Fact]
    public void Engine_waits_at_a_missing_frame()
    {
        using var battle = new TestEngine();
        battle.MissingFrame = 3;
        // Frames 0 to 9 are delivered but 3 is missing, so the engine stops after 2 and must not
        // skip ahead.
        battle.Run(10);
        Assert.Equal(2, battle.Engine.frame);

        battle.MissingFrame = null;
        // Adds no frame. Once the gap is filled, the frames that were waiting run up to 9.
        battle.Run(0);
        Assert.Equal(9, battle.Engine.frame);
    }

    [Fact]
    public void Rules_may_end_the_battle_within_a_frame()
    {
        static void SetUp(ISimEngine engine) => engine.RegEventCallback("engine", SimEventType.onFrame, (object? _, FrameEventArgs args) =>
        {
            if (args.frame == 4) engine.StopBattle("{}");
        });
        using var battle = new TestEngine(SetUp);

        battle.Run(10);
        // The battle has already ended in frame 4, without the rest of the ten frames. Stopping
        // after that must leave the frame counter alone and let "end" be the last message.
        battle.Engine.Stop();

        Assert.Equal(4, battle.Engine.frame);
        Assert.Equal([SimMessageType.stopBattle, SimMessageType.end], battle.Messages.TakeLast(2).Select(message => message.Type));
        Assert.Equal(SimEngineThreadState.none, battle.Engine.GetThreadState());
        // Pausing needs a running engine; otherwise it returns false and logs an error instead of
        // throwing.
        Assert.False(battle.Engine.Pause());
        Assert.Equal(["error SimEngine Pause failed, not in running"], battle.TakeErrors());
    }
}
