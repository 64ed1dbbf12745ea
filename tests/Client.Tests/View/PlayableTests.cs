using Skarn.Platform;

namespace Skarn.Client.Tests;

/// <summary>Timelines on models.</summary>
public sealed class PlayableTests : IDisposable
{
    readonly TestClient _client = new();
    readonly Node _model = new("Model");
    readonly PlayablePlayComponent _player;

    public PlayableTests()
    {
        _player = _model.Add<PlayablePlayComponent>();
        PlayableConfigDatabase.current.noCullConfigs = ["Wave", "Spin", "Late"];
        PlayableConfigDatabase.current.loopConfigs = ["Spin"];
        PlayableConfigDatabase.current.maxStartConfigs = [new("Late", 1.5f)];
    }

    public void Dispose() => _client.Dispose();

    static TimelineAsset Timeline(string name, params TimelineTrack[] tracks)
    {
        var timeline = new TimelineAsset { Name = name };
        timeline.Tracks.AddRange([new TimelineTrack { Clips = { new TimeMachineClip { Duration = 4 } } }, .. tracks]);
        PlayableAssetDatabase.AddPlayable(name, timeline);
        return timeline;
    }

    static Director? Playing(TimelineAsset timeline) => PlayableDirectorManager.current.directors.SingleOrDefault(director => director.Timeline == timeline);

    [Theory]
    [InlineData("Wave", 0, 3, 3.02f)]       // begins anew
    [InlineData("Spin", 0, 3, 0.5f)]        // goes on with its round
    [InlineData("Late", 0, 3, 1.52f)]       // not so late
    [InlineData("Late", 0, 1, 1.02f)]
    [InlineData("Unseen", 0, 0, null)]      // out of view it is not worth it
    public void Rules_say_how_a_timeline_plays(string name, float first, float second, float? time)
    {
        var timeline = Timeline(name);
        _player.Play(name, first);
        _client.Step(0.48f);
        _player.Play(name, second);
        _client.Step(0.04f);
        if (time is { } expected) Assert.Equal(expected, Playing(timeline)!.Time, 0.03);
        else Assert.Null(Playing(timeline));

        _model.Active = false;
        Assert.Null(Playing(timeline));
    }

    [Fact]
    public void Requests_wait_for_the_model()
    {
        var (wave, spin) = (Timeline("Wave"), Timeline("Spin"));
        _player.isWaitLoading = true;
        PlayablePlayMessage.Play(_model, "Wave");
        PlayablePlayMessage.Play(_model, "Spin");
        PlayablePlayMessage.Stop(_model, "Wave");
        Assert.Null(Playing(spin));
        _player.isWaitLoading = false;
        Assert.Equal((true, false), (_player.IsPlaying(spin), _player.IsPlaying(wave)));
        PlayablePlayMessage.Stop(_model, "Spin");
        Assert.False(_player.IsPlaying(spin));
    }

    sealed class Charging : Component, ICheckSkillState
    {
        public bool Waits { get; set; } = true;
        public bool CheckIfSkillWait(string key) => key == "Throw" && Waits;
    }

    [Theory]
    [InlineData(false, 1, 1.1)]     // held where the clip begins
    [InlineData(true, 1, 2)]        // round and round in it
    public void A_timeline_waits_for_its_skill(bool loop, double from, double to)
    {
        var charging = _model.Add<Charging>();
        var timeline = Timeline("Wave", new SkillTimeMachineTrack { Clips = { new SkillTimeMachineClip { key = "Throw", isLoop = loop, Start = 1, Duration = 1 } } });
        _player.Play(timeline, 0);
        _client.Step(1.1f);
        for (var i = 0; i < 20; i++)
        {
            _client.Step(0.1f);
            Assert.InRange(Playing(timeline)!.Time, from, to);
        }
        charging.Waits = false;
        _client.Step(0.06f);
        Assert.InRange(Playing(timeline)!.Time, 2, 2.1);
    }

    [Fact]
    public void A_timeline_jumps_back_and_stands_still_as_its_clips_say()
    {
        var round = Timeline("Wave", new TimeMachineTrack
        {
            Clips =
            {
                new TimeMachineClip { markerLabel = "again", Start = 0.5, Duration = 0.1 },
                new TimeMachineClip { action = TimeMachineClip.TimeMachineAction.JumpToMarker, markerToJumpTo = "again", Start = 1, Duration = 0.5 },
            },
        });
        var still = Timeline("Spin", new TimeMachineTrack { Clips = { new TimeMachineClip { action = TimeMachineClip.TimeMachineAction.Pause, Start = 0.5, Duration = 1 } } });
        _player.Play(round, 0);
        _player.Play(still, 0);
        _client.Step(0.6f);
        for (var i = 0; i < 20; i++)
        {
            _client.Step(0.1f);
            Assert.InRange(Playing(round)!.Time, 0.5, 1.02);
            Assert.InRange(Playing(still)!.Time, 0.5, 0.53);
        }
    }
}
