/*
 * Plays timelines on a model through PlayablePlayComponent and checks where the running Director
 * stands after some time. The constructor puts the player on a node and fills the shared config
 * database by timeline name, so the name a test picks decides how its timeline behaves. Timeline
 * builds and registers an asset, the test plays it and moves the clock with _client.Step, and
 * Playing looks the director up again. Later tests add a loaded animator, a piece of UI or
 * materials for the clips to work on, and StepSmb counts how often an animator state calls it.
 */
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
        // A name outside noCullConfigs gets no director here, as "Unseen" shows, so other tests
        // borrow "Wave" and "Spin" even where their rules don't matter.
        PlayableConfigDatabase.current.noCullConfigs = ["Wave", "Spin", "Late"];
        PlayableConfigDatabase.current.loopConfigs = ["Spin"];
        PlayableConfigDatabase.current.maxStartConfigs = [new("Late", 1.5f)];
    }

    public void Dispose() => _client.Dispose();

    static TimelineAsset Timeline(string name, params TimelineTrack[] tracks)
    {
        var timeline = new TimelineAsset { Name = name };
        // The clip of 4 seconds gives a timeline without tracks of its own something to last for;
        // a start at 3 still lies within it.
        timeline.Tracks.AddRange([new TimelineTrack { Clips = { new TimeMachineClip { Duration = 4 } } }, .. tracks]);
        PlayableAssetDatabase.AddPlayable(name, timeline);
        return timeline;
    }

    /// <summary>
    /// Null when no director plays the asset, but an exception when two do, so a second Play that
    /// left the first director running would fail here.
    /// </summary>
    static Director? Playing(TimelineAsset timeline) => PlayableDirectorManager.current.directors.SingleOrDefault(director => director.Timeline == timeline);

    /// <summary>
    /// The second Play comes after 0.48 s and another 0.04 s follow. "Wave" restarts at 3 and comes
    /// to about 3.04. "Spin" loops and ignores the new start, so it reaches 0.52. "Late" may start
    /// at 1.5 at most, so 3 ends near 1.54, while 1 is below the limit and ends near 1.04.
    /// </summary>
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
        // The tolerance leaves room for frames: 3.02 accepts 2.99 to 3.05.
        if (time is { } expected) Assert.Equal(expected, Playing(timeline)!.Time, 0.03);
        else Assert.Null(Playing(timeline));

        // Switching the model off must end the timeline at once, as no Step comes between.
        _model.Active = false;
        Assert.Null(Playing(timeline));
    }

    [Fact]
    public void Requests_wait_for_the_model()
    {
        var (wave, spin) = (Timeline("Wave"), Timeline("Spin"));
        // While this is set, requests are kept and not played. The Stop has to take back the kept
        // "Wave", and clearing the flag plays what is left without waiting for a Step.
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
        /// <summary>
        /// The key must match too, so a clip with another key would not be held by this component.
        /// </summary>
        public bool CheckIfSkillWait(string key) => key == "Throw" && Waits;
    }

    /// <summary>
    /// The clip lies from 1 to 2 s. Unheld, the timeline would stand near 3.1 after the twenty
    /// steps, so staying in the range proves the wait.
    /// </summary>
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
        // Once the skill stops waiting, the time jumps to the clip's end: 0.06 s are too short to
        // get from 1 to 2 by running.
        charging.Waits = false;
        _client.Step(0.06f);
        Assert.InRange(Playing(timeline)!.Time, 2, 2.1);
    }

    [Fact]
    public void A_timeline_jumps_back_and_stands_still_as_its_clips_say()
    {
        // The jump clip at 1 s leads back to the clip labelled "again" at 0.5 s, so a round takes
        // about half a second and the twenty steps cover some four of them. The upper bound of
        // 1.02 allows for the frame that runs past 1 before the jump.
        var round = Timeline("Wave", new TimeMachineTrack
        {
            Clips =
            {
                new TimeMachineClip { markerLabel = "again", Start = 0.5, Duration = 0.1 },
                new TimeMachineClip { action = TimeMachineClip.TimeMachineAction.JumpToMarker, markerToJumpTo = "again", Start = 1, Duration = 0.5 },
            },
        });
        // Its time stops at 0.5, where the clip begins, although the clip lasts a second and more
        // than two go by.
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

    // ---- animators

    sealed class OwnEffects : Component, IEffectPoolProvider
    {
        /// <summary>
        /// Gives "Skin_stars" for type Skin and key "stars", the form under which the test puts its
        /// effects into the pool.
        /// </summary>
        public string GetEffectPool(EffectType type, string key) => $"{type}_{key}";
    }

    /// <summary>
    /// Loads a controller from XML through a bundle, as a child "Body" of the model, and hands the
    /// animator to the player so that animator tracks can find it. Run has to drive Load to its
    /// end, because Load sets the captured local that is returned.
    /// </summary>
    Animator AddAnimator(string controller)
    {
        _client.AddBundle("states", ("hero", nameof(AnimatorController), $"<Animator>{controller}</Animator>"));
        Animator? animator = null;
        _client.Run(Load());
        return animator!;

        IEnumerator<IWait?> Load()
        {
            var load = AssetBundleManager.LoadAssetAsync("states", "hero", typeof(AnimatorController));
            // The asset can be taken from the request only after the yield has waited for it.
            yield return load;
            animator = new Node("Body", _model).Add(new Animator { Controller = load.GetAsset<AnimatorController>() });
            _player.SetAnimator(animator);
        }
    }

    [Fact]
    public void States_show_effects_on_their_model()
    {
        _model.Add<EffectList>();
        _model.Add<OwnEffects>();
        new Node().Add(new EffectManager { database = new() });
        foreach (var effect in (string[])["Skin_stars", "Role_smoke"]) ObjectPoolDatabase.Add(effect, Node.NewTemplate(effect));
        // The smoke names no type and is asked for as Role. It goes after its destroyTime of 0.5
        // s, between the looks at 0.4 and 0.7 s, while the stars stay until the state is left.
        var animator = AddAnimator("""
            <bool name="Dizzy" />
            <layer name="body">
              <state name="idle"><to state="dizzy" when="Dizzy" /></state>
              <state name="dizzy"><to state="idle" when="!Dizzy" />
                <StateEffectSmb type="Skin" key="stars" /><CreateEffectSmb key="smoke" destroyTime="0.5" />
              </state>
            </layer>
            """);
        _client.Step(0.1f);
        Assert.Equal("", Shown());
        animator.SetBool("Dizzy", true);
        _client.Step(0.4f);
        Assert.Equal("Skin_stars Role_smoke", Shown());
        _client.Step(0.3f);
        Assert.Equal("Skin_stars", Shown());
        animator.SetBool("Dizzy", false);
        _client.Step(0.1f);
        Assert.Equal("", Shown());

        // Names come in the order of the list, which the expected strings rely on.
        string Shown() => string.Join(' ', _model.Get<EffectList>()!.items.Select(static item => item.loan.Instance?.Name));
    }

    /// <summary>In the first round it was heard twice when the state had lasted longer before, and not at all after a model's way through the pool.</summary>
    [Fact]
    public void States_do_something_once_in_each_round()
    {
        var animator = AddAnimator("""
            <bool name="Walks" />
            <layer name="body">
              <state name="idle"><to state="walk" when="Walks" /></state>
              <state name="walk"><to state="idle" when="!Walks" /><StepSmb m_runType="Time" m_runTime="0.5" /></state>
            </layer>
            """);
        // Three calls in 2.8 s fit rounds of one second with calls at 0.5, 1.5 and 2.5; 0.8 s pass
        // just the first of these.
        Assert.Equal(3, Walk(2.8f));
        animator.SetBool("Walks", false);
        _client.Step(0.1f);
        Assert.Equal(1, Walk(0.8f));
        animator.Enabled = false;
        animator.Enabled = true;
        Assert.Equal(1, Walk(0.8f));

        int Walk(float seconds)
        {
            // The count is static and would otherwise carry over from the walk before.
            StepSmb.Heard = 0;
            animator.SetBool("Walks", true);
            _client.Step(seconds);
            return StepSmb.Heard;
        }
    }

    /// <summary>It took its own value for the former one from the second round on.</summary>
    [Fact]
    public void Animators_get_back_what_a_repeated_timeline_changed()
    {
        var animator = AddAnimator("""<int name="Mood" value="3" /><layer name="body"><state name="idle" /></layer>""");
        var timeline = Timeline("Spin", new AnimatorPlayableTrack { Clips = { new AnimatorPlayableClip { opType = AnimatorPlayableClip.AnimatorOp.SetInt, valueName = "Mood", intValue = 7, useResetValue = false, Duration = 1 } } });
        _player.Play(timeline, 0);
        // Six seconds go beyond the timeline's 4, so the looping clip sets 7 a second time, when
        // Mood is 7 already. With useResetValue off the value outlasts the clip, and Stop must
        // still bring back the 3 from before the first round.
        _client.Step(6);
        Assert.Equal(7, animator.GetInt("Mood"));
        _player.Stop(timeline);
        Assert.Equal(3, animator.GetInt("Mood"));
    }

    // ---- pieces of UI

    [Fact]
    public void Clips_change_a_piece_of_UI_for_as_long_as_they_last()
    {
        new Node().Add(new EffectManager { database = new() });
        ObjectPoolDatabase.Add("sparks", Node.NewTemplate("sparks"));
        var coins = new Node("coins").Add(new UIComponent { key = "coins" });
        coins.Node.Add<Label>();
        // Both clips find their target by runtimeKey, which equals the key of the UIComponent. The
        // effect lasts from 0 to 1 s and the hiding from 0.5 to 0.8 s, so the looks at 0.2, 0.6,
        // 0.9 and 1.2 s fall before, in and after the hiding, and after the effect.
        var timeline = Timeline("Wave", new UIComponentPlayableTrack
        {
            Clips =
            {
                new UIComponentCreateEffectClip { prefab = "sparks", offset = new(0, 20, 0), useRuntimeComponent = true, runtimeKey = "coins", Duration = 1 },
                new UIComponentVisibleClip { useRuntimeComponent = true, runtimeKey = "coins", Start = 0.5, Duration = 0.3 },
            },
        });
        _player.Play(timeline, 0);
        _client.Step(0.2f);
        Assert.Equal((20, true), (coins.Node.Find("sparks")!.LocalPosition.Y, coins.visible));
        _client.Step(0.4f);
        Assert.Equal((false, false), (coins.visible, coins.effectList.Visible));
        _client.Step(0.3f);
        Assert.Equal((true, true), (coins.visible, coins.effectList.Visible));
        _client.Step(0.3f);
        Assert.Empty(coins.effectList.items);
    }

    /// <summary>A model that is loaded late, or is still see-through, is bound while the clip runs.</summary>
    [Fact]
    public void A_clip_paints_a_model_that_comes_after_its_beginning()
    {
        var (normal, burnt) = (new Material(), new Material());
        var renderer = _model.Add(new ModelRenderer { SharedMaterial = normal });
        var materials = _model.Add(new RenderMaterialController { m_changeMaterialRenderList = [new() { render = renderer, materials = [normal, burnt] }] });
        var track = new RenderMaterialPlayableTrack { Clips = { new RenderMaterialSetMaterialAsset { materialIndex = 1, Duration = 1 } } };
        var director = new Node("Timeline").Add(new Director { Timeline = new TimelineAsset { Tracks = { track } } });
        // The director runs with the track unbound for 0.1 s. Bind then comes in the middle of the
        // clip, which must still paint with material 1 and give the normal one back when it ends
        // after 1 s.
        director.Play();
        _client.Step(0.1f);
        director.Bind(track, materials);
        _client.Step(0.1f);
        Assert.Equal(burnt, renderer.SharedMaterial);
        _client.Step(1);
        Assert.Equal(normal, renderer.SharedMaterial);
    }
}

/// <summary>A step that can be heard.</summary>
public sealed class StepSmb : BaseSmb
{
    /// <summary>
    /// Static because the animator makes its own StepSmb from the controller's XML, so a test has
    /// no instance to ask.
    /// </summary>
    public static int Heard { get; set; }

    protected override void Run(Animator animator) => Heard++;
}
