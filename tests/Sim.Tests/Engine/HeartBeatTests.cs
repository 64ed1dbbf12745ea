/*
 * Tests the engine's timers, which call a handler on an object every so many milliseconds.
 * Handlers note the frame or a number, and the tests compare which frames fired and in what order.
 * Timers with the same period share a queue, so order and neighbours matter when several are due
 * or when a handler changes its own timer. Frame 0 is at tick 0 and nothing is due yet, so a
 * period of 50 first fires in frame 1.
 */
namespace Skarn.Sim.Tests;

public sealed class HeartBeatTests : IDisposable
{
    readonly TestEngine _battle = new();
    readonly List<string> _fired = [];

    ISimEngine Engine => _battle.Engine;

    public void Dispose() => _battle.Dispose();

    void HBNote(ObjectID objId, int sepTime, VarList paras) => _fired.Add($"{Engine.frame}:{sepTime}");

    [Theory]
    [InlineData(1000, 0, "20:1000 40:1000")]
    [InlineData(120, 3, "3:120 6:120 9:120")]     // on the first frame at or after its time
    [InlineData(1, 2, "1:1 2:1")]                 // at most once in a frame
    public void Timer_fires_every_period_as_often_as_asked(int sepTime, int maxTimes, string fired)
    {
        // A limit of 0 means no limit. The next period counts from the frame that fired, not from
        // the exact time: 120 fires at 150 ms, is due again at 270 and fires at 300, frames 3 and
        // 6.
        var helper = Engine.CreateSimObject("helper");
        _battle.Run(1);

        var timer = Engine.AddHeartCount(helper, HBNote, sepTime, maxTimes, VarList.Empty);
        _battle.Run(50);

        Assert.Equal(fired, string.Join(' ', _fired));
        // A timer that has used up its times is gone by itself: it is no longer found, and
        // removing it returns false.
        Assert.Equal(maxTimes == 0, Engine.ExistsHeartBeat(helper, HBNote));
        Assert.Equal(maxTimes == 0, Engine.RemoveHeartBeat(timer));
    }

    [Fact]
    public void Due_timers_fire_by_age_of_their_period_then_by_age()
    {
        var helper = Engine.CreateSimObject("helper");
        var order = new List<int>();
        void HBOrder(ObjectID objId, int sepTime, VarList paras) => order.Add(paras.GetInt32(0));
        void Arm(int sepTime, int number)
        {
            var paras = new VarList();
            paras.AddInt32(number);
            Engine.AddHeartBeat(helper, HBOrder, sepTime, paras);
        }

        Arm(100, 1);
        Arm(50, 2);
        Arm(50, 3);
        Arm(100, 4);
        _battle.Run(3);

        // In frame 1 only the period of 50 is due: 2, 3. In frame 2 both are, and 100 goes first
        // because it was armed first: 1, 4, then 2, 3. Sorting by age alone would give 1, 2, 3, 4.
        Assert.Equal([2, 3, 1, 4, 2, 3], order);
    }

    [Fact]
    public void Failing_handler_is_logged_and_the_battle_goes_on()
    {
        var helper = Engine.CreateSimObject("helper");
        // A failed call still counts as one of its two times, so there is no third exception. The
        // timer behind it fires in the same frame all the same.
        Engine.AddHeartCount(helper, HBFail, 50, 2, VarList.Empty);
        Engine.AddHeartCount(helper, HBNote, 50, 3, VarList.Empty);

        _battle.Run(5);

        Assert.Equal(["exception 1", "exception 2"], _battle.TakeErrors());
        Assert.Equal(["1:50", "2:50", "3:50"], _fired);
    }

    void HBFail(ObjectID objId, int sepTime, VarList paras) => throw new InvalidOperationException(Engine.frame.ToString());

    /// <summary>What a handler does to its own timer must not cost a neighbour in the queue its turn.</summary>
    [Theory]
    [InlineData("remove", 0, "1")]
    [InlineData("remove", 1, "1")]
    [InlineData("reset to 100", 0, "1 3 5 7")]
    [InlineData("reset to 50", 0, "1 2 3 4 5 6 7 8")]
    [InlineData("reset to 50", 1, "1 2 3 4 5 6 7 8")]
    [InlineData("remove and arm again", 0, "1 2 3 4 5 6 7 8")]
    [InlineData("destroy the object", 0, "1")]
    public void Handler_may_change_its_own_timer(string change, int maxTimes, string frames)
    {
        var own = new List<int>();
        var helper = Engine.CreateSimObject("helper");
        var neighbour = Engine.CreateSimObject("helper");
        void HBChange(ObjectID objId, int sepTime, VarList paras)
        {
            own.Add(Engine.frame);
            // Looks the timer up by object and handler, which also finds the new one after it was
            // removed and armed again.
            var timer = Engine.GetHeartBeatId(objId, HBChange);
            switch (change)
            {
                case "remove": Engine.RemoveHeartBeat(timer); break;
                case "reset to 100": Engine.ResetHeartBeat(timer, 100, maxTimes); break;
                // A reset starts the count anew, so even a limit of 1 is never reached and the
                // timer fires in each frame.
                case "reset to 50": Engine.ResetHeartBeat(timer, 50, maxTimes); break;
                case "destroy the object": Engine.DeststroySimObject(objId); break;
                default:
                    Engine.RemoveHeartBeat(timer);
                    // The new timer joins the same queue while that is being worked through, and
                    // must wait for the next frame.
                    Engine.AddHeartCount(objId, HBChange, 50, maxTimes, VarList.Empty);
                    break;
            }
        }

        // Armed before and after the timer under test, so it has a neighbour on either side in the
        // queue. Both must fire once in frames 1 to 8, whatever happens between them.
        Engine.AddHeartBeat(neighbour, HBNote, 50, VarList.Empty);
        Engine.AddHeartCount(helper, HBChange, 50, maxTimes, VarList.Empty);
        Engine.AddHeartBeat(neighbour, HBNote, 50, VarList.Empty);
        _battle.Run(9);

        Assert.Equal(frames, string.Join(' ', own));
        Assert.Equal(Enumerable.Range(1, 8).SelectMany(frame => new[] { $"{frame}:50", $"{frame}:50" }), _fired);
        Assert.Empty(_battle.TakeErrors());
    }

    [Fact]
    public void Refuses_a_period_below_one_millisecond()
    {
        var helper = Engine.CreateSimObject("helper");

        Assert.Equal(ObjectID.Null, Engine.AddHeartBeat(helper, HBNote, 0, VarList.Empty));
        Assert.Equal(["error 心跳错误！！！sep_time 为0！！ funcName: HBNote"], _battle.TakeErrors());
        // The refused timer used up no id: the next one still gets the first.
        Assert.Equal(new ObjectID(0, 1), Engine.AddHeartBeat(helper, HBNote, 1, VarList.Empty));
    }
}
