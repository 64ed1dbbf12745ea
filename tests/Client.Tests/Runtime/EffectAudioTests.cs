/*
 * Checks which sounds are begun, where they sound and when they end, for the EffectAudioManager
 * and for the components and timeline tracks that play through it or through a node's own
 * AudioController. The constructor builds the manager from a bundle, gives it half-second clips
 * and adds a viewer, without which there is no view to measure distances from. The tests then play
 * keys, step the game's time and count the playing sources below the manager's root node.
 */
using System.Numerics;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

public sealed class EffectAudioTests : IDisposable
{
    readonly TestClient _client = new();
    readonly EffectAudioManager _manager;

    public EffectAudioTests()
    {
        // The group "near" knows hit, late and hum; late waits 0.2 seconds and hum is listed in
        // audioSyncs. The key "untyped" gets a clip below but stands in no group, and "unknown"
        // has neither.
        _client.AddBundle("sounds",
            ("source", nameof(Template), "<Node><SoundSource SpatialBlend='1' PlayOnWake='true' /></Node>"),
            ("near", nameof(EffectTypeAudioGroup), """{ "type": "near", "sourceTemplate": "source", "keys": ["hit", "late", "hum"] }"""),
            ("effects", nameof(EffectAudioDatabase), """{ "groups": ["near"], "audioSyncs": ["hum"], "audioDelays": [{ "key": "late", "delayTime": 0.2 }] }"""),
            ("shown", nameof(EffectPlayAudioKeySetting), """{ "playAudioKeys": ["hit"] }"""),
            ("battle", nameof(Template), "<Node><EffectAudioManager database='effects' setting='shown' /></Node>"));
        var load = AssetBundleManager.LoadAssetAsync("sounds", "battle", typeof(Template));
        _client.StepUntil(() => load.IsDone);
        // Cloning the template brings the manager to life, so EffectAudioManager.current can be
        // read only after it.
        load.GetAsset<Template>()!.Clone();
        _manager = EffectAudioManager.current!;
        // Rate / 2 samples last half a second, and the times stepped in the tests rest on that.
        foreach (var key in (string[])["hit", "late", "hum", "untyped"]) AudioDatabase.Add(key, new(1, new short[SoundClip.Rate / 2]));

        var viewer = ClientObject.Create(default, default, SimObjectType.player, LogicType.player, new(), new());
        viewer.collide = new SimPointCollide();
        VisualManager.AddClientObject(viewer);
        VisualManager.AddViewer(viewer.visualID);
    }

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// Searched anew at each call, since sources come and go. Single demands exactly one such root,
    /// so this throws if the manager has not made it. Sources on other nodes, such as a hero's own,
    /// are not counted.
    /// </summary>
    static SoundSource[] Sources => [.. GameLoop.Current.TopNodes.Single(static node => node && node.Name == "Effect Audio Root").GetAllBelow<SoundSource>()];
    static int Playing => Sources.Count(static source => source.IsPlaying);

    [Fact]
    public void Sounds_at_a_place_share_sources_and_may_begin_late()
    {
        _manager.Play("hit", new(1, 2, 3), Quaternion.Identity);
        _manager.Play("late", default, Quaternion.Identity);
        _manager.Play("untyped", default, Quaternion.Identity);
        _manager.Play("unknown", default, Quaternion.Identity);
        // The delayed sound counts as playing while it still waits. After 0.6 seconds hit (0 to
        // 0.5) is over and late (0.2 to 0.7) is not; after 0.8 both are. The next hit takes a free
        // source, so there are still two.
        Assert.Equal(2, Playing);
        Assert.Equal(new(1, 2, 3), Sources[0].Node.Position);
        _client.Step(0.6f);
        Assert.Equal(1, Playing);
        _client.Step(0.2f);
        Assert.Equal(0, Playing);
        _manager.Play("hit", default, Quaternion.Identity);
        Assert.Equal(2, Sources.Length);
    }

    [Theory]
    [InlineData(2490, 1)]
    [InlineData(2510, 0)]       // Beyond the view, its margin and 1000 more.
    public void Sounds_far_from_all_that_is_seen_are_not_begun(float distance, int heard)
    {
        _manager.Play("hit", new(distance, 0, 0), Quaternion.Identity);
        Assert.Equal(heard, Playing);
    }

    [Fact]
    public void Sounds_follow_what_makes_them_and_end_with_it()
    {
        var bee = new Node("Bee");
        var loop = _manager.PlayLoop("hum", bee);
        // The same key once as a loop and once as a single sound: both move with the bee, but
        // after a second only the loop is left.
        _manager.Play("hum", bee);
        bee.Position = new(5, 0, 0);
        _client.Step();
        Assert.All(Sources, static source => Assert.Equal(5, source.Node.Position.X));
        _client.Step(1);
        Assert.Equal(1, Playing);

        // PlayLoop answers -1 when it cannot play, so stopping -1 must leave the other loops
        // alone.
        _manager.StopLoop(-1);
        Assert.Equal(1, Playing);
        _manager.StopLoop(loop);
        Assert.Equal(0, Playing);

        // Handles count up by one for each loop begun. Switching the node off ends its loop at the
        // next step, without StopLoop.
        Assert.Equal(loop + 1, _manager.PlayLoop("hum", bee));
        bee.Active = false;
        _client.Step();
        Assert.Equal(0, Playing);
        Assert.Equal(-1, _manager.PlayLoop("unknown", bee));
    }

    /// <summary>Of blows that sound alike at once, one is enough.</summary>
    [Fact]
    public void Each_of_a_swarm_hums_until_it_falls_silent_itself()
    {
        // Both loops begin at the same moment, well within this pause, and still both must sound:
        // the pause may hold back single sounds but not loops. Stopping the left one leaves the
        // one at 9.
        _manager.database!.equalPause = 0.08f;
        Node[] bees = [new("Left") { Position = new(-9, 0, 0) }, new("Right") { Position = new(9, 0, 0) }];
        var loops = Array.ConvertAll(bees, bee => _manager.PlayLoop("hum", bee));
        _client.Step(1);
        Assert.Equal(2, Playing);
        _manager.StopLoop(loops[0]);
        Assert.Equal(9, Sources.Single(static source => source.IsPlaying).Node.Position.X);
        _manager.StopLoop(loops[1]);
        Assert.Equal(0, Playing);
    }

    [Fact]
    public void An_effect_hums_only_while_it_is_shown()
    {
        var effect = new Node("Effect");
        effect.Add(new EffectAudioPlayComponent { key = "hum", loop = true });
        var hit = new Node("Hit");
        hit.Add(new EffectAudioPlayComponent { key = "hit" });
        // Adding the component to an active node begins its sound at once, without a step.
        Assert.Equal(2, Playing);
        hit.Active = false;
        _client.Step();
        Assert.Equal(1, Playing);
        // A looping component stops its sound the moment its node goes dark, whereas the single
        // sound above is checked only after a step.
        effect.Active = false;
        Assert.Equal(0, Playing);

        _manager.PlayLoop("hum", new Node("Bee"));
        _manager.Clear();
        _client.Step();
        // Clear removes the sources but not the root, or Sources would throw here. The manager
        // stays usable and makes a new source for the next sound.
        Assert.Empty(Sources);
        _manager.Play("hit", default, Quaternion.Identity);
        Assert.Equal(1, Playing);
    }

    [Fact]
    public void Timelines_play_the_sounds_of_the_scene()
    {
        var hero = new Node("Hero");
        hero.Add<SoundSource>();
        hero.Add<AudioController>();
        _client.Step();
        var voice = new AudioControllerTrack { Name = "voice", Clips = { new AudioControllerClip { key = "hit", Duration = 1 } } };
        var effects = new EffectAudioPlayableTrack { Clips = { new EffectAudioPlayableAsset { key = "hum", transformRef = "hero", Duration = 1 } } };
        var director = new Node("Director").Add(new Director { Timeline = new() { Tracks = { voice, effects } } });
        director.Refer("hero", hero);
        _client.Step();
        // The effect track finds its node by the name given to Refer and plays through the
        // manager. The voice track has no controller bound yet, so the hero is silent.
        Assert.Equal((false, 1), (hero.Get<SoundSource>()!.IsPlaying, Playing));

        // Bound late, it is still heard.
        director.Bind(voice, hero);
        _client.Step();
        Assert.True(hero.Get<SoundSource>()!.IsPlaying);
    }

    [Fact]
    public void A_sound_is_not_begun_again_before_it_has_ended()
    {
        var hero = new Node("Hero");
        var source = hero.Add<SoundSource>();
        var voice = hero.Add<AudioController>();
        _client.Step();
        voice.PlayAudio("hit", repeat: false);
        _client.Step(0.4f);
        // Still playing at 0.4 seconds, so this call changes nothing. Had it begun the clip anew,
        // the sound would last until 0.9 and still be heard at 0.6.
        voice.PlayAudio("hit", repeat: false);
        _client.Step(0.2f);
        Assert.False(source.IsPlaying);
        voice.PlayAudio("hit", repeat: false);
        Assert.True(source.IsPlaying);
    }
}
