/*
 * Tests PlayBattleLoader, which plays a recorded battle again, next to the real battles of a
 * BattleRoom. Both use the one static ISimEngine.Instance, so the tests check who owns it: a real
 * battle takes it from a replay, a replay cannot take it from a real battle, and the loader gives
 * it up on Release and Download. The constructor gives the loader a recording; Fight plays a real
 * battle and returns its digests.
 */
using Skarn.Net;
using Skarn.Sim;

namespace Skarn.Client.Tests;

public sealed class ReplayTests : IDisposable
{
    readonly TestClient _client = new();
    readonly BattleRoom _room;
    readonly PlayBattleLoader _loader = new();

    public ReplayTests()
    {
        _room = new(_client);
        var battle = new BattleData { battleType = "VantriEscape", sceneRes = "Cave", battleTime = 30, frameTime = BattleRoom.FrameTime, groups = 4, groupPlayers = 1 };
        // One opening frame and 400 empty ones make 401.
        battle.SetFrames([BattleRoom.Begin(), .. Enumerable.Repeat<byte[]>([], 400)], "");
        _loader.battleData = battle;
    }

    public void Dispose() => _room.Dispose();

    string Fight()
    {
        _room.Open(BattleState.waitStart);
        ISimEngine.Instance!.genFrameMd5s = true;
        _room.SendFrames(BattleRoom.Begin());
        _room.SendEmptyFrames(60);
        _room.CatchUp();
        var engine = ISimEngine.Instance;
        // While the real battle runs, Play is refused, and Stop and Release must leave the
        // battle's engine alone.
        Assert.False(_loader.Play(-1));
        _loader.Stop(PlayBattleLoader.PlayState.none);
        _loader.Release();
        Assert.Same(engine, ISimEngine.Instance);
        var digests = engine.QueryInfo(SimEngineInfoType.allFrameMd5, "");
        _room.Close();
        return digests;
    }

    /// <summary>Whether the other one is still being loaded or played already.</summary>
    [Fact]
    public void A_real_battle_is_the_same_whatever_is_played_again()
    {
        // The measure, taken before any replay has run.
        var digests = Fight();
        // The replay is interrupted after this many steps, from not stepped at all to 20, to catch
        // it in different stages.
        foreach (var steps in (int[])[0, 1, 2, 3, 5, 10, 20])
        {
            Assert.True(_loader.Play(-1));
            for (var step = 0; step < steps; step++) _client.Step();
            // Opens the room over the running replay, without stopping it first.
            Assert.Equal(digests, Fight());
            Assert.False(_loader.isPlaying);
        }
    }

    [Fact]
    public void It_stops_where_it_should_and_goes_on()
    {
        _loader.battleData!.battleType = "Vantri";
        var frames = new List<int>();
        _loader.OnCurrentFrameChanged += frames.Add;
        _loader.genFrameMd5s = true;
        // The second round starts from a finished replay that was not released.
        for (var round = 0; round < 2; round++)
        {
            frames.Clear();
            // The argument is the frame to stop at; -1 plays through to the end.
            Assert.True(_loader.Play(0));
            _client.StepUntil(() => _loader.playState == PlayBattleLoader.PlayState.pause);
            // The loader may report its pause before the engine's thread rests, and frame data can
            // be had only from a resting engine.
            _client.StepUntil(() => ISimEngine.Instance!.GetThreadState() == SimEngineThreadState.paused);
            Assert.StartsWith("当前帧:0\n已播放帧的md5码数据:\n0:", _loader.GetPlayFrameInfo());
            _loader.Resume(-1);
            Assert.Equal("SimEngine运行中，不能获取帧数据", Running());
            _client.StepUntil(() => _loader.playState == PlayBattleLoader.PlayState.finish);
            // The numbers 0 to 401, one more than the recording has frames, without a gap or a
            // repeat.
            Assert.Equal(Enumerable.Range(0, 402), frames);
        }
        _loader.Release();
        Assert.Null(ISimEngine.Instance);

        string Running()
        {
            _client.StepUntil(() => ISimEngine.Instance!.GetThreadState() == SimEngineThreadState.running);
            return _loader.GetPlayFrameInfo();
        }
    }

    /// <summary>Else its digests would be sent as those of the next.</summary>
    [Fact]
    public void A_battle_is_forgotten_when_another_is_fetched()
    {
        Assert.True(_loader.Play(0));
        _client.StepUntil(() => _loader.playState == PlayBattleLoader.PlayState.pause);
        // Even an empty address, which fetches nothing, makes the loader let go of its engine.
        _loader.Download("", static (_, _) => { });
        Assert.Null(ISimEngine.Instance);
    }

    [Theory]
    [InlineData("")]
    [InlineData("file:///etc/passwd")]
    [InlineData("ftp://127.0.0.1/a.battle")]
    [InlineData("http://127.0.0.1:1/a.battle")]
    public void Only_the_web_is_asked_for_battles(string url)
    {
        string? said = null;
        _loader.Download(url, (ok, message) => said = ok ? "ok" : message);
        // The answer may come some steps later, so the client is stepped until the callback has
        // run.
        _client.StepUntil(() => said != null);
        Assert.NotEqual("ok", said);
        // The recording from the constructor is gone after a failed download too, so there is
        // nothing left to play.
        Assert.Equal("", _loader.GetInfo());
        Assert.False(_loader.Play(-1));
    }
}
