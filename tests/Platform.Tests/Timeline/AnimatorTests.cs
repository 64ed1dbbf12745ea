/*
 * Runs animators built from XML, first on a TestFigure whose arm and leg turns show which state
 * has a say, then on an image whose drawn place shows it. Tests set parameters, step the loop and
 * compare states, turns or notes. Conditions are looked at during a step, so a parameter shows its
 * effect only after the next one. The last test reads faulty controllers and checks the error for
 * each. TestLoop restarts the loop around each test.
 */
namespace Skarn.Platform.Tests;

public sealed class AnimatorTests : IDisposable
{
    /// <summary>
    /// The exclamation mark negates the whole comparison, so walk goes back to idle at a speed of
    /// 0.1 or less. The keep line leaves the leg to the lower layer while the figure moves, though
    /// the attack would turn it too.
    /// </summary>
    const string Walking = """
        <float name="Speed" /><trigger name="Attack" /><bool name="Dead" />
        <keep joints="leg" when="Speed > 0" />
        <layer name="body">
          <state name="idle"><to state="walk" when="Speed > 0.1" time="0.2" /></state>
          <state name="walk"><to state="idle" when="!Speed > 0.1" time="0" /></state>
        </layer>
        <layer name="action">
          <to state="attack" when="Attack" time="0" />
          <state name="none" />
          <state name="attack" clip="swing"><to state="none" after="1" time="0" /></state>
        </layer>
        """;

    readonly TestLoop _loop = new();

    /// <summary>
    /// The controller names Noting as an element, and the reader can only find classes that are
    /// registered before the XML is read.
    /// </summary>
    static AnimatorTests() => AssetTypes.Add(typeof(Noting));

    public void Dispose() => _loop.Dispose();

    static void AssertTurns(float arm, float leg, TestFigure figure)
    {
        Assert.Equal(arm, figure.Turns.Arm, 0.01f);
        Assert.Equal(leg, figure.Turns.Leg, 0.01f);
    }

    [Fact]
    public void States_pass_into_each_other_and_higher_layers_take_the_joints_they_move()
    {
        var figure = new TestFigure(Walking);
        _loop.Step();
        AssertTurns(10, 10, figure);

        figure.Animator.SetFloat("Speed", 1);
        _loop.Step();
        // The new state is reported from the start of the transition, not from its end.
        Assert.Equal(("walk", true), (figure.Animator.StateOf(0).Name, figure.Animator.InTransition(0)));
        // Five steps are 0.1 of the 0.2 seconds. The arm is between 10 and 0, the leg between 10
        // and 40.
        _loop.Step(5);
        AssertTurns(5, 25, figure);                         // half-way; walking turns no arm
        _loop.Step(6);
        Assert.False(figure.Animator.InTransition(0));
        AssertTurns(0, 40, figure);
        // Eleven steps of 0.02 seconds since the change. The step that began the transition did
        // not move the clip on.
        Assert.Equal(0.22f, figure.Animator.StateOf(0).NormalizedTime, 0.001f);

        figure.Animator.SetTrigger("Attack");
        _loop.Step();
        AssertTurns(80, 40, figure);                        // the legs run on
        // Without speed the keep rule no longer holds, so the attack takes the leg as well and
        // both stand at 80.
        figure.Animator.SetFloat("Speed", 0);
        _loop.Step();
        AssertTurns(80, 80, figure);
        _loop.Step(25);
        AssertTurns(10, 10, figure);                        // the blow is over, and the trigger used up
    }

    [Fact]
    public void A_replacement_takes_over_what_is_in_force_without_a_step_of_time()
    {
        var figure = new TestFigure(Walking);
        Assert.Equal(["Speed", "Attack", "Dead"], figure.Animator.Parameters.Select(parameter => parameter.Name));
        Assert.Equal(AnimatorParameter.Kind.Trigger, figure.Animator.Parameters[1].Type);

        figure.Animator.SetFloat("Speed", 1);
        // A parameter that the controller lacks is passed over without a failure.
        figure.Animator.SetInt("unknown", 3);
        // No time passes and nothing ran before, so the animator goes straight to walk instead of
        // starting the 0.2 second transition.
        figure.Animator.Update(0);

        AssertTurns(0, 40, figure);
        Assert.False(figure.Animator.InTransition(0));

        figure.Node.Active = false;                         // home to its pool: the next one begins afresh
        figure.Node.Active = true;
        _loop.Step();
        Assert.Equal((0, "idle"), (figure.Animator.GetFloat("Speed"), figure.Animator.StateOf(0).Name));
    }

    /// <summary>
    /// Writes down the calls that a state's behaviour gets. As is filled from the attribute in the
    /// XML and tells the behaviours apart in the common list, which the test empties when it is
    /// done.
    /// </summary>
    public sealed class Noting : StateBehaviour
    {
        public static List<string> Notes { get; } = [];

        public string As = "";

        protected override void OnStateEntered(Animator animator, StateInfo state) => Notes.Add($"{As} in");
        protected override void OnStateFrame(Animator animator, StateInfo state) => Notes.Add($"{As} {state.NormalizedTime:0.00}");
        protected override void OnStateLeft(Animator animator, StateInfo state) => Notes.Add($"{As} out");
        protected override void OnMachineLeft(Animator animator) => Notes.Add($"{As} left");

        protected override void OnMachineEntered(Animator animator)
        {
            Notes.Add($"{As} entered");
            // Set before the machine chooses its first state, so the start rule already sees 2 and
            // takes dance. With Choice still at 0 the rule would not apply.
            animator.SetInt("Choice", 2);
        }
    }

    [Fact]
    public void Behaviours_learn_of_states_and_of_machines_which_they_can_steer()
    {
        var figure = new TestFigure("""
            <bool name="Bored" /><int name="Choice" />
            <layer name="body">
              <state name="idle"><Noting as="idle" /><to state="fun" when="Bored" /></state>
              <state name="fun">
                <Noting as="fun" />
                <to state="idle" when="!Bored" />
                <start state="dance" when="Choice = 2" />
                <state name="sing"><Noting as="sing" /></state>
                <state name="dance"><Noting as="dance" /></state>
              </state>
            </layer>
            """);
        // Behaviours are listed in the order of the XML, those of inner states after that of the
        // state around them.
        Assert.Equal(["idle", "fun", "sing", "dance"], figure.Animator.Behaviours.Cast<Noting>().Select(noting => noting.As));

        // The first step only enters idle, and the second reports its time: 0.1 of a second is
        // 0.10 of its length.
        _loop.Step(2, 0.1f);
        figure.Animator.SetBool("Bored", true);
        _loop.Step(2, 0.1f);
        figure.Animator.SetBool("Bored", false);
        _loop.Step(1, 0.1f);

        // A state with states inside is told of entered and left, not of in and out. When it is
        // left, the inner state goes first.
        Assert.Equal("idle in, idle 0.10, idle out, fun entered, dance in, dance 0.10, dance out, fun left, idle in", string.Join(", ", Noting.Notes));
        Noting.Notes.Clear();
    }

    [Fact]
    public void A_piece_of_ui_without_joints_moves_by_timelines_of_its_states()
    {
        using var screen = new TestScreen();
        var bundles = new TestBundles();
        var bundle = bundles.Open("b",
            ("shake", "TimelineAsset", "<Timeline><MotionTrack><MotionClip duration='1' x='0:30' /></MotionTrack></Timeline>"),
            ("a", "AnimatorController", """
                <Animator>
                  <bool name="Wrong" />
                  <layer>
                    <state name="rest"><to state="shake" when="Wrong" /></state>
                    <state name="shake"><PlayTimeline timeline="shake" /><to state="rest" when="!Wrong" /></state>
                  </layer>
                </Animator>
                """));
        // The image lies at x = 0, so the left edge of what is drawn is the timeline's shift
        // itself.
        var image = screen.Add<Image>("field", new(0, 0, 100, 100));
        var animator = image.Node.Add(new Animator { Controller = bundle.Take<AnimatorController>("a") });
        Assert.Empty(bundles.Errors);

        screen.Loop.Step();
        animator.SetBool("Wrong", true);
        // One step changes the state, and the next is drawn with the timeline in force.
        screen.Loop.Step(2);
        Assert.Equal(30, screen.DrawnBounds().X);
        animator.SetBool("Wrong", false);
        screen.Loop.Step();
        // Leaving the state takes back the shift, so the image does not stay where the timeline
        // had put it.
        Assert.Equal(0, screen.DrawnBounds().X);
    }

    /// <summary>
    /// Only Speed is declared, so each row breaks one rule: an unknown target, parameter, number,
    /// class or element.
    /// </summary>
    [Theory]
    [InlineData("<layer><state name='a'><to state='b'/></state></layer>", "there is no state 'b'")]
    [InlineData("<layer><to state='a' when='Sped > 1'/><state name='a'/></layer>", "there is no parameter 'Sped'")]
    [InlineData("<layer><to state='a' when='Speed > fast'/><state name='a'/></layer>", "'Speed > fast' is no AnimatorCondition")]
    [InlineData("<layer><Node/></layer>", "there is no class 'Node'")]
    [InlineData("<lair/>", "an animator has no 'lair'")]
    public void A_fault_of_a_controller_is_named(string states, string error)
    {
        var bundles = new TestBundles();
        bundles.Open("b", ("a", "AnimatorController", $"<Animator><float name='Speed'/>\n{states}</Animator>")).Take<AnimatorController>("a");
        Assert.StartsWith("b:a(2): error: " + error, Assert.Single(bundles.Errors));
    }
}
