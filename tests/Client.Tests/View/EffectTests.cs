/*
 * Checks what players see on and around the models of a battle: particles, pooled effects,
 * floating texts, skills, camera, timelines, buffers and prop balls. Most tests register templates
 * under a key, add the manager that uses them, trigger something through the game's own calls and
 * step the client before they look. Those steps matter, because much of what is asked for appears
 * in a later frame. Models are found by the visualID of a player, and effects by node name through
 * Shown, which ignores what is not active in the tree.
 */
using System.Numerics;
using Skarn.Platform;
using Skarn.Sim;

namespace Skarn.Client.Tests;

/// <summary>Effects, floating texts and skills on the models of a battle.</summary>
public sealed class EffectTests : IDisposable
{
    readonly ShownBattle _battle = new();

    public void Dispose() => _battle.Dispose();

    static Node ModelOf(ClientObject player) => VisualManager.GetGameObject(player.visualID)!;

    static Node Template(string name, params ReadOnlySpan<Component> components)
    {
        var template = Node.NewTemplate(name);
        foreach (var component in components) template.Add(component);
        return template;
    }

    /// <summary>
    /// Looks at the top nodes themselves and then below them, and gives null when no match is
    /// active in the tree. "Not there" and "there but hidden" are therefore the same to a test.
    /// </summary>
    static Node? Shown(string name) => GameLoop.Current.TopNodes.Select(top => top.Active && top.Name == name ? top : top.Find(name)).FirstOrDefault(static found => found is { ActiveInTree: true });

    /// <summary>
    /// A coroutine for the client's Run: it yields until the load has finished and then hands the
    /// asset to take, so take never sees a load under way.
    /// </summary>
    static IEnumerator<IWait?> Load<T>(string bundle, string name, Action<T> take) where T : Asset
    {
        var load = AssetBundleManager.LoadAssetAsync(bundle, name, typeof(T));
        yield return load;
        take(load.GetAsset<T>()!);
    }

    // ---- particles

    static Particle[] Particles()
    {
        // Particle effects are drawn by a system below one common root, so the count covers the
        // effects of several models. Before any system exists the result is empty. At most ten are
        // read.
        var particles = new Particle[10];
        return particles[..(GameLoop.Current.TopNodes.Single(static top => top.Name == "Simple Effect Root").GetBelow<ParticleSystem>()?.Read(particles) ?? 0)];
    }

    static SimpleEffectManager AddParticleEffects()
    {
        // Loop is off and the rate is 0, so sparks appear when the manager emits them and not by
        // themselves. Speed 50 is what a flight without a time of its own goes by.
        SimpleEffectDatabase.AddPrefab("spark", Template("spark", new ParticleSystem { Loop = false, Rate = 0, Lifetime = 100, Speed = 50, Size = 30, MaxCount = 3 }));
        return new Node().Add(new SimpleEffectManager { visualSetting = new() });
    }

    [Fact]
    public void Particle_effects_follow_their_model_and_hide_with_it()
    {
        var effects = AddParticleEffects();
        var player = ShownBattle.Player;
        int stays = effects.CreateObjectOn(player.visualID, "spark", ModelOf(player)), never = effects.CreateObjectOn(player.visualID, "spark", ModelOf(player));
        effects.CreateObjectOn(player.visualID, "spark", ModelOf(player));
        // Taken back before the first step, so this one must never appear: of three requests, two
        // particles remain.
        effects.DestroyObjectOn(never);
        _battle.Client.Step();
        Assert.Single(Particles());         // One in a frame.
        _battle.Client.Step(0.1f);
        Assert.Equal(2, Particles().Length);

        ModelOf(player).Position += new Vector3(50, 0, 0);
        // A hidden model keeps its particles, which still follow it but have size 0. They return
        // to size 30 when it is visible again.
        VisualManager.SetLogicVisible(player.visualID, false);
        _battle.Client.Step();
        Assert.All(Particles(), particle => Assert.Equal((ModelOf(player).Position, 0), (particle.Position, particle.Size)));
        VisualManager.SetLogicVisible(player.visualID, true);
        effects.DestroyObjectOn(stays);
        _battle.Client.Step(0.06f);
        Assert.Equal(30, Particles().Single().Size);
    }

    /// <summary>
    /// The target is 100 away. In 2 s, or at the template's speed of 50, a spark is at 50 after one
    /// second and gone after 2.1 s. In the last case start and target are the same place, and a
    /// flight of no length must end as well.
    /// </summary>
    [Theory]
    [InlineData(2, 0.5f)]     // in so many seconds
    [InlineData(0, 0.5f)]     // as fast as its template says
    [InlineData(2, 0)]        // nowhere
    public void Flights_chase_their_target_and_end_there(float flyTime, float sideways)
    {
        var effects = AddParticleEffects();
        Node from = new("from"), to = new("to") { Position = new(sideways > 0 ? 100 : 0, 0, 0) };
        effects.CreateFlyO2O("spark", from, to, flyTime);
        _battle.Client.Step(1);
        // Moves the target during the flight, so that the spark has to follow it instead of a
        // place fixed at the start.
        to.Position += new Vector3(0, 0, sideways);
        if (sideways > 0) Assert.Equal(50, Particles().Single().Position.X, 2f);
        _battle.Client.Step(1.1f);
        Assert.Empty(Particles());
    }

    // ---- whole templates

    /// <summary>It took the effect off the model that had it by then.</summary>
    [Fact]
    public void Who_ends_an_effect_that_is_over_does_not_end_another_models()
    {
        ObjectPoolDatabase.Add("glow", Template("glow"));
        new Node().Add(new EffectManager { database = new() });
        EffectList mine = ModelOf(ShownBattle.Player).Get<EffectList>()!, theirs = ModelOf(ShownBattle.Friend).Get<EffectList>()!;
        var old = mine.CreateEffect("glow", PointType.Center, default, true, null);
        _battle.Client.Step();
        var glow = Shown("glow")!;
        // An effect that goes inactive returns to its pool, and the next request, made by the
        // other model, gets this same node.
        glow.Active = false;                // It ends by itself.

        theirs.CreateEffect("glow", PointType.Center, default, true, null);
        _battle.Client.Step();
        // The old number still names an effect of this list, but its node now belongs to the other
        // model. Ending it must leave the node alone, and the effect created next must get a
        // different one.
        mine.DestroyEffect(old, 0);
        mine.CreateEffect("glow", PointType.Center, default, true, null);
        _battle.Client.Step();
        Assert.True(glow.ActiveInTree);
        Assert.Equal(glow, Assert.Single(theirs.items).loan.Instance);
    }

    /// <summary>Lets a player wear a body with these places, and an effect upon its middle.</summary>
    (Node Model, Node Glow) WearGlow(ClientObject player, params PointType[] places)
    {
        ObjectPoolDatabase.Add("glow", Template("glow"));
        ObjectPoolDatabase.Add("Ant_1_big", BodyWith(places));
        new Node().Add(new EffectManager { database = new() });
        // The attribute value is the last part of the pool key "Ant_1_big". The step lets the new
        // body arrive before the effect looks for its place on it.
        player.SetAttr(Attr.replaceModel, "big");
        _battle.Client.Step(0.1f);
        var worn = ModelOf(player).Get<EffectList>()!;
        worn.CreateEffect("glow", PointType.Center, default, true, null);
        _battle.Client.Step();
        return (ModelOf(player), Assert.Single(worn.items).loan.Instance!);
    }

    /// <summary>
    /// Without places the body has an empty PointList, which is the case of a body with nowhere to
    /// hang an effect.
    /// </summary>
    static Node BodyWith(params ReadOnlySpan<PointType> places)
    {
        var body = Template("Body", new PointList());
        foreach (var place in places) new Node("place", body).Add(new Point { type = place });
        return body;
    }

    /// <summary>Who burned when he went out of view came back burning, and burned for the rest of the battle.</summary>
    [Fact]
    public void A_body_comes_back_into_view_without_its_former_effects()
    {
        var enemy = ShownBattle.Enemies[0];
        var (model, glow) = WearGlow(enemy, PointType.Center);
        Assert.Equal("place", glow.Parent!.Name);

        VisualManager.ChangeViewID(-1);
        _battle.Client.Step(3.2f);
        // Makes sure that the model really went out of view; otherwise its coming back would prove
        // nothing.
        Assert.False(model.ActiveInTree);
        VisualManager.ChangeViewID(ShownBattle.Player.visualID);
        _battle.Client.Step(0.1f);
        Assert.Equal((true, false), (model.ActiveInTree, glow.ActiveInTree));
    }

    /// <summary>It went to the middle of the map.</summary>
    [Fact]
    public void An_effect_stays_where_it_is_when_the_next_body_has_no_place_for_it()
    {
        var player = ShownBattle.Player;
        var (_, glow) = WearGlow(player, PointType.Center);
        var place = glow.Position;
        // A place at the origin could not be told from an effect that has lost its place, so the
        // test insists on another one.
        Assert.NotEqual(default, place);

        ObjectPoolDatabase.Add("Ant_1_small", BodyWith());
        player.SetAttr(Attr.replaceModel, "small");
        _battle.Client.Step(0.1f);
        // The effect lives on without a parent and keeps its world position when the new body
        // offers no point for it.
        Assert.Equal((true, null, place), (glow.ActiveInTree, glow.Parent, glow.Position));
    }

    // ---- texts

    void AddTexts(BalloonType type)
    {
        // The database entry names its prefab by key, and the template and an animation lie in the
        // same bundle under that name, so the three assets have to go together.
        _battle.Client.AddBundle("texts",
            ($"{type}", "Template", $"""<Node name="{type}"><FlowText /><Label text="zzz" /></Node>"""), ($"{type}", "FlowTextAnimation", "{}"),
            ("kinds", "FlowTextDatabase", $$"""{ "items": [{ "key": "{{type}}", "prefab": "{{type}}" }], "animations": ["*"] }"""));
        _battle.Client.Run(Load<FlowTextDatabase>("texts", "kinds", static database =>
        {
            // The database is told of its adding before a manager starts to use it.
            database.OnAdd();
            new Node().Add(new FlowTextManager { database = database });
        }));
    }

    /// <summary>
    /// Damage is written with a minus sign and critical hits without one. Numbers are shown to the
    /// player who caused them, while a state such as stun is shown whoever caused it, and with no
    /// number the label keeps the template's text.
    /// </summary>
    [Theory]
    [InlineData(true, BalloonType.damage, 120, "-120")]
    [InlineData(true, BalloonType.critical, 120, "120")]
    [InlineData(false, BalloonType.damage, 120, null)]      // Somebody else's.
    [InlineData(false, BalloonType.stun, null, "zzz")]      // What its template says.
    public void Players_see_their_own_numbers_and_everybodys_state(bool own, BalloonType type, int? value, string? text)
    {
        AddTexts(type);
        var (player, target) = (own ? ShownBattle.Player : ShownBattle.Friend, ShownBattle.Friend);
        FlowTextManager.current!.OnBalloon(value is { } number ? VarList.Of((short)type, player.simObjId, target.simObjId, number) : VarList.Of((short)type, player.simObjId, target.simObjId));
        var said = "";
        // A text may take some frames to appear, so the loop allows ten steps. Where none is
        // expected, all ten pass and said stays empty.
        for (var i = 0; i < 10 && said == ""; i++)
        {
            _battle.Client.Step();
            said = FlowTextManager.current!.runningFlowTextCount > 0 ? Shown(type.ToString())!.Get<Label>()!.text : "";
        }
        Assert.Equal(text ?? "", said);
    }

    [Fact]
    public void A_word_that_still_stands_over_a_player_is_not_written_again()
    {
        AddTexts(BalloonType.stun);
        var texts = FlowTextManager.current!;
        // The third request repeats the first while its word is still to come, and a later one
        // comes while it stands. Both are dropped, which leaves two texts for two players.
        foreach (var target in (ClientObject[])[ShownBattle.Player, ShownBattle.Friend, ShownBattle.Player]) texts.Create(target.visualID, BalloonType.stun);
        _battle.Client.Step(0.1f);
        texts.Create(ShownBattle.Player.visualID, BalloonType.stun);
        _battle.Client.Step(0.1f);
        Assert.Equal(2, texts.runningFlowTextCount);

        // After 3 s the words are gone, and the same request is accepted again.
        _battle.Client.Step(3);
        texts.Create(ShownBattle.Player.visualID, BalloonType.stun);
        _battle.Client.Step(0.1f);
        Assert.Equal(1, texts.runningFlowTextCount);
    }

    // ---- skills

    [Fact]
    public void Models_show_skills_and_go_on_when_they_are_released()
    {
        var timeline = new TimelineAsset();
        timeline.Tracks.Add(new SkillTimeMachineTrack { Clips = { new SkillTimeMachineClip { key = "Throw", Start = 0.2, Duration = 0.1 } } });
        // This clip lies on an ordinary track and gives the timeline a length of 1 s, so the
        // director has something left to play after the hold.
        timeline.Tracks.Add(new TimelineTrack { Clips = { new SkillTimeMachineClip { Duration = 1 } } });
        var player = ShownBattle.Player;
        var root = ModelOf(player);
        var director = new Node("skill", root).Add(new Director { Timeline = timeline, PlayOnActivation = false });
        // The messages below are addressed by visualID, so the new SkillUser gets the player's.
        root.Add(new SkillUser { skills = [new() { key = "Throw", director = director }] }).visualID = player.visualID;
        // PrePlay takes the skill by name, but Use and Break want its id.
        var skill = SkillConfigDict.current.GetSkillIdFromName("Throw");

        UseSkillMessage.PrePlay(player.visualID, "Throw");
        _battle.Client.Step(0.6f);
        // 0.6 s have passed, yet the clip at 0.2 s holds the director until Use releases it.
        Assert.Equal(0.2, director.Time, 0.03);     // Held.
        UseSkillMessage.Use(player.visualID, skill);
        _battle.Client.Step(0.1f);
        Assert.InRange(director.Time, 0.3, 0.5);
        UseSkillMessage.Break(player.visualID, skill);
        Assert.False(director.IsPlaying);
    }

    [Fact]
    public void A_model_that_may_begin_no_skills_goes_on_with_those_that_play_until_it_dies()
    {
        static Director AddSkill(Node root, string name, TimelineTrack track, TimelineClip clip)
        {
            // Ten seconds outlast the test, so a director that no longer plays was stopped and did
            // not run out.
            clip.Duration = 10;
            track.Clips.Add(clip);
            return new Node(name, root).Add(new Director { Timeline = new() { Tracks = { track } }, PlayOnActivation = false });
        }
        var root = ModelOf(ShownBattle.Friend);
        // The same clip stands on two kinds of track. On the SkillUserPlayableTrack it keeps the
        // model from beginning other skills while it plays; on the ordinary one it merely gives
        // the skill its length.
        var still = AddSkill(root, "still", new SkillUserPlayableTrack(), new SkillUserEnableClip());
        var other = AddSkill(root, "other", new TimelineTrack(), new SkillUserEnableClip());
        var user = root.Add(new SkillUser { skills = [new() { key = "still", director = still }, new() { key = "other", director = other }] });

        user.PlaySkillPlable("still", 0);
        _battle.Client.Step(0.1f);
        user.PlaySkillPlable("other", 0);
        // The refusal concerns new skills, and the one that bars them goes on playing. Once it has
        // stopped, the same call succeeds.
        Assert.Equal((true, false), (still.IsPlaying, other.IsPlaying));
        still.Stop();
        user.PlaySkillPlable("other", 0);
        Assert.True(other.IsPlaying);
        user.StopAll();
        Assert.False(other.IsPlaying);
    }

    // ---- the camera

    [Fact]
    public void The_camera_widens_from_where_it_is_and_ears_go_with_the_model()
    {
        var camera = CameraController.current!;
        var lens = Shown("FollowVCamera")!.Get<VirtualCamera>()!;
        CameraController.SizeLen(600, 0.5f);
        _battle.Client.Step(0.25f);
        Assert.Equal(750, lens.HalfHeight, 20f);
        // Asked while the first change is still under way. After one step the lens must still be
        // near 750, the value it had reached, and neither back at its starting size nor already at
        // the new goal.
        CameraController.SizeLen(lens.HalfHeight + 100, 0.2f);
        _battle.Client.Step();
        Assert.InRange(lens.HalfHeight, 735, 790);
        // With a time of 0 the usual size is back after one step.
        CameraController.ResetLenSize(0);
        _battle.Client.Step();
        Assert.Equal(camera.m_lenOrthSize, lens.HalfHeight);

        var ears = camera.Get<SoundListener>()!;
        var player = ModelOf(ShownBattle.Player);
        player.Position += new Vector3(50, 0, 0);
        _battle.Client.Step();
        // While a model carries the ears, the camera's own listener is off, so that two do not
        // hear at once. Passing null removes the separate listener and turns the camera's on
        // again.
        Assert.Equal((false, player.Position), (ears.Enabled, Shown("Custom Audio Listener")!.Position));
        CameraController.SetCustomAudioListener(null);
        _battle.Client.Step();
        Assert.Equal((true, null), (ears.Enabled, Shown("Custom Audio Listener")));
    }

    // ---- what timelines do to things

    static Director Play(Node owner, TimelineTrack track, TimelineClip clip)
    {
        clip.Duration = 1;
        track.Clips.Add(clip);
        var timeline = new TimelineAsset();
        timeline.Tracks.Add(track);
        var director = owner.Add(new Director { Timeline = timeline, PlayOnActivation = false });
        // The references and the binding are set before Play so that clips find them from their
        // first frame. The owner is both "self" and the thing the track moves, and the target lies
        // 300 to the east.
        director.Refer("target", new Node("target") { Position = new(300, 0, 0) });
        director.Refer("self", owner);
        director.Bind(track, owner);
        director.Play();
        return director;
    }

    /// <summary>
    /// The first two ways cover the whole distance, with half of it done at half time. Following
    /// with a range of 100 goes 50 and then 100. With a range of 300 the target is already near
    /// enough, so the mover neither moves nor turns.
    /// </summary>
    [Theory]
    [InlineData("position", 150, 300)]
    [InlineData("object", 150, 300)]
    [InlineData("follow", 50, 100)]
    [InlineData("near", 0, 0)]
    public void Things_move_to_their_target_and_look_there(string way, float half, float end)
    {
        var mover = new Node("mover");
        mover.Add(new PositionTarget { destion = new(300, 0, 0) });
        TimelineClip clip = way switch
        {
            "position" => new MoveToTargetPlayableClip(),
            "object" => new MoveToTargetObjectPlayableClip { targetRef = "target" },
            _ => new FollowToTargetClip { sourceRef = "self", targetRef = "target", range = way == "near" ? 300 : 100 },
        };
        Play(mover, new MovePlayableTrack(), clip);
        _battle.Client.Step(0.5f);
        Assert.Equal(half, mover.Position.X, 8f);
        Assert.Equal(half > 0 ? 90 : 0, mover.Yaw, 0.1f);
        // Goes to 1.2 s, past the clip's single second, to see that the mover stays where it
        // ended.
        _battle.Client.Step(0.7f);
        Assert.Equal(end, mover.Position.X, 4f);
    }

    /// <summary>
    /// The hat is off while the clip runs. Afterwards restoreOnStop decides whether it comes back
    /// or stays off.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Parts_are_switched_for_the_time_of_a_clip(bool restore)
    {
        var model = new Node("model");
        var hat = new Node("hat", model);
        hat.Add<Part>();
        model.Add<PartList>();
        Play(model, new ActivePlayableTrack(), new DeactivePlayableAsset { partName = "hat", restoreOnStop = restore });
        _battle.Client.Step(0.5f);
        Assert.False(hat.Active);
        _battle.Client.Step(0.7f);
        Assert.Equal(restore, hat.Active);
    }

    // ---- buffers

    /// <summary>A ring stayed round who had moved on before it was made, and round the dead.</summary>
    [Fact]
    public void What_a_hero_wears_ends_with_its_reason_and_rests_while_he_is_dead()
    {
        ObjectPoolDatabase.Add("ring", Template("ring", new RenderVisibleController(), new ParticleSystem()));
        new Node().Add(new EffectManager { database = new() });
        var model = ModelOf(ShownBattle.Player);
        var worn = model.Get<EffectList>()!;
        // Ended before it was made: the step that would bring the ring must find that it is no
        // longer wanted.
        worn.DestroyEffect(worn.CreateEffect("ring", PointType.Foot, default, true, null), 0);
        _battle.Client.Step(0.1f);
        Assert.Null(Shown("ring"));

        worn.CreateEffect("ring", PointType.Foot, default, true, null);
        _battle.Client.Step(0.1f);
        ShownBattle.Player.SetAttr(Attr.alive, false);
        // Death leaves the ring in place and switches off its particle system. No step is needed,
        // since setting the attribute acts at once.
        Assert.False(Shown("ring")!.Get<ParticleSystem>()!.Enabled);
        ShownBattle.Player.SetAttr(Attr.alive, true);
        Assert.True(Shown("ring")!.Get<ParticleSystem>()!.Enabled);
    }

    [Fact]
    public void Buffers_are_seen_for_as_long_as_they_last()
    {
        ObjectPoolDatabase.Add("goo", Template("goo"));
        new Node().Add(new EffectManager { database = new() });
        // The buffer's look is found in two hops: "Slow" names the effect "goo", and the config of
        // that name says where on the body it goes. The node itself comes from the pool of the
        // same key.
        _battle.Client.AddBundle("looks", ("goo", "EffectVisualConfig", """{ "point": "Center" }"""), ("Slow", "BufferVisualConfig", """{ "visualType": "Effect", "effect": "goo" }"""));
        _battle.Client.Run(Load<BufferVisualConfig>("looks", "Slow", static _ => { }));

        var buffers = BufferManager.current!.GetComponent(ShownBattle.Friend.visualID)!;
        buffers.AddBuffer("Slow");
        _battle.Client.Step(0.1f);
        Assert.NotNull(Shown("goo"));
        buffers.RemoveBuffer("Slow", 0.5f);
        _battle.Client.Step(0.3f);
        buffers.AddBuffer("Slow");                  // In time.
        // By now 0.8 s have passed since the removal with its delay of 0.5 s, so the old removal
        // would have struck if adding the buffer again had not called it off.
        _battle.Client.Step(0.5f);
        Assert.NotNull(Shown("goo"));
        buffers.RemoveBuffer("Slow", 0);
        _battle.Client.Step(0.1f);
        Assert.Null(Shown("goo"));

        // Given anew before the former one has gone.
        AddRow();
        AddRow();
        _battle.Client.Step(0.1f);
        // Two rows name the same buffer. Taking one away must leave the effect, and it goes with
        // the last row, which has meanwhile become row 0.
        ShownBattle.Friend.RemoveRecordRow(Rec.bufferRec, 0);
        _battle.Client.Step(0.1f);
        Assert.NotNull(Shown("goo"));
        ShownBattle.Friend.RemoveRecordRow(Rec.bufferRec, 0);
        _battle.Client.Step(0.1f);
        Assert.Null(Shown("goo"));

        static void AddRow() => ShownBattle.Friend.AddRecordRow(Rec.bufferRec, -1, VarList.Of("Slow", 1, 0, 1, ObjectID.Null, 0, false));
    }

    // ---- prop balls

    [Fact]
    public void Prop_balls_lie_where_the_simulation_has_them()
    {
        // Much game time passes while the battle's own thread is waited for.
        const float forever = 1e9f;
        var ball = Template("ball", new ParticleSystem { Loop = false, Rate = 0 });
        // The three kinds share one template that emits nothing by itself, so the particles
        // counted below are the balls placed by the manager. The long lifeTime keeps them from
        // running out while the client steps.
        new Node().Add(new SugarManager { data = new() { items = [.. from key in (string[])["shuxingqiu1", "shuxingqiu2", "shuxingqiu3"] select new SugarManagerData.SugarItem { key = key, prefab = ball, lifeTime = forever, candyCount = 20 }] } });
        SimClientManager.Instance!.ResumeMatch();
        var most = 0;
        for (var i = 0; i < 12; i++)
        {
            _battle.Play(40);
            _battle.Client.Step(0.1f);
            var shown = GameLoop.Current.TopNodes.Single(static top => top.Name == "Sugar Root").GetAllBelow<ParticleSystem>().Sum(static system => system.Count);
            // The record may name one place in several rows, so distinct places are compared with
            // the particles drawn.
            Assert.Equal(SimClientNetManager.Instance.scene!.QueryRecordColValues(Rec.sugarRec, 0)!.Select(static place => (int)place).Distinct().Count(), shown);
            most = Math.Max(most, shown);
        }
        // Twelve comparisons of zero with zero would pass as well, so at least one ball must have
        // been seen.
        Assert.True(most > 0);
    }

    /// <summary>
    /// An empty pool name is refused with NoEffect and uses up no number, so the two accepted
    /// effects are 1 and 2, not 2 and 4.
    /// </summary>
    [Fact]
    public void Effects_are_numbered_without_those_that_were_refused()
    {
        var effects = new Node().Add(new EffectManager { database = new() });
        Assert.Equal([EffectManager.NoEffect, 1, EffectManager.NoEffect, 2], new[] { "", "glow", "", "glow" }.Select(pool => effects.CreatePosEffect(pool, Vector3.Zero)));
    }
}
