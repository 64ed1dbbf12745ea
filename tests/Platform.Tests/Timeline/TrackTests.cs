/*
 * Tests what the kinds of tracks do to the things they are bound to: animated figures, nodes,
 * other directors, UI and classes defined by the tests themselves. The Play helper puts clips on a
 * track, gives it to a new director and binds the target; the test then steps a loop and reads the
 * result from that target. As the first frame shows time 0, n frames of 0.1 s end at (n - 1) / 10.
 * Later tests read timelines from markup instead, for which TintTrack and TintClip must be
 * registered first.
 */
using System.Numerics;

namespace Skarn.Platform.Tests;

public sealed class TrackTests : IDisposable
{
    readonly TestLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    /// <summary>
    /// Runs once before the first test of the class, so the markup below can name both classes as
    /// elements.
    /// </summary>
    static TrackTests()
    {
        AssetTypes.Add(typeof(TintTrack));
        AssetTypes.Add(typeof(TintClip));
    }

    /// <summary>
    /// Does not call Play on the director: it starts by itself, unlike that of TestTimeline, which
    /// turns PlayOnActivation off. Binding must come before the first frame, because the track gets
    /// its target from it.
    /// </summary>
    static Director Play(TimelineTrack track, object? bound, params TimelineClip[] clips)
    {
        track.Clips.AddRange(clips);
        var director = new Node().Add(new Director { Timeline = new() { Tracks = { track } } });
        director.Bind(track, bound);
        return director;
    }

    [Fact]
    public void An_animation_goes_over_the_states_of_the_model_it_is_bound_to()
    {
        var figure = new TestFigure("<layer><state name='idle'/></layer>");
        var swing = new PoseClip { Name = "swing", Duration = 0.1, FadeIn = 0, FadeOut = 0 };
        // Animation wins over Name here: the clip plays Wave although it is called swing.
        var wave = new PoseClip { Name = "swing", Start = 0.1, Duration = 0.1, FadeIn = 0.1, FadeOut = 0, Animation = TestFigure.Wave };
        Play(new AnimationTrack(), figure.Node, swing, wave);

        _loop.Step();
        Assert.Equal((80, 80), (MathF.Round(figure.Turns.Arm), MathF.Round(figure.Turns.Leg)));
        _loop.Step(3, 0.05f);
        // The time is 0.15, halfway through the fade of wave. The arm is midway between idle's 10
        // and wave's 20, and the leg, which wave does not touch, stays at 10.
        Assert.Equal((15, 10), (MathF.Round(figure.Turns.Arm), MathF.Round(figure.Turns.Leg)));
        _loop.Step(3, 0.05f);
        // At 0.2 wave has ended and the idle state is back on both joints.
        Assert.Equal((10, 10), (MathF.Round(figure.Turns.Arm), MathF.Round(figure.Turns.Leg)));
    }

    [Fact]
    public void A_node_is_on_inside_the_clips_of_its_track()
    {
        var node = new Node();
        Play(new ActivationTrack(), node, new ActivationClip { Start = 0.1, Duration = 0.1 }, new ActivationClip { Start = 0.3, Duration = 0.1 });
        var seen = "";
        for (var i = 0; i < 6; i++)
        {
            _loop.Step(1, 0.1f);
            seen += node.Active ? 'X' : '.';
        }
        // The characters stand for 0 to 0.5. The node is off before, between and after the first
        // clip's time, then stays on when the timeline ends with the second one at 0.4.
        Assert.Equal(".X.XXX", seen);                       // as it was at the end
    }

    [Fact]
    public void A_director_can_play_others_in_its_own_time()
    {
        var inner = new TestTimeline("aabb");
        var outer = Play(new ControlTrack(), null, new ControlClip { Source = "inner", Start = 0.1, Duration = 0.3 });
        // The clip knows the inner director only by the name "inner"; the outer one resolves it.
        outer.Refer("inner", inner.Director.Node);

        // Steps the loop both directors share. The outer one is at 0, before its clip, so the
        // inner one shows nothing.
        Assert.Equal("", inner.Step());
        Assert.Equal("+a a", inner.Step());
        Assert.Equal("a", inner.Step());
        outer.Time = 0.15;
        // Outer time less the clip's start is inner time: 0.15 gives 0.05, still in a. Below, 0.35
        // gives 0.25, in b.
        Assert.Equal("a", inner.Step());
        outer.Time = 0.35;
        Assert.Equal("-a +b b", inner.Step());
        // The outer clip ends at 0.4, which is 0.3 inside. b gets its last picture and is stopped
        // there, though it would run to 0.4.
        Assert.Equal("b -b stopped", inner.Step());
    }

    [Fact]
    public void A_piece_of_ui_moves_without_being_touched_and_is_as_before_at_the_end()
    {
        using var screen = new TestScreen();
        var image = screen.Add<Image>("square", new(100, 100, 100, 100));
        Play(new MotionTrack(), image.Node,
            new MotionClip { Start = 0.1, Duration = 0.1, X = Curve.Parse("0:0 1:50", null), Scale = Curve.Parse("0:0.5 1:2", null) },
            new MotionClip { Start = 0.2, Duration = 0.1, Scale = Curve.Parse("0:1", null), Color = new Color(1, 0, 0) });

        screen.Loop.Step(1, 0.1f);
        // At 0 no clip has begun, yet the scale of 0.5 already applies, about the centre: 100 wide
        // becomes 50, moved in by 25.
        Assert.Equal(new(125, 125, 50, 50), screen.DrawnBounds());  // what comes first holds from the beginning
        screen.Loop.Step(2, 0.1f);
        // At 0.2 the X of 50 remains from the first clip, while the scale is now the 1 of the
        // second.
        Assert.Equal(new(150, 100, 100, 100), screen.DrawnBounds());
        // Only the drawing moves. Size, left and colour read by the program keep their own values.
        Assert.Equal((new Vector2(100), 100f, Color.White), (image.rect.size, image.rect.left, image.color));
        screen.Loop.Step(2, 0.1f);
        Assert.Equal(new(100, 100, 100, 100), screen.DrawnBounds());
        // No further Graphic may be left on the node.
        Assert.Single(image.Node.Components.OfType<Graphic>());
    }

    [Fact]
    public void A_number_counts_up_to_what_its_label_says()
    {
        using var screen = new TestScreen();
        var label = screen.Add<Label>("gold", new(0, 0, 100, 20));
        label.text = "<sprite name=coin2> +2,400 gold";
        Play(new MotionTrack(), label, new CountClip { Duration = 0.4 });

        screen.Loop.Step(2, 0.1f);
        // At 0.1 of 0.4 a quarter is reached: 2400 / 4 = 600. The 2 inside the sprite tag is not
        // taken for the number.
        Assert.Equal("<sprite name=coin2> +600 gold", label.text);
        // A text set during the count becomes the new goal: at 0.2 half of 4000 is shown.
        label.text = "+4000";
        screen.Loop.Step(1, 0.1f);
        Assert.Equal("+2000", label.text);
        screen.Loop.Step(3, 0.1f);
        Assert.Equal("+4000", label.text);
    }

    public sealed class TintTrack : TimelineTrack
    {
        public float Strength = 1;
        public override Type OutputType => typeof(SpriteRenderer);
        protected override TrackMixer CreateMixer(Director director) => new Mixer(this);

        sealed class Mixer(TintTrack track) : TrackMixer
        {
            protected override void OnFrame(object? bound, ReadOnlySpan<PlayingClip> clips)
            {
                // The target may be gone or of another type; then nothing is written.
                if (bound is not SpriteRenderer renderer) return;
                var sum = 0f;
                // The product is computed before ??, so a clip without a Tint makes it null and
                // adds 0.
                foreach (var clip in clips) sum += clip.Weight * (clip.Behaviour as Tint)?.Red ?? 0;
                renderer.Color = new(sum * track.Strength, 0, 0);
            }
        }
    }

    public sealed class Tint : ClipBehaviour
    {
        public float Red;
    }

    public sealed class TintClip : TimelineClip
    {
        public Tint Template = new();
        public string SourceRef = "";
        public override bool Blends => true;
        /// <summary>
        /// A null behaviour leaves the clip without effect. Otherwise the play gets a copy, so that
        /// it does not work on the authored template itself.
        /// </summary>
        protected override ClipBehaviour? CreateBehaviour(Director director) => director.Resolve<Node>(SourceRef) is null ? null : Template.Copy();
    }

    [Fact]
    public void Templates_bind_authored_timelines_with_classes_of_the_game()
    {
        var bundles = new TestBundles();
        var bundle = bundles.Open("b",
            ("red", "TimelineAsset", """
                <Timeline>
                  <TintTrack name="Ball" strength="0.5">
                    <TintClip duration="0.4" sourceRef="hand" fadeIn="0.2"><template red="1" /></TintClip>
                    <TintClip start="0.2" duration="0.4" sourceRef="hand"><template red="0.2" /></TintClip>
                    <TintClip start="0.2" duration="0.4" sourceRef="nobody"><template red="9" /></TintClip>
                  </TintTrack>
                </Timeline>
                """),
            ("ball", "Template", """
                <Node>
                  <Director timeline="red">
                    <bindings name="Ball" target="#ball" />
                    <references name="hand" target="#ball.SpriteRenderer" />
                  </Director>
                  <Node id="ball"><SpriteRenderer /></Node>
                </Node>
                """));
        // The binding finds the track by its name, Ball, and the mixer gets a SpriteRenderer
        // although the target is the node. The reference "hand" goes the other way: it names the
        // component and is resolved as a Node.
        var root = bundle.Take<Template>("ball")!.Clone();
        Assert.Empty(bundles.Errors);

        var renderer = root.GetBelow<SpriteRenderer>()!;
        // Strength halves the sums. At 0.1 the fade gives 0.5 * 1 * 0.5 = 0.25. At 0.3 the clips
        // overlap evenly: (0.5 * 1 + 0.5 * 0.2) * 0.5 = 0.3. The clip that refers to nobody takes
        // no part, or its 9 would show.
        float[] expected = [0, 0.25f, 0.5f, 0.3f, 0.1f];    // grows, then passes into the second one
        foreach (var red in expected)
        {
            _loop.Step(1, 0.1f);
            Assert.Equal(red, renderer.Color.R, 0.001f);
        }
        renderer.Color = Color.White;
        renderer.Node.Destroy();
        _loop.Step(1, 0.1f);
        // The timeline is still running at 0.5, where it would write 0.1, but a destroyed target
        // must not be written to.
        Assert.Equal(1, renderer.Color.R);
    }

    [Theory]
    [InlineData("<MotionTrack><Label duration='1'/></MotionTrack>", "Label cannot stand here")]
    [InlineData("<MotionTrack><MotionClip/></MotionTrack>", "a clip needs a duration")]
    [InlineData("<MotionTrack><MotionClip duration='1' alpha='0:1:2'/></MotionTrack>", "'0:1:2' is no Curve")]
    public void A_fault_of_a_timeline_is_named(string track, string error)
    {
        var bundles = new TestBundles();
        // The line break puts the track on the second line, which the error must name as (2).
        bundles.Open("b", ("t", "TimelineAsset", $"<Timeline>\n{track}</Timeline>")).Take<TimelineAsset>("t");
        Assert.StartsWith("b:t(2): error: " + error, Assert.Single(bundles.Errors));
    }

    [Fact]
    public void What_plays_and_moves_allocates_nothing()
    {
        for (var i = 0; i < 10; i++)
        {
            var figure = new TestFigure("<float name='Speed'/><layer><state name='idle'><to state='walk' when='Speed > 0'/></state><state name='walk'/></layer>");
            // Loop keeps the clip playing, with its ends and new starts, while memory is measured.
            Play(new AnimationTrack(), figure.Animator, new PoseClip { Name = "swing", Duration = 0.5 }).Wrap = DirectorWrap.Loop;
        }
        // Warms up first, so that what is allocated only once is not counted.
        _loop.Step(100);

        var before = GC.GetAllocatedBytesForCurrentThread();
        _loop.Step(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
