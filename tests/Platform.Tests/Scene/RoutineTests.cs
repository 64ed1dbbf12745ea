/*
 * Checks how routines advance with the frames, what they can wait for and what ends them. A
 * routine runs inside Start or StartRoutine up to its first yield, and frames of TestLoop carry it
 * on from there. Most routines leave lines in a log that belongs to the instance, and xUnit makes
 * a new instance for each test, so the log starts empty.
 */
namespace Skarn.Platform.Tests;

public sealed class RoutineTests : IDisposable
{
    readonly TestLoop _loop = new();
    readonly List<string> _log = [];

    public void Dispose() => _loop.Dispose();

    sealed class Owner : Component;

    sealed class Starter : Component
    {
        public required Func<Steps> Steps;
        protected override void OnStarted() => StartRoutine(Steps());
    }

    /// <summary>
    /// Never ends by itself and notes the frame number and its own count at each step, so a skipped
    /// or doubled step shows in the log.
    /// </summary>
    Steps Count(IWait? wait = null)
    {
        for (var i = 0; ; i++)
        {
            _log.Add($"{Time.Frame}:{i}");
            yield return wait;
        }
    }

    [Fact]
    public void The_first_step_runs_inside_the_call_and_the_next_one_a_frame_later()
    {
        // Started by a frame's hook, the routine meets that frame's pass of routines, and must let it go by.
        new Node().Add(new Starter { Steps = () => Count() });
        _loop.Step(3);
        Assert.Equal(["1:0", "2:1", "3:2"], _log);
    }

    [Fact]
    public void A_routine_ends_with_its_node_even_if_that_is_back_before_the_next_frame()
    {
        var owner = new Node().Add<Owner>();
        var ended = false;
        var routine = owner.StartRoutine(Guarded());
        Steps Guarded()
        {
            // The finally block runs only if the stopped routine is disposed of, so ended tells
            // more than that the loop has forgotten it.
            try { yield return Wait.Seconds(1); }
            finally { ended = true; }
        }

        // Switching off the component alone leaves the routine running. Only its node going
        // inactive ends it, even when the node is active again before the next step.
        owner.Enabled = false;
        _loop.Step();
        Assert.False(routine.IsDone);

        owner.Node.Active = false;
        owner.Node.Active = true;
        _loop.Step();
        Assert.True(routine.IsDone && ended);
    }

    [Fact]
    public void Routines_wait_for_seconds_conditions_and_one_another()
    {
        var open = false;
        GameLoop.Current.Routines.Start(Outer());
        Steps Outer()
        {
            yield return GameLoop.Current.Routines.Start(Inner());
            _log.Add("outer");
        }
        Steps Inner()
        {
            yield return Wait.Seconds(0.5f);
            _log.Add("waited");
            yield return Wait.Until(() => open);
            _log.Add("open");
        }

        // Four steps make 0.4 of the 0.5 seconds, and two more make 0.6.
        _loop.Step(4, seconds: 0.1f);
        Assert.Empty(_log);
        _loop.Step(2, seconds: 0.1f);
        Assert.Equal(["waited"], _log);
        open = true;
        // Two frames give the inner routine time to see the condition and end, and the outer one
        // time to go on after it.
        _loop.Step(2);
        Assert.Equal(["waited", "open", "outer"], _log);
    }

    [Fact]
    public void A_failing_step_or_condition_ends_only_its_own_routine()
    {
        var routines = GameLoop.Current.Routines;
        var failing = routines.Start(Fail());
        var waiting = routines.Start(WaitForFailure());
        routines.Start(Count());
        static Steps Fail()
        {
            yield return null;
            throw new InvalidOperationException("step");
        }
        static Steps WaitForFailure()
        {
            yield return Wait.Until(() => throw new InvalidOperationException("condition"));
        }

        _loop.Step(2);

        Assert.True(failing.IsDone && waiting.IsDone);
        Assert.Equal(["step", "condition"], _loop.TakeFailures());
        // Count wrote one line inside Start and one in each of the two frames, so neither failure
        // took a step from it.
        Assert.Equal(3, _log.Count);
    }

    [Fact]
    public void A_routine_can_stop_itself()
    {
        Routine? self = null;
        self = GameLoop.Current.Routines.Start(Steps());
        Steps Steps()
        {
            yield return null;
            // Stop does not cut off the running step: the code goes on to the next yield and is
            // not resumed after it. The yield before this line is needed, as self is still null
            // while Start runs the first step.
            self!.Stop();
            _log.Add("end of step");
            yield return null;
            _log.Add("never");
        }
        _loop.Step(3);
        Assert.Equal(["end of step"], _log);
    }
}
